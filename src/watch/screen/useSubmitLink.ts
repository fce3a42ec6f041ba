import { ApiError, errorMessage, isUnanswered, WatchConflictError } from '@/api/errors';
import type { WatchControl, WatchSession } from '@/api/records/watch';
import { repeated } from '@/services/repeated';
import { toast } from '@/services/toastStore';
import { type ActionSheetOption, actionSheet } from '@/ui/actionSheets';
import { haptic } from '@/ui/uiKit';
import { controlWatch, startWatch } from '../core/watchRequests';
import { parseMedia } from '../sources/mediaLinks';
import type { StartMode } from './StartSheet';
import { managesNow, sessionOf } from './watchActions';
import { MENU_GAP_MS } from './watchMenus';

/** A start whose answer got lost meets its own session at the next try. */
const isOwnStart = ({ is_host, video_id }: WatchSession, link: string) => is_host && parseMedia(link)?.id === video_id;

/** What runs already, if that is why a start was refused, or if nobody answers. The question for it may have failed. */
function runningSession(error: unknown, conv: number): WatchSession | null {
  if (error instanceof WatchConflictError) return error.watch;
  const mayRun = isUnanswered(error) || (error instanceof ApiError && error.status === 409);
  return mayRun ? sessionOf(conv) : null;
}

/** Does with a link what the start sheet was opened for. Fails with what the sheet is to show. */
export function useSubmitLink(conv: number, mode: StartMode, close: () => void) {
  const changeVideo = async (url: string) => managesNow(conv) && (await controlWatch(conv, 'video', { url }));

  const tellRunning = ({ title }: WatchSession, link: string) => {
    const options: ActionSheetOption[] = [{ label: 'Katıl', onPress: () => {} }];
    if (managesNow(conv)) options.push({ label: 'Videoyu değiştir', onPress: () => void changeVideo(link) });
    actionSheet.show({
      title: `Bu ${conv < 0 ? 'odada' : 'sohbette'} Birlikte İzle zaten sürüyor`,
      message: `"${title}" izleniyor.`,
      options,
    });
  };

  const start = async (link: string, control: WatchControl): Promise<boolean> => {
    try {
      // There is one session at most, so a second try finds what the first one has begun.
      await repeated(() => startWatch(conv, link, control));
      return true;
    } catch (error) {
      const watch = runningSession(error, conv);
      if (!watch) throw new Error(errorMessage(error));
      if (isOwnStart(watch, link)) return true;
      close();
      setTimeout(() => tellRunning(watch, link), MENU_GAP_MS);
      return false;
    }
  };

  const addToQueue = async (url: string): Promise<boolean> => {
    const isDone = await controlWatch(conv, 'queue_add', { url });
    if (isDone) toast.success('Sıraya eklendi');
    return isDone;
  };

  return async (link: string, control: WatchControl): Promise<void> => {
    const isDone = await (mode === 'start'
      ? start(link, control)
      : mode === 'queue'
        ? addToQueue(link)
        : changeVideo(link));
    if (!isDone) return;
    haptic.success();
    close();
  };
}
