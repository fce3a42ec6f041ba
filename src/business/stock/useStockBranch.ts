import { useState } from 'react';
import { useBizBranch } from '../core/bizHooks';

/**
 * The branch whose stock a screen shows: the one in its address, until the user picks one on the screen.
 * Null leaves the choice to the server.
 */
export function useStockBranch(address: string | string[] | undefined): number | null {
  const { branch, picks } = useBizBranch();
  const [picksAtFirst] = useState(picks);
  const asked = Number(Array.isArray(address) ? address[0] : address);
  return Number.isInteger(asked) && asked > 0 && picks === picksAtFirst ? asked : branch;
}
