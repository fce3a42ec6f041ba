import { getApi } from '@/api/apiFactory';
import type { Rsvp } from '@/api/records/spaces';
import { putAnswer, queryClient } from '@/api/serverCache';
import { useSoleChange } from '@/services/useChange';
import { haptic } from '@/ui/kit/haptic';
import { SK } from '../core/spaceRules';

/** Tells whether the user comes to an event of the space: from its own screen, or from the space's front page. */
export const useAnswer = (spaceId: number) =>
  useSoleChange(`space answer ${spaceId}`, {
    repeatable: true,
    send: ({ id, status }: { id: number; status: Rsvp }) => getApi().spaces.rsvp(id, status),
    done(answer, { id }) {
      haptic.success();
      putAnswer(SK.event(id), () => answer);
      return queryClient.invalidateQueries({ queryKey: SK.home(spaceId) });
    },
    failed(_, { id }) {
      haptic.error();
      // Others may have taken the last places.
      for (const queryKey of [SK.event(id), SK.home(spaceId)]) void queryClient.invalidateQueries({ queryKey });
    },
    failure: 'Kaydedilemedi',
  });
