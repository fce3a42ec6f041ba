import type { RestaurantOperations, TableAnswer } from '@/api/records/restaurant';
import type { BusinessCaller } from '../business/businessOperations';
import { shiftNoteOperations } from '../business/staff/shiftNoteOperations';
import { kitchenOperations } from './kitchenOperations';
import { menuOperations } from './menuOperations';
import {
  diningTables,
  FIRST_TICKET_NUMBER,
  GUEST_TABLE,
  kitchenTickets,
  loyaltyGuest,
  menuCategories,
  menuItems,
  shiftNotes,
} from './restaurantSeeds';
import { waiterOperations } from './waiterOperations';

/** What menu, tables and kitchen share for the run of the app. */
export function openRestaurant() {
  const guest = loyaltyGuest();
  return {
    categories: menuCategories(),
    items: menuItems(),
    tables: diningTables(),
    tickets: kitchenTickets(),
    nextTicket: FIRST_TICKET_NUMBER,
    /** Newest first. */
    notes: shiftNotes(),
    /** What was answered to an order, by the order's key: who asks again hears the same, and nothing is cooked twice. */
    orders: new Map<string, TableAnswer>(),
    /** The one loyalty member whom every known phone number finds. */
    guest,
    /** Who sits where, by the table's code. */
    guests: new Map([[GUEST_TABLE, guest]]),
  };
}

export type Restaurant = ReturnType<typeof openRestaurant>;

/** Who asks the restaurant, and how the answer reaches them. */
export type RestaurantCaller = Pick<BusinessCaller, 'b' | 'ctx'>;

export const restaurantOperations = (
  mock: RestaurantCaller,
  restaurant = openRestaurant(),
): Omit<RestaurantOperations, 'loyaltyCustomer'> => ({
  ...menuOperations(mock, restaurant),
  ...waiterOperations(mock, restaurant),
  ...kitchenOperations(mock, restaurant),
  ...shiftNoteOperations(mock, restaurant),
});
