import { AppRegistry } from 'react-native';

/** The phone's ongoing-call service starts the task by this name. */
const CALL_KEEPALIVE_TASK = 'MireloCallKeepAlive';

/** A kind of call. The app has to keep running while it is busy. */
interface CallHold {
  busy(): boolean;
  /** Calls `listener` at every change, until the function given back is called. */
  subscribe(listener: () => void): () => void;
}

const holds: CallHold[] = [];

export function registerCallHold(hold: CallHold): void {
  holds.push(hold);
}

/** Lasts as long as a call does: while it runs, the phone does not stop the app's scripts. */
export function keepAlive(): Promise<void> {
  return new Promise((done) => {
    const subscriptions: (() => void)[] = [];
    const look = () => {
      if (holds.some((hold) => hold.busy())) return;
      for (const unsubscribe of subscriptions) unsubscribe();
      done();
    };
    for (const hold of holds) subscriptions.push(hold.subscribe(look));
    look();
  });
}

// A browser has no such tasks.
AppRegistry.registerHeadlessTask?.(CALL_KEEPALIVE_TASK, () => keepAlive);
