import { getApi } from '@/api/apiFactory';
import type { CallRecord, CallSignal, CallStateAnswer, OutgoingCallSignal } from '@/api/records/calls';
import { Outbox } from '../shared/outbox';
import { PollLoop } from '../shared/pollLoop';
import type { CallContext } from './callContext';

/** More than any signal's id: the server then sends none. */
export const NO_SIGNALS = 999_999_999_999;

const POLL_MS = 800;
const POLL_ACTIVE_MS = 1000;

interface WireEvents {
  onRecord(record: CallRecord): void;
  onSignal(signal: CallSignal): void;
  onGone(): void;
  onLost(): void;
}

/** Sends a call's signals in order, and polls the server for its state and the other side's signals. */
export class CallWire {
  readonly out: Outbox<OutgoingCallSignal>;
  private readonly polls: PollLoop<CallStateAnswer>;
  /** The id of the last signal that was received. */
  private cursor = 0;

  constructor(
    private readonly call: CallContext,
    private readonly events: WireEvents,
  ) {
    const { life, view, show } = call;
    this.out = new Outbox(life, (signal) => getApi().sendSignals(view().id!, [signal]));
    this.polls = new PollLoop(life, {
      ...events,
      ask: () => getApi().callState(view().id!, call.line ? this.cursor : NO_SIGNALS, call.line?.isUp ?? false),
      take: (answer) => this.take(answer),
      pause: () => (view().phase === 'active' ? POLL_ACTIVE_MS : POLL_MS),
      onReach(isReached) {
        const netWarn = !isReached && (view().phase === 'active' || view().netWarn);
        if (netWarn !== view().netWarn) show({ netWarn });
      },
    });
  }

  /** The callee gets every signal that the caller has sent since the call began. */
  readFromStart(): void {
    this.cursor = 0;
    this.poll();
  }

  pollAfter(ms: number): void {
    this.polls.after(ms);
  }

  poll(): void {
    if (this.call.view().id !== null) void this.polls.now();
  }

  private take({ call: record, signals = [] }: CallStateAnswer): void {
    if (this.call.line) {
      for (const signal of signals) {
        if (signal.id <= this.cursor) continue;
        this.cursor = signal.id;
        this.events.onSignal(signal);
      }
    }
    if (record) this.events.onRecord(record);
  }
}
