import { getApi } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import type { MaterialRequest, MaterialRequestEvent } from '@/api/records/operations';
import { queryClient } from '@/api/serverCache';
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
    queryClient.setQueryData<MaterialRequest>(key, (now) => now && { ...now, timeline: change(now.timeline) }, {
      // The rest is as old as it was.
      updatedAt: queryClient.getQueryState(key)?.dataUpdatedAt,
    });

  const comment = useChange<Written, MaterialRequestEvent>({
    send: ({ text }) => commentOnce(request, text, me),
    done(event, { placeholder }) {
      // The record may have been fetched anew meanwhile, with or without the comment.
      changeTimeline((timeline) => {
        if (timeline.some(({ id }) => id === event.id)) return timeline.filter(({ id }) => id !== placeholder);
        if (!timeline.some(({ id }) => id === placeholder)) return [event, ...timeline];
        return timeline.map((one) => (one.id === placeholder ? event : one));
      });
      // A look that is still on its way may not have the comment yet.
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
      // A reload that began before knows nothing of the comment.
      void queryClient.cancelQueries({ queryKey: key, exact: true });
      changeTimeline((timeline) => [{ id: placeholder, meta: null, ...event }, ...timeline]);
      comment.run({ text, placeholder });
    },
  };
}

/** When the answer got lost, the history tells whether the comment is there. */
function commentOnce({ id, timeline }: MaterialRequest, text: string, me: string | undefined) {
  return sendOnce<number[], MaterialRequestEvent>({
    // Once the user has seen a newer history, the same words are another comment.
    key: `material request ${id} ${timeline[0]?.id} ${text}`,
    before: () => timeline.map((event) => event.id),
    send: () => getApi().commentMaterialRequest(id, text),
    async find(known, sent) {
      const now = await getApi().materialRequest(id);
      const written = now.timeline.find(
        (event) =>
          event.type === 'comment' &&
          event.note === text &&
          event.user === me &&
          !known.includes(event.id) &&
          sent.made(event),
      );
      return written ?? null;
    },
  });
}
