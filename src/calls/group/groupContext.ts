import type { GroupCallView } from '../core/groupCallStore';
import type { Lifetime } from '../shared/lifetime';

/** What a group call gives to its parts. */
export interface GroupContext {
  readonly life: Lifetime;
  readonly view: () => GroupCallView;
  /** Changes what the screens see. Does nothing once the call is over. */
  readonly show: (changes: Partial<GroupCallView>) => void;
  /** Tells the server at once what is on, and asks who is there. */
  readonly poll: () => void;
}
