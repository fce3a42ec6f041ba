import type { BranchRef } from '@/api/records/business';
import { CASHIER, CHEF, DEMO_BRANCHES as NAMED_BRANCHES, OWNER } from '../personas';

/** The branches as business records name them. */
export const DEMO_BRANCHES = NAMED_BRANCHES.map(({ id, name }) => ({ id, name }));

export const branchRef = (id: number | null | undefined): BranchRef | null =>
  DEMO_BRANCHES.find((branch) => branch.id === id) ?? null;

/** The depot that supplies both. */
export const SUPPLIER_BRANCH = { id: 1, name: 'Merkez Depo' } as const;

/** Who stands in the records: the owner does whatever is done by hand. */
export const PERSONAS = {
  me: OWNER.name,
  chef: CHEF.name,
  cashier: CASHIER.name,
  waiterM: 'Selin Aydın',
  chefM: 'Onur Kılıç',
  depot: 'Hakan Yavuz',
} as const;
