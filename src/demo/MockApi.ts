import type { Api, FileOperations } from '@/api/api';
import type { DemoOptions } from '@/api/apiFactory';
import { disabledCommunityApi } from '@/api/communityApi';
import { PERSONAL_DEMO_EMAIL } from '@/api/demoMode';
import type { SupportOperations } from '@/api/records/people';
import type { Role } from '@/api/records/session';
import { defaultPersonalAccount, pushOperations, signInOperations } from './accounts/accountOperations';
import { copied, pause } from './answering';
import { businessOperations } from './business/businessOperations';
import { businessHomeOperations } from './business/home/businessHomeOperations';
import { MockBiz } from './business/MockBiz';
import { callOperations, groupCallOperations } from './calls/callOperations';
import { assistantOperations } from './chat/assistantOperations';
import { chatOperations } from './chat/chatOperations';
import { proChatOperations } from './chat/proChatOperations';
import { DemoWorld, meName, personalCtx } from './DemoWorld';
import { shownAddress } from './demoPictures';
import { type DemoContext, demoState } from './demoState';
import { profileOperations } from './people/profileOperations';
import { reportOperations } from './people/reportOperations';
import { FIRST_BRANCH } from './personas';
import { restaurantOperations } from './restaurant/restaurantOperations';
import { MockSpacesApi } from './spaces/MockSpacesApi';
import { watchOperations } from './watch/watchOperations';

type Operations = Omit<Api, 'mode' | 'community' | 'spaces'>;

/** Roles that a session brings back after a restart. */
const RESTORED_ROLES: readonly (Role | null | undefined)[] = ['admin', 'cashier', 'kitchen', 'staff', 'viewer'];

const fileOperations = (): FileOperations => ({
  fileSource: (path) => (path ? { uri: shownAddress(path), headers: {} } : null),
  // Nothing outside the app can decline a call that never rings.
  declineUrlTemplate: () => null,
});

const otherSupportOperations = (): Omit<SupportOperations, 'openSupport'> => ({
  supportSearch: async () => [],
  setSupportArchived: async () => {},
});

const allOperations = (mock: MockApi): Operations => ({
  ...signInOperations(mock),
  ...pushOperations(mock),
  ...businessHomeOperations(mock),
  ...chatOperations(mock),
  ...proChatOperations(mock),
  ...profileOperations(mock),
  ...reportOperations(mock),
  ...otherSupportOperations(),
  ...callOperations(mock),
  ...groupCallOperations(mock),
  ...watchOperations(mock),
  ...businessOperations(mock),
  ...assistantOperations(mock),
  ...restaurantOperations(mock),
  ...fileOperations(),
});

/** Lets the class below have the operations that its constructor puts together. */
const WithOperations = class {} as new () => Operations;

/** The whole server in memory: every screen runs on it unchanged. */
export class MockApi extends WithOperations implements Api {
  readonly mode = 'mock';
  readonly community = disabledCommunityApi();
  readonly spaces = new MockSpacesApi();
  readonly biz = new MockBiz();
  /** How long an answer takes when nothing else is said, in milliseconds. */
  latency = 250;
  private readonly world = new DemoWorld();
  private readonly opts: Partial<DemoOptions>;

  constructor(options: Partial<DemoOptions> = {}) {
    super();
    this.opts = options;
    if (options.platform) demoState.platform = true;
    if (options.personal && !demoState.personal) demoState.personal = defaultPersonalAccount(PERSONAL_DEMO_EMAIL);
    if (RESTORED_ROLES.includes(options.role)) demoState.role = options.role!;
    Object.assign(this, allOperations(this));
  }

  // Another account gets another world: read these at each use and keep none of them.

  get s() {
    return this.world.follow().s;
  }

  get pro() {
    return this.world.follow().pro;
  }

  get prof() {
    return this.world.follow().prof;
  }

  get identity() {
    return this.world.follow().identity;
  }

  /** Answers a copy of the record as it is after the wait. */
  async d<T>(value: T, delay = this.latency): Promise<T> {
    await pause(delay);
    return copied(value);
  }

  /** Works after the wait, and answers a copy. */
  async b<T>(build: () => T, delay = this.latency): Promise<T> {
    await pause(delay);
    return copied(build());
  }

  /** The full name of whoever is signed in. */
  meName(): string {
    return meName();
  }

  /** Whether a personal account is signed in. */
  personalCtx(): boolean {
    return personalCtx();
  }

  /** The business that the platform owner has opened. */
  tenantOverride(): number | null {
    return demoState.platform ? (this.opts.getTenantOverride?.() ?? null) : null;
  }

  /** Who asks, for the business parts. */
  ctx(): DemoContext {
    if (demoState.platform) {
      return { role: 'super-admin', branchId: null, tenantMissing: this.tenantOverride() === null };
    }
    if (this.personalCtx()) return { role: 'personal', branchId: null, tenantMissing: true };
    const { role } = demoState;
    const everywhere = role === 'admin' || role === 'super-admin';
    return { role, branchId: everywhere ? null : FIRST_BRANCH.id, tenantMissing: false };
  }
}
