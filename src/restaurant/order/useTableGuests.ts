import { useEffect, useState } from 'react';
import type { DiningTableDetail } from '@/api/records/restaurant';
import { type CartLine, stillIn } from '../core/cartRules';
import { useWaiterPlace } from '../core/useWaiterPlace';
import { cartKey, useWaiterCarts } from '../core/waiterCarts';
import { haveLeft, isOpen } from './tableGuests';

/** The screen reads its table every 20 seconds: what is older than this is from before the phone slept. */
const RECENT_MS = 60_000;

interface Reading {
  table: DiningTableDetail | undefined;
  /** When it was read, by the phone's clock. */
  readAt: number;
  /** The waiter has dishes in hand, in the cart or on the way there. */
  isWriting: boolean;
  /** The table's cart. */
  lines: CartLine[];
}

/**
 * Remembers for whom a waiter writes, and tells when they have left: the till moves guests, or takes their money,
 * without a word to the phones.
 */
export function useTableGuests(code: string, { table, readAt, isWriting, lines }: Reading) {
  const { tenant, branch } = useWaiterPlace();
  const cart = cartKey(tenant, branch, code);
  const { keepFor } = useWaiterCarts.getState();
  const seen = useWaiterCarts(({ guests }) => guests[cart]);
  const [openedAt] = useState(Date.now);
  // On a slow line the next guests' first dishes join a cart that was left behind before its guests are missed.
  const [found, setFound] = useState(lines);
  const isFound = seen !== undefined && seen.at < openedAt;
  const theirs = isFound ? stillIn(lines, found) : lines;
  const guests = isFound && !theirs.length ? undefined : seen;
  const left = guests !== undefined && table !== undefined && haveLeft(guests, { table, at: readAt });

  // What was read on an earlier visit, or before the phone slept, may tell of other guests.
  useEffect(() => {
    const isPresent = !left && readAt >= Math.max(openedAt, Date.now() - RECENT_MS);
    if (!isWriting) keepFor(cart, undefined);
    else if (table && isPresent) keepFor(cart, { table, at: readAt });
  }, [keepFor, cart, isWriting, table, left, readAt, openedAt]);

  const accept = () => {
    // An order that may have arrived is not taken apart.
    setFound(lines);
    if (table && left) keepFor(cart, { table, at: readAt });
  };
  const isFree = table !== undefined && !isOpen(table);
  return {
    haveLeft: left && !(isFree && guests.stays),
    /** What was entered for those who have left. */
    theirs,
    stay: () => (isFree && guests ? keepFor(cart, { ...guests, stays: true }) : accept()),
    /** What is sent is for those who sit there now. */
    accept,
  };
}
