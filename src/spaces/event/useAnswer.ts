import { getApi } from '@/api/apiFactory';
import type { Rsvp } from '@/api/records/spaces';
import { putAnswer, queryClient } from '@/api/serverCache';
import { useChange } from '@/services/useChange';
import { haptic } from '@/ui/kit/haptic';
import { SK } from '../core/spaceRules';

/** Tells whether the user comes to an event of the space. */
export const useAnswer = (spaceId: number) =>
  useChange({
    send: ({ id, status }: { id: number; status: Rsvp }) => getApi().spaces.rsvp(id, status),
    async find({ id, status }) {
      const known = await getApi().spaces.event(id);
      return known.event.my_rsvp === status && known;
    },
    done(answer, { id }) {
      haptic.success();
      putAnswer(SK.event(id), () => answer);
      return queryClient.invalidateQueries({ queryKey: SK.home(spaceId) });
    },
    failed: haptic.error,
    failure: 'Kaydedilemedi',
  });
