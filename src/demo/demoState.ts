import type { Role } from '@/api/records/session';

export interface PersonalAccount {
  name: string;
  email: string;
  username: string | null;
  /** Registered in this run, so its world is still empty. */
  fresh: boolean;
}

/** What decides about rights and branches in the business parts. */
export interface DemoContext {
  role: Role;
  /** The branch that the role is bound to. */
  branchId: number | null;
  /** A private person, or a platform owner who has not opened a business yet. */
  tenantMissing: boolean;
  /** Who it is, where several people share the business. In demo mode everything is the owner's doing. */
  name?: string;
}

/**
 * Who is signed in to the demo. It outlives every `MockApi`: the sign-in screen signs in on an instance of
 * its own, and the one that serves the session has to know.
 */
export const demoState: { role: Role; personal: PersonalAccount | null; platform: boolean } = {
  role: 'admin',
  personal: null,
  platform: false,
};
