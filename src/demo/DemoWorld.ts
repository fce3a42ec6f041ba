import type { ChatProfile } from '@/api/records/people';
import { businessProfile, personalProfile, usernameOf } from './accounts/demoAccounts';
import { MockPro } from './chat/MockPro';
import { MockState } from './chat/MockState';
import { demoState, type PersonalAccount } from './demoState';
import { MockV14 } from './people/MockV14';
import { OWNER } from './personas';

/** The full name of whoever is signed in. */
export const meName = (): string => demoState.personal?.name ?? OWNER.name;

export const personalCtx = (): boolean => demoState.personal !== null;

/** What one account sees of the demo: its conversations, profile and badges. */
export class DemoWorld {
  s = new MockState();
  pro = new MockPro(this.s, personalCtx, meName);
  prof: ChatProfile = businessProfile();
  identity = this.newIdentity(false);
  /** Whose world it is; null for the business, whichever role signs in. */
  private account: PersonalAccount | null = null;

  /**
   * Turns into the world of the account that is signed in now. The sign-in may have happened on another
   * instance of the back end, so this is asked whenever the world is handed out.
   */
  follow(): this {
    const account = demoState.personal;
    if (account !== this.account) {
      this.account = account;
      if (account) this.becomePersonal(account);
      else this.becomeBusiness();
    }
    return this;
  }

  private becomePersonal(account: PersonalAccount): void {
    this.s.personalize(account.name, usernameOf(account), account.fresh);
    Object.assign(this.prof, personalProfile(account));
    this.identity = this.newIdentity(true);
  }

  private becomeBusiness(): void {
    const { version } = this.s;
    this.s = new MockState();
    // A long poll that still waits has to see that everything is different.
    this.s.version = version + 1;
    this.pro = new MockPro(this.s, personalCtx, meName);
    this.prof = businessProfile();
    this.identity = this.newIdentity(false);
  }

  private newIdentity(personal: boolean): MockV14 {
    return new MockV14(personal, () => {
      this.s.version += 1;
    });
  }
}
