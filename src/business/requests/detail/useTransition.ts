import { useState } from 'react';
import { getApi } from '@/api/apiFactory';
import { ApiError, errorMessage } from '@/api/errors';
import type { MaterialRequest, RequestAction, TransitionAnswer, TransitionInput } from '@/api/records/operations';
import { putAnswer, queryClient } from '@/api/serverCache';
import { Attempt } from '@/api/serverClock';
import { useSession } from '@/api/sessionStore';
import { within } from '@/api/within';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { haptic } from '@/ui/uiKit';
import { bizKeys } from '../../core/bizKeys';
import { invalidateBiz } from '../../core/bizRoutes';
import { ACTIONS } from '../requestModel';

const WARNING_MS = 6500;
/** A record that has stood on the screen for longer is looked at again before a decision on it. */
const SEEN_MS = 30_000;
/** The longest that anybody waits for a look at the request. */
const LOOK_MS = 1500;

interface TransitionOptions {
  request: MaterialRequest;
  reload: () => Promise<unknown>;
  /** The action has been done, or may not be done any more. */
  onOver: () => void;
  /** The server objects to the note. */
  onNoteFault: (text: string) => void;
}

/** Moves the request on, or ends it. */
export function useTransition({ request, reload, onOver, onNoteFault }: TransitionOptions) {
  const tenant = useSession((session) => session.tenantOverride);
  const key = bizKeys.materialRequest(request.id, tenant);
  const [sent] = useState(() => new Attempt());
  const ownMove = (now: MaterialRequest | undefined, action: RequestAction) =>
    now?.timeline.find(
      (event) =>
        event.type === ACTIONS[action].status && event.user === useSession.getState().me?.user.name && sent.made(event),
    );
  const tellMoved = (action: RequestAction, message: string, warning?: string | null) => {
    invalidateBiz('material-requests', 'inbox', 'summary');
    if (action === 'ship' || action === 'receive') invalidateBiz('stock', 'stock-item');
    haptic.success();
    if (warning) toast.show({ kind: 'info', title: message, body: warning, duration: WARNING_MS });
    else toast.success(message);
  };
  return useChange<TransitionInput, TransitionAnswer>({
    async send(input) {
      const seen = queryClient.getQueryState(key)?.dataUpdatedAt ?? 0;
      if (Date.now() - seen > SEEN_MS) await checkUnmoved(request, input.action);
      return sent.run(() => getApi().transitionMaterialRequest(request.id, input));
    },
    async find({ action }) {
      const now = await getApi().materialRequest(request.id);
      const move = ownMove(now, action);
      return move ? { ok: true, message: move.label, warning: null, request: now } : null;
    },
    done({ request: moved, message, warning }, { action }) {
      putAnswer<MaterialRequest>(key, () => moved);
      tellMoved(action, message, warning);
    },
    onScreen: onOver,
    async failed(error, { action }) {
      // The look may have failed as well; the network layer may have sent it twice, and the second one came too late; or
      // somebody else has moved the request.
      await within(LOOK_MS, reload()).catch(() => {});
      const now = queryClient.getQueryData<MaterialRequest>(key);
      const move = ownMove(now, action);
      if (move) {
        tellMoved(action, move.label);
        onOver();
        return false;
      }
      haptic.error();
      const forbidden = error instanceof ApiError && error.status === 403;
      const noteFault = error instanceof ApiError && error.status === 422 ? error.fields?.note?.[0] : undefined;
      if (noteFault) onNoteFault(noteFault);
      toast.error(forbidden ? 'Yetkiniz yok' : 'Yapılamadı', errorMessage(error));
      if (forbidden) invalidateBiz('material-requests', 'inbox');
      if (forbidden || now?.can[action] !== true) onOver();
      return false;
    },
  });
}

/**
 * The server lets a request be rejected also after its approval. Whoever does so has to know of it, and the record may
 * have been on the screen for long.
 */
async function checkUnmoved({ id, timeline }: MaterialRequest, action: RequestAction): Promise<void> {
  const now = await within(LOOK_MS, getApi().materialRequest(id)).catch(() => null);
  const move = now?.timeline.find(({ type }) => type === now.status);
  if (!move || timeline.some((event) => event.id === move.id)) return;
  // The same under the own name is an earlier attempt whose answer got lost.
  if (move.type === ACTIONS[action].status && move.user === useSession.getState().me?.user.name) return;
  throw new ApiError(`${move.user ?? 'Başka biri'} bu arada değiştirdi: ${move.label}. Talebe yeniden bakın.`, 409);
}
