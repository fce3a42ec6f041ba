/*
 * Runs checkUpdates against each listed outcome of checkOta, with no new APK found, and checks the
 * title of the resulting toast.
 */
import { useSession } from '@/api/sessionStore';
import * as updates from '@/services/appUpdates';
import { useToast } from '@/services/toastStore';
import { checkUpdates, useUpdateCheck } from './updateCheck';

type Ota = Awaited<ReturnType<typeof updates.checkOta>>;

test.each<[ota: Ota, unanswered: boolean, demo: boolean, title: string | undefined]>([
  ['none', false, false, 'Uygulamanız güncel'],
  ['disabled', false, false, 'Uygulamanız güncel'],
  ['disabled', true, false, 'Denetlenemedi'],
  ['disabled', true, true, 'Uygulamanız güncel'],
  ['error', false, false, 'Denetlenemedi'],
  ['busy', false, false, 'Güncelleme indiriliyor…'],
  ['ready', false, false, undefined],
])('"%s", no answer of the server %s, demo %s: %s', async (ota, unanswered, demo, title) => {
  // A title left by the case before would spoil the "ready" case, which expects no toast.
  useToast.setState({ current: null });
  useSession.setState({ demo });
  updates.useApk.setState({ unanswered });
  jest.spyOn(updates, 'checkApk').mockResolvedValue(null);
  // The spy outlives a case, so its calls are cleared before they are counted.
  const checkOta = jest.spyOn(updates, 'checkOta').mockClear().mockResolvedValue(ota);
  // The first call sets `checking` before it awaits anything, so the second returns at once and
  // checkOta runs once.
  await Promise.all([checkUpdates(), checkUpdates()]);
  expect(checkOta).toHaveBeenCalledTimes(1);
  expect(useToast.getState().current?.title).toBe(title);
  expect(useUpdateCheck.getState().checking).toBe(false);
});
