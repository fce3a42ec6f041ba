import { useEffect, useState } from 'react';
import type { DiningTableDetail } from '@/api/records/restaurant';
import { useWaiterPlace } from '../core/useWaiterPlace';
import { cartKey, type SeenTable, useWaiterCarts } from '../core/waiterCarts';
import { haveLeft, isOpen } from './tableGuests';

/** The screen reads its table every 20 seconds: what is older than this is from before the phone slept. */
const RECENT_MS = 60_000;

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
  const guests = useWaiterCarts(({ guests }) => guests[cart]);
  const left = guests !== undefined && table !== undefined && haveLeft(guests, { table, at: readAt });

  // What was read on an earlier visit, or before the phone slept, may tell of other guests.
  const [openedAt] = useState(Date.now);
  useEffect(() => {
    const isPresent = !left && readAt >= Math.max(openedAt, Date.now() - RECENT_MS);
    if (!isWriting) keepFor(cart, undefined);
    else if (table && isPresent) keepFor(cart, { table, at: readAt });
  }, [keepFor, cart, isWriting, table, left, readAt, openedAt]);

  const accept = () => table && left && keepFor(cart, { table, at: readAt });
  // At a free table the answer "it stays here" holds until somebody sits down.
  const [missed, setMissed] = useState<SeenTable>();
  const isFree = table !== undefined && !isOpen(table);
  return {
    haveLeft: left && !(isFree && missed === guests),
    stay: () => (isFree ? setMissed(guests) : accept()),
    /** What is sent is for those who sit there now. */
    accept,
  };
}
