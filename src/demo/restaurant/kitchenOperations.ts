import type { KitchenForecast, KitchenTicket, RestaurantOperations, TicketStep } from '@/api/records/restaurant';
import { isoTime, notFound } from '../answering';
import type { Restaurant, RestaurantCaller } from './restaurantOperations';

type KitchenGroup = Pick<RestaurantOperations, 'kitchenTickets' | 'kitchenStatus' | 'kitchenForecast'>;

function moveOn(ticket: KitchenTicket, step: TicketStep | 'preparing'): void {
  const now = isoTime();
  if (step === 'started') {
    if (ticket.status === 'preparing') ticket.started_at ??= now;
    return;
  }
  ticket.started_at ??= ticket.created_at;
  ticket.status = step;
  if (step === 'ready') Object.assign(ticket, { ready_at: now, served_at: null });
  else if (step === 'served') Object.assign(ticket, { ready_at: ticket.ready_at ?? now, served_at: now });
  else Object.assign(ticket, { ready_at: null, served_at: null });
}

const forecast = (open: number): KitchenForecast => ({
  ready: true,
  expected: 9,
  level: 'rush',
  open,
  weeks: 4,
  normal: 5.5,
  prep: [
    { name: 'Latte', qty: 7 },
    { name: 'Menemen', qty: 4 },
    { name: 'Serpme kahvaltı', qty: 3 },
    { name: 'San Sebastian', qty: 2 },
  ],
});

export const kitchenOperations = (mock: RestaurantCaller, { tickets }: Restaurant): KitchenGroup => ({
  kitchenTickets: () =>
    mock.b(() => ({
      multi_branch: false,
      server_time: isoTime(),
      tickets,
      today: { done: 41, avg_prep_min: 7.4, on_time_pct: 86 },
    })),
  kitchenStatus: (ticketId, step: TicketStep | 'preparing') =>
    mock.b(() => {
      const ticket = tickets.find((known) => known.id === ticketId);
      if (!ticket) throw notFound('Sipariş bulunamadı.');
      moveOn(ticket, step);
      return { ticket };
    }, 300),
  kitchenForecast: () => mock.b(() => forecast(tickets.filter((ticket) => ticket.status === 'preparing').length)),
});
