import { useQuery } from '@tanstack/react-query';
import { useEffect, useRef } from 'react';
import { getApi } from '@/api/apiFactory';
import { errorMessage } from '@/api/errors';
import type { KitchenBoard, KitchenTicket, TicketStep } from '@/api/records/restaurant';
import { putAnswer, queryClient } from '@/api/serverCache';
import { whenSignedOut } from '@/api/sessionStore';
import { toast } from '@/services/toastStore';
import { useSoleChange } from '@/services/useChange';
import { haptic } from '@/ui/uiKit';
import { useWaiterPlace } from '../core/useWaiterPlace';
import { arrivalText, kitchenKey } from './ticketRules';

const TICKETS_EVERY_MS = 8000;
const FORECAST_EVERY_MS = 300_000;
const FORECAST_STALE_MS = 240_000;

/** Tickets as a cook has just moved them, until the server has answered. */
const moving = new Map<number, KitchenTicket>();
whenSignedOut(() => moving.clear());

async function readBoard(branch: number | null): Promise<KitchenBoard> {
  const board = await getApi().kitchenTickets(branch);
  return { ...board, tickets: board.tickets.map((ticket) => moving.get(ticket.id) ?? ticket) };
}

const useKitchenKey = () => {
  const { tenant, branch } = useWaiterPlace();
  return kitchenKey(tenant, branch);
};

export function useTickets() {
  const { branch } = useWaiterPlace();
  return useQuery({
    queryKey: useKitchenKey(),
    queryFn: () => readBoard(branch),
    refetchInterval: TICKETS_EVERY_MS,
    refetchOnWindowFocus: 'always',
  });
}

export function useForecast() {
  const { branch } = useWaiterPlace();
  return useQuery({
    queryKey: [...useKitchenKey(), 'forecast'],
    queryFn: () => getApi().kitchenForecast(branch),
    refetchInterval: FORECAST_EVERY_MS,
    staleTime: FORECAST_STALE_MS,
    retry: false,
  });
}

/** Tells of tickets that have come since the last answer. The first one of each branch is no news. */
export function useArrivals(board: KitchenBoard | undefined): void {
  const place = useKitchenKey().join();
  const known = useRef<{ place: string; ids: ReadonlySet<number> } | null>(null);
  useEffect(() => {
    if (!board) return;
    const before = known.current;
    known.current = { place, ids: new Set(board.tickets.map(({ id }) => id)) };
    if (before?.place !== place) return;
    const arrived = board.tickets.filter(({ id, status }) => status === 'preparing' && !before.ids.has(id));
    if (!arrived.length) return;
    haptic.success();
    toast.info(arrivalText(arrived));
  }, [board, place]);
}

/** The ticket as it will be, so that nobody waits for the server. */
function afterStep(ticket: KitchenTicket, step: TicketStep, now = new Date().toISOString()): KitchenTicket {
  return step === 'started'
    ? { ...ticket, started_at: now }
    : { ...ticket, status: step, ready_at: ticket.ready_at ?? now };
}

const hasTaken = ({ status, started_at }: KitchenTicket, step: TicketStep): boolean =>
  step === 'served' ? status === 'served' : status !== 'preparing' || (step === 'started' && Boolean(started_at));

/** The ticket when the step has been taken. */
async function findTaken(ticket: KitchenTicket, step: TicketStep, branch: number | null) {
  const { tickets } = await getApi().kitchenTickets(branch);
  const now = tickets.find(({ id }) => id === ticket.id) ?? afterStep(ticket, 'served');
  return hasTaken(now, step) ? { ticket: now } : null;
}

/** Moves one ticket on. It changes at once, and goes back when the server refuses. */
export function useTicketStep(ticket: KitchenTicket) {
  const { branch } = useWaiterPlace();
  const queryKey = useKitchenKey();

  const show = (changed: KitchenTicket) =>
    putAnswer<KitchenBoard>(
      queryKey,
      (board) => board && { ...board, tickets: board.tickets.map((one) => (one.id === changed.id ? changed : one)) },
    );

  return useSoleChange(`kitchen ticket ${ticket.id}`, {
    send(step: TicketStep) {
      // Sent again, it is no second touch.
      if (!moving.has(ticket.id)) haptic.medium();
      const moved = afterStep(ticket, step);
      moving.set(ticket.id, moved);
      show(moved);
      return getApi().kitchenStatus(ticket.id, step);
    },
    find: (step) => findTaken(ticket, step, branch),
    done(answer) {
      moving.delete(ticket.id);
      show(answer.ticket);
    },
    failed(error) {
      moving.delete(ticket.id);
      haptic.error();
      toast.error(errorMessage(error));
      show(ticket);
      void queryClient.invalidateQueries({ queryKey, exact: true });
      return false;
    },
  });
}
