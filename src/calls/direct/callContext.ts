import type { OutgoingCallSignal } from '@/api/records/calls';
import type { CallView } from '../core/callStore';
import type { Lifetime } from '../shared/lifetime';
import type { CallLine } from './callLine';

/** What a call gives to its parts. */
export interface CallContext {
  readonly life: Lifetime;
  /** Null until the call is placed or answered. */
  readonly line: CallLine | null;
  readonly view: () => CallView;
  /** Changes what the screens see. Does nothing once the call is over. */
  readonly show: (changes: Partial<CallView>) => void;
  /** Signals leave one after another. One that the server refuses is dropped. */
  readonly send: (signal: OutgoingCallSignal) => void;
  /** As `send`, and fails when the signal does. */
  readonly deliver: (signal: OutgoingCallSignal) => Promise<void>;
}
