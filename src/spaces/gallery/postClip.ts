import { getApi } from '@/api/apiFactory';
import { cleanPhoto } from '@/platform/photoFile';
import type { PickedMedia } from '@/platform/pickers';
import { sendOnce } from '@/services/sendOnce';

/** Posts a photo or video once: when the answer got lost, the gallery is asked for it. */
export async function postClip(roomId: number, media: PickedMedia, onProgress: (part: number) => void) {
  const { isVideo, durationMs, width, height } = media;
  const { uri, name, mime, size } = isVideo ? media : await cleanPhoto(media);
  return sendOnce({
    // Whoever tries again chooses the file anew, and it gets another address.
    key: `clip:${roomId}:${name}:${size}:${durationMs}`,
    send() {
      const { spaces } = getApi();
      if (!isVideo) {
        return spaces.postPhoto(roomId, { uri, name: name ?? `foto-${Date.now()}.jpg`, type: mime ?? 'image/jpeg' });
      }
      const file = { uri, name: name ?? `klip-${Date.now()}.mp4`, type: mime ?? 'video/mp4' };
      return spaces.postVideo(roomId, { ...file, duration_ms: durationMs, width, height }, undefined, onProgress);
    },
    async find(_, attempt) {
      const { messages } = await getApi().spaces.room(roomId, { sort: 'mine' });
      const message = messages.find(({ mine, created_at }) => mine && attempt.made({ at: created_at }));
      return message ? { message } : null;
    },
  });
}
