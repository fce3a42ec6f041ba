import { type Mutation, type UseMutationOptions, useIsMutating, useMutation } from '@tanstack/react-query';
import { useRef } from 'react';
import { errorMessage } from '@/api/errors';
import { queryClient } from '@/api/serverCache';
import { sessionGuard } from '@/api/sessionGuard';
import { answerTo, type Sending } from './repeated';
import { toast } from './toastStore';
import { useMountedRef } from './useMountedRef';

const FAILED = 'Yapılamadı';

export interface ChangeOptions<Input, Answer> extends Sending<Input, Answer> {
  /** Takes the answer into the caches; also when the screen has been left meanwhile. */
  done?(answer: Answer, input: Input): unknown;
  /** What the screen does about it: go back, clear a form. Not run once the screen has been left. */
  onScreen?(answer: Answer, input: Input): unknown;
  /** Runs before the notice, to take back what was shown early. Give `false` to show no notice. */
  failed?(error: unknown, input: Input): unknown;
  /** Title of the notice when it fails, above the reason. A form shows the reason itself: `failure: setError`. */
  failure?: string | ((reason: string, error: unknown) => void);
  /**
   * Changes that share this name go out one after the other, in the order in which they were asked for. Without it a
   * second call is dropped while the first runs, as a double tap should be.
   */
  order?: string;
}

export interface Change<Input> {
  run(input: Input): void;
  busy: boolean;
  /** What is being sent, to mark the row that it concerns. */
  input: Input | undefined;
}

/** Input and options as they were when the change was sent. */
interface Sent<Input, Answer> {
  input: Input;
  isCurrent: () => boolean;
  options: ChangeOptions<Input, Answer>;
}

/**
 * A request that changes something on the server: `const close = useChange({ send: (id: number) => … })`, then
 * `close.run(7)` and `close.busy`. Nothing happens to the answer of a session that has ended.
 */
export function useChange<Input = void, Answer = unknown>(options: ChangeOptions<Input, Answer>): Change<Input> {
  const { order } = options;
  const running = useRef(false);
  const mounted = useMountedRef();

  const mutation: UseMutationOptions<{ answer: Answer } | null, Error, Sent<Input, Answer>> = {
    scope: order === undefined ? undefined : { id: order },
    // A change that waited for its turn is not sent for the next account.
    mutationFn: async ({ input, isCurrent, options }) =>
      isCurrent() ? { answer: await answerTo(options, input) } : null,
    onSuccess: async (result, { input, isCurrent, options: { done, onScreen } }) => {
      if (!result || !isCurrent()) return;
      await done?.(result.answer, input);
      if (mounted.current) await onScreen?.(result.answer, input);
    },
    onError: async (error, { input, isCurrent, options: { failed, failure = FAILED } }) => {
      if (!isCurrent() || (await failed?.(error, input)) === false) return;
      const reason = errorMessage(error);
      if (typeof failure === 'string') toast.error(failure, reason);
      else if (mounted.current) failure(reason, error);
      else toast.error(FAILED, reason);
    },
    onSettled: () => {
      running.current = false;
    },
  };
  const { mutate, isPending, variables } = useMutation(mutation, queryClient);

  return {
    busy: isPending,
    input: isPending ? variables?.input : undefined,
    run(input) {
      if (order === undefined && running.current) return;
      running.current = true;
      mutate({ input, isCurrent: sessionGuard(), options });
    },
  };
}

/**
 * Changes one thing that several places may show, or show again: while its change is under way, no second one starts
 * from any of them.
 */
export function useSoleChange<Input = void, Answer = unknown>(
  name: string,
  options: Omit<ChangeOptions<Input, Answer>, 'order'>,
): Pick<Change<Input>, 'run' | 'busy'> {
  const { run } = useChange({ ...options, order: name });
  const same = { predicate: ({ options }: Mutation) => options.scope?.id === name };
  return {
    busy: useIsMutating(same, queryClient) > 0,
    run(input) {
      // The second tap of two comes before anything has been drawn anew.
      if (!queryClient.isMutating(same)) run(input);
    },
  };
}
