import { useEffect, useState } from 'react';
import type { DiningTableDetail } from '@/api/records/restaurant';
import { isBusy } from '../core/tableStatus';
import { useWaiterPlace } from '../core/useWaiterPlace';
import { cartKey, useWaiterCarts } from '../core/waiterCarts';
import { haveLeft } from './tableGuests';

interface Reading {
  table: DiningTableDetail | undefined;
  /** When it was read, by the phone's clock. */
  readAt: number;
  /** The waiter has dishes in hand, in the cart or on the way there. */
  isWriting: boolean;
}

/**
 * Remembers for whom a waiter writes, and tells when they have left: the till moves guests, or takes their money,
 * without a word to the phones.
 */
export function useTableGuests(code: string, { table, readAt, isWriting }: Reading) {
  const { tenant, branch } = useWaiterPlace();
  const cart = cartKey(tenant, branch, code);
  const { keepFor } = useWaiterCarts.getState();
  const known = useWaiterCarts(({ guests }) => guests[cart]);
  const guests = isWriting ? known : undefined;
  const left = guests !== undefined && table !== undefined && haveLeft(guests, table);
  // What an earlier visit has left in the cache may tell of other guests.
  const [openedAt] = useState(Date.now);
  const present = readAt >= openedAt && !left ? table : guests?.table;
  useEffect(() => keepFor(cart, present), [keepFor, cart, present]);

  // The answer "it stays here" holds until somebody else sits down, or leaves.
  const busy = table !== undefined && isBusy(table.status);
  const [stays, setStays] = useState<boolean | null>(null);
  if (stays !== null && !left) setStays(null);

  return {
    haveLeft: left && stays !== busy,
    stay: () => setStays(busy),
    /** What is sent is for those who sit there now. */
    accept: () => left && keepFor(cart, table),
  };
}
