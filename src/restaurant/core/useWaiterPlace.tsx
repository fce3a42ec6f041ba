import { createContext, type ReactNode, use, useState } from 'react';
import { useSession } from '@/api/sessionStore';
import { useBizBranch } from '@/business/core/bizHooks';

/** Of an open table. Undefined where the selected branch is shown. */
const OpenedBranch = createContext<number | null | undefined>(undefined);

interface TableBranchProps {
  /** The one in the address; without it, the one that is selected. */
  asked: string | undefined;
  children: ReactNode;
}

/** A table stays the one that was opened, whichever branch is selected over it meanwhile. */
export function TableBranch({ asked, children }: TableBranchProps) {
  const [opened] = useState(() => Number(asked) || useBizBranch.getState().branch);
  return <OpenedBranch value={opened}>{children}</OpenedBranch>;
}

/** Adds the branch to the address of a table's screen. */
export const inBranch = (route: string, branch: number | null): string =>
  branch === null ? route : `${route}?sube=${branch}`;

/** Whose tables are shown: part of every key of waiter mode. */
export function useWaiterPlace() {
  const tenant = useSession((session) => session.tenantOverride);
  const selected = useBizBranch((state) => state.branch);
  const opened = use(OpenedBranch);
  return { tenant, branch: opened === undefined ? selected : opened };
}
