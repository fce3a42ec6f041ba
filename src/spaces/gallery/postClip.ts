import { getApi } from '@/api/apiFactory';
import type { SpaceMessage } from '@/api/records/spaces';
import { queryClient } from '@/api/serverCache';
import { cleanPhoto } from '@/platform/photoFile';
import type { PickedMedia } from '@/platform/pickers';
import { sendOnce } from '@/services/sendOnce';
import { SK } from '../core/spaceRules';

/** The newest clip that any order of the gallery holds. */
function newestKnown(roomId: number): number {
  const views = queryClient.getQueriesData<{ messages: SpaceMessage[] }>({ queryKey: SK.roomViews(roomId) });
  return Math.max(0, ...views.flatMap(([, view]) => view?.messages.map(({ id }) => id) ?? []));
}

async function upload(roomId: number, media: PickedMedia, onProgress: (part: number) => void) {
  const { spaces } = getApi();
  if (media.isVideo) {
    const { uri, name, mime, durationMs, width, height } = media;
    const file = { uri, name: name ?? `klip-${Date.now()}.mp4`, type: mime ?? 'video/mp4' };
    return spaces.postVideo(roomId, { ...file, duration_ms: durationMs, width, height }, undefined, onProgress);
  }
  const { uri, name, mime } = await cleanPhoto(media);
  return spaces.postPhoto(roomId, { uri, name: name ?? `foto-${Date.now()}.jpg`, type: mime ?? 'image/jpeg' });
}

/** Own clips that have come after the newest known one. */
async function clipsSince(roomId: number, newest: number): Promise<SpaceMessage[]> {
  const { messages } = await getApi().spaces.room(roomId, { sort: 'mine' });
  return messages.filter(({ id, mine }) => mine && id > newest);
}

/** A browser repeats an upload by itself when its connection breaks. The answer tells of the second one. */
async function dropTwin(roomId: number, sent: SpaceMessage, newest: number): Promise<void> {
  const twin = (await clipsSince(roomId, newest)).find(({ id }) => id < sent.id);
  if (twin) await getApi().spaces.deleteMessage(twin.id);
}

/** Posts a photo or video once: when the answer got lost, the gallery is asked for it. */
export function postClip(roomId: number, media: PickedMedia, onProgress: (part: number) => void) {
  const newest = newestKnown(roomId);
  return sendOnce({
    key: `clip:${roomId}:${media.uri}`,
    before: () => newest,
    async send() {
      const answer = await upload(roomId, media, onProgress);
      await dropTwin(roomId, answer.message, newest).catch(() => {
        // It has been posted all the same.
      });
      return answer;
    },
    async find(known) {
      const [message] = await clipsSince(roomId, known);
      return message ? { message } : null;
    },
  });
}
