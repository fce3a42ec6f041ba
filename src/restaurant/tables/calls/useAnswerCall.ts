import { getApi } from '@/api/apiFactory';
import { ApiError, errorMessage } from '@/api/errors';
import type { TableCall } from '@/api/records/operations';
import { putAnswer } from '@/api/serverCache';
import type { bizKeys } from '@/business/core/bizKeys';
import { invalidateBiz } from '@/business/core/bizRoutes';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { haptic } from '@/ui/uiKit';
import { type CallList, withCall, withoutCall } from './callRules';

/** "ack": somebody is on the way. "close": the call needs nobody. Both take it off the list. */
type Answer = 'ack' | 'close';

interface AnswerOptions {
  queryKey: ReturnType<typeof bizKeys.tableCalls>;
  branch: number | null;
  /** Keeps the call out of sight, whatever older answers still bring. */
  onHide(id: number): void;
  onShow(id: number): void;
}

/** Answers one call, which leaves the list at once and comes back when that fails. */
export function useAnswerCall(call: TableCall, { queryKey, branch, onHide, onShow }: AnswerOptions) {
  const { id } = call;
  const change = (update: (list: CallList) => Partial<CallList>) =>
    putAnswer<CallList>(queryKey, (list) => list && { ...list, ...update(list) });

  const answer = useChange({
    send(kind: Answer) {
      change(({ calls }) => ({ calls: withoutCall(calls, id) }));
      return kind === 'ack' ? getApi().ackTableCall(id) : getApi().closeTableCall(id);
    },
    async find() {
      const now = await getApi().tableCalls(branch);
      return !now.calls.some((one) => one.id === id) && { ok: true, calls: now.calls };
    },
    done({ calls }) {
      // The answer tells only of the call's own branch.
      if (branch === null) change((list) => ({ calls: withoutCall(list.calls, id) }));
      else change(() => ({ calls: withoutCall(calls, id), fetchedAt: Date.now() }));
      invalidateBiz('table-calls', 'inbox', 'summary');
    },
    failed(error, kind) {
      haptic.error();
      const isGone = error instanceof ApiError && error.status === 404;
      if (!isGone) {
        change(({ calls }) => ({ calls: withCall(calls, call) }));
        onShow(id);
      }
      toast.error(kind === 'ack' ? '"Geldim" gönderilemedi' : 'Çağrı kapatılamadı', errorMessage(error));
      invalidateBiz('table-calls');
      return false;
    },
  });

  return (kind: Answer) => {
    onHide(id);
    haptic.success();
    answer.run(kind);
  };
}
