import { getApi } from '@/api/apiFactory';
import { ApiError, errorMessage, isUnanswered } from '@/api/errors';
import type {
  MaterialRequest,
  MaterialRequestEvent,
  RequestAction,
  TransitionAnswer,
  TransitionInput,
} from '@/api/records/operations';
import { putAnswer, queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { within } from '@/api/within';
import { lookedFor } from '@/services/repeated';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { haptic } from '@/ui/uiKit';
import { bizKeys } from '../../core/bizKeys';
import { invalidateBiz } from '../../core/bizRoutes';
import { ACTIONS } from '../requestModel';

const WARNING_MS = 6500;
/** Before a decision on a record that is older than this, the server is asked whether somebody has moved it. */
const SEEN_MS = 5000;
/** The longest that a decision waits for this question, and a refusal until the record has been read again. */
const LOOK_MS = 1500;
const RELOAD_MS = 8000;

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
  return useChange<TransitionInput, TransitionAnswer>({
    async send(input) {
      const seen = queryClient.getQueryState(key)?.dataUpdatedAt ?? 0;
      const asDone = (now?: MaterialRequest): TransitionAnswer | null => {
        const move = now?.timeline.find((event) => isOwn(event, input.action) && !isKnown(event, request));
        return now && move ? { ok: true, message: move.label, warning: null, request: now } : null;
      };
      try {
        return await lookedFor(
          async () => {
            if (Date.now() - seen > SEEN_MS) await checkUnmoved(request, input.action);
            return getApi().transitionMaterialRequest(request.id, input);
          },
          async () => asDone(await getApi().materialRequest(request.id)),
        );
      } catch (error) {
        // Perhaps only the answer got lost. The record tells whether the request has been moved.
        await within(isUnanswered(error) ? LOOK_MS : RELOAD_MS, reload()).catch(() => {});
        const done = asDone(queryClient.getQueryData<MaterialRequest>(key));
        if (!done) throw error;
        return done;
      }
    },
    done({ request: moved, message, warning }, { action }) {
      putAnswer<MaterialRequest>(key, () => moved);
      invalidateBiz('material-requests', 'inbox', 'summary');
      if (action === 'ship' || action === 'receive') invalidateBiz('stock', 'stock-item');
      haptic.success();
      if (warning) toast.show({ kind: 'info', title: message, body: warning, duration: WARNING_MS });
      else toast.success(message);
    },
    onScreen: onOver,
    failed(error, { action }) {
      haptic.error();
      const forbidden = error instanceof ApiError && error.status === 403;
      const noteFault = error instanceof ApiError && error.status === 422 ? error.fields?.note?.[0] : undefined;
      if (noteFault) onNoteFault(noteFault);
      toast.error(forbidden ? 'Yetkiniz yok' : 'Yapılamadı', errorMessage(error));
      if (forbidden) invalidateBiz('material-requests', 'inbox');
      if (forbidden || queryClient.getQueryData<MaterialRequest>(key)?.can[action] !== true) onOver();
      return false;
    },
  });
}

const isKnown = ({ id }: MaterialRequestEvent, { timeline }: MaterialRequest): boolean =>
  timeline.some((event) => event.id === id);

const isOwn = ({ type, user }: MaterialRequestEvent, action: RequestAction): boolean =>
  type === ACTIONS[action].status && user === useSession.getState().me?.user.name;

/**
 * Fails when somebody else has moved the request since it was read. The server itself would accept some decisions all
 * the same, such as a rejection after an approval of which the user knows nothing.
 */
async function checkUnmoved(request: MaterialRequest, action: RequestAction): Promise<void> {
  const now = await within(LOOK_MS, getApi().materialRequest(request.id)).catch(() => null);
  const move = now?.timeline.find(({ type }) => type === now.status);
  if (!move || isKnown(move, request)) return;
  // The same step in the user's own name is an earlier attempt whose answer got lost.
  if (isOwn(move, action)) return;
  throw new ApiError(`${move.user ?? 'Başka biri'} bu arada değiştirdi: ${move.label}. Talebe yeniden bakın.`, 409);
}
