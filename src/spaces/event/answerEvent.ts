import { getApi } from '@/api/apiFactory';
import type { Rsvp, SpaceEvent } from '@/api/records/spaces';
import { sendOnce } from '@/services/sendOnce';

/** Tells whether the user comes. When no answer arrives, the event itself says whether it was taken. */
export function answerEvent(id: number, status: Rsvp): Promise<{ event: SpaceEvent }> {
  const { spaces } = getApi();
  return sendOnce({
    key: `rsvp:${id}:${status}`,
    send: () => spaces.rsvp(id, status),
    async find() {
      const known = await spaces.event(id);
      return known.event.my_rsvp === status ? known : null;
    },
  });
}
