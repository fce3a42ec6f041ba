import { getApi } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import type { CallRecord, CallSignal, CallStateAnswer, OutgoingCallSignal } from '@/api/records/calls';
import type { CallContext } from './callContext';
import { retry } from './shared/retry';
import { StepQueue } from './shared/stepQueue';

/** More than any signal's id: the server then sends none. */
export const NO_SIGNALS = 999_999_999_999;

const POLL_MS = 800;
const POLL_ACTIVE_MS = 1000;
const FAILURES_MAX = 25;
const SIGNAL_ATTEMPTS = 4;
const DELIVER_ATTEMPTS = 3;

interface WireEvents {
  onRecord(record: CallRecord): void;
  onSignal(signal: CallSignal): void;
  /** The server has no such call, or not for this user. */
  onGone(): void;
  /** The server has not answered for long. */
  onLost(): void;
}

/** A call's talk with the server: own signals go out in order, and a poll brings its state and the other side's. */
export class CallWire {
  private readonly outgoing: StepQueue;
  /** The last signal that was taken in. */
  private cursor = 0;
  private failures = 0;
  /** Polls are numbered, for one may overtake another. */
  private asked = 0;
  private heard = 0;
  private cancelNext = () => {};

  constructor(
    private readonly call: CallContext,
    private readonly events: WireEvents,
  ) {
    this.outgoing = new StepQueue(call.life);
  }

  private post(signal: OutgoingCallSignal, attempts: number): Promise<void> {
    return retry(() => getApi().sendSignals(this.call.view().id!, [signal]), attempts, this.call.life);
  }

  deliver(signal: OutgoingCallSignal): Promise<void> {
    return this.outgoing.add(() => this.post(signal, DELIVER_ATTEMPTS));
  }

  /** A signal waits for a line that is gone: a call that lost one could not be mended when the line is back. */
  send(signal: OutgoingCallSignal): void {
    const post = async (): Promise<void> => {
      try {
        await this.call.life.ifWanted(this.post(signal, SIGNAL_ATTEMPTS));
      } catch (error) {
        if (error instanceof ApiError && error.isNetwork) return post();
      }
    };
    void this.outgoing.add(post);
  }

  /** The callee gets all that the caller has said since the call began. */
  hearAll(): void {
    this.cursor = 0;
    void this.poll();
  }

  pollAfter(ms: number): void {
    this.cancelNext();
    this.cancelNext = this.call.life.after(ms, () => void this.poll());
  }

  async poll(): Promise<void> {
    const { life, line, view } = this.call;
    const { id } = view();
    if (life.isOver || id === null) return;
    this.cancelNext();
    this.asked += 1;
    const turn = this.asked;
    try {
      const after = line ? this.cursor : NO_SIGNALS;
      this.take(await life.ifWanted(getApi().callState(id, after, line?.isUp ?? false)), turn);
    } catch (error) {
      this.fail(error);
    }
    this.pollAfter(view().phase === 'active' ? POLL_ACTIVE_MS : POLL_MS);
  }

  private take({ call: record, signals = [] }: CallStateAnswer, turn: number): void {
    this.failures = 0;
    if (this.call.view().netWarn) this.call.show({ netWarn: false });
    if (this.call.line) {
      for (const signal of signals) {
        if (signal.id <= this.cursor) continue;
        this.cursor = signal.id;
        this.events.onSignal(signal);
      }
    }
    if (turn < this.heard) return;
    this.heard = turn;
    if (record) this.events.onRecord(record);
  }

  private fail(error: unknown): void {
    if (error instanceof ApiError && (error.status === 404 || error.status === 403)) {
      this.events.onGone();
      return;
    }
    this.failures += 1;
    if (this.call.view().phase === 'active') this.call.show({ netWarn: true });
    if (this.failures >= FAILURES_MAX) this.events.onLost();
  }
}
