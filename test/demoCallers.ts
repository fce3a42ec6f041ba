import type { Role } from '@/api/records/session';
import type { DemoContext } from '@/demo/demoState';

const bound = (role: Role): DemoContext => ({ role, branchId: 3, tenantMissing: false });

/** Who may ask the demo's business. */
export const owner: DemoContext = { role: 'admin', branchId: null, tenantMissing: false };
export const platform: DemoContext = { role: 'super-admin', branchId: null, tenantMissing: false };
export const outside: DemoContext = { ...platform, tenantMissing: true };
export const cashier = bound('cashier');
export const kitchen = bound('kitchen');
export const staff = bound('staff');
export const viewer = bound('viewer');

/** A moment in Istanbul, such as "2026-01-02 05:30". */
export const istanbul = (moment: string): number => Date.parse(`${moment.replace(' ', 'T')}+03:00`);

/** Nights, early mornings and the ends of a day, a month and a leap February. */
export const MOMENTS = [
  '2026-01-02 14:20',
  '2026-01-03 00:30',
  '2026-01-02 05:30',
  '2026-01-31 23:59',
  '2026-02-01 04:59',
  '2028-02-29 23:59',
  '2028-03-01 05:00',
] as const;
