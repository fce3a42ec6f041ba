import { getApi } from '@/api/apiFactory';
import { ApiError, errorMessage, isUnanswered } from '@/api/errors';
import type { MaterialRequest, RequestAction, TransitionAnswer, TransitionInput } from '@/api/records/operations';
import { putAnswer, queryClient } from '@/api/serverCache';
import type { Attempt } from '@/api/serverClock';
import { useSession } from '@/api/sessionStore';
import { within } from '@/api/within';
import { sendOnce } from '@/services/sendOnce';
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
      return moveOnce(request, input);
    },
    done({ request: moved, message, warning }, { action }) {
      putAnswer<MaterialRequest>(key, () => moved);
      tellMoved(action, message, warning);
    },
    onScreen: onOver,
    async failed(error, { action }) {
      // On a bad line the look for a lost answer may have failed, too, and somebody else may have moved the request.
      await within(LOOK_MS, reload()).catch(() => {});
      const now = queryClient.getQueryData<MaterialRequest>(key);
      if (isUnanswered(error) && now?.status === ACTIONS[action].status) {
        tellMoved(action, now.status_label);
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

/** When the answer got lost, the history tells whether the request has moved. */
function moveOnce({ id, timeline }: MaterialRequest, input: TransitionInput): Promise<TransitionAnswer> {
  const { status } = ACTIONS[input.action];
  const before = () => timeline.map((event) => event.id);
  async function find(known: number[], sent: Attempt): Promise<TransitionAnswer | null> {
    const request = await getApi().materialRequest(id);
    const me = useSession.getState().me?.user.name;
    const event = request.timeline.find(
      (one) => one.type === status && one.user === me && !known.includes(one.id) && sent.made(one),
    );
    return event ? { ok: true, message: event.label, warning: null, request } : null;
  }
  async function send(sent: Attempt): Promise<TransitionAnswer> {
    try {
      return await getApi().transitionMaterialRequest(id, input);
    } catch (error) {
      // The network layer may have sent it twice by itself: the second time, the request has moved already.
      const moved = isTooLate(error) ? await find(before(), sent).catch(() => null) : null;
      if (!moved) throw error;
      return moved;
    }
  }
  return sendOnce({ key: `material request ${id} ${input.action}`, before, send, find });
}

const isTooLate = (error: unknown): boolean => error instanceof ApiError && [409, 422].includes(error.status);
