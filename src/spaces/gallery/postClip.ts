import { getApi } from '@/api/apiFactory';
import { cleanPhoto } from '@/platform/photoFile';
import type { PickedMedia } from '@/platform/pickers';
import { sendOnce } from '@/services/sendOnce';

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

/** Posts a photo or video once: when the answer got lost, the gallery is asked for it. */
export const postClip = (roomId: number, media: PickedMedia, onProgress: (part: number) => void) =>
  sendOnce({
    key: `clip:${roomId}:${media.uri}`,
    send: () => upload(roomId, media, onProgress),
    async find(_, attempt) {
      const { messages } = await getApi().spaces.room(roomId, { sort: 'mine' });
      const message = messages.find(({ mine, created_at }) => mine && attempt.made({ at: created_at }));
      return message ? { message } : null;
    },
  });
