import { getApi } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import type { MaterialRequest, MaterialRequestEvent } from '@/api/records/operations';
import { putAnswer, queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { sendOnce } from '@/services/sendOnce';
import { useChange } from '@/services/useChange';
import { haptic } from '@/ui/uiKit';
import { bizKeys } from '../../core/bizKeys';

interface Written {
  text: string;
  /** Id of the entry that stands in the history until the answer comes. */
  placeholder: number;
}

interface CommentOptions {
  request: MaterialRequest;
  reload: () => Promise<unknown>;
  /** Gives a text back that could not be sent. */
  onFailed: (text: string) => void;
}

/** Writes into the history of the request. The comment is shown at once. */
export function useComment({ request, reload, onFailed }: CommentOptions) {
  const tenant = useSession((session) => session.tenantOverride);
  const me = useSession((session) => session.me?.user.name);
  const key = bizKeys.materialRequest(request.id, tenant);
  const changeTimeline = (change: (timeline: MaterialRequestEvent[]) => MaterialRequestEvent[]) =>
    putAnswer<MaterialRequest>(key, (now) => now && { ...now, timeline: change(now.timeline) });

  const comment = useChange<Written, MaterialRequestEvent>({
    send: ({ text }) => commentOnce(request, text, me),
    done(event, { placeholder }) {
      // The record may have been fetched anew meanwhile, with or without the comment.
      changeTimeline((timeline) => [event, ...timeline.filter(({ id }) => id !== placeholder && id !== event.id)]);
      // Others may have moved the request since it was read.
      void queryClient.invalidateQueries({ queryKey: key, exact: true });
      haptic.success();
    },
    failed(error, { text, placeholder }) {
      changeTimeline((timeline) => timeline.filter(({ id }) => id !== placeholder));
      onFailed(text);
      haptic.error();
      if (error instanceof ApiError && error.status === 403) void reload();
    },
    failure: 'Yorum gönderilemedi',
  });

  return {
    busy: comment.busy,
    send(text: string) {
      const placeholder = -Date.now();
      const event = { type: 'comment', label: 'Yorum', note: text, user: me ?? 'Siz', at: new Date().toISOString() };
      changeTimeline((timeline) => [{ id: placeholder, meta: null, ...event }, ...timeline]);
      comment.run({ text, placeholder });
    },
  };
}

/** When the answer got lost, the history tells whether the comment is there. */
function commentOnce({ id, timeline }: MaterialRequest, text: string, me: string | undefined) {
  return sendOnce({
    // Once the user has seen a newer history, the same words are another comment.
    key: `material request ${id} ${timeline[0]?.id} ${text}`,
    send: () => getApi().commentMaterialRequest(id, text),
    async find(_, sent) {
      const now = await getApi().materialRequest(id);
      const written = now.timeline.find(
        (event) => event.type === 'comment' && event.note === text && event.user === me && sent.made(event),
      );
      return written ?? null;
    },
  });
}
