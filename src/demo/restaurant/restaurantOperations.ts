import type { RestaurantOperations } from '@/api/records/restaurant';
import { shiftNoteOperations } from '../business/shiftNoteOperations';
import type { MockApi } from '../MockApi';
import { kitchenOperations } from './kitchenOperations';
import { menuOperations } from './menuOperations';
import {
  diningTables,
  FIRST_TICKET_NUMBER,
  GUEST_TABLE,
  kitchenTickets,
  loyaltyGuest,
  menuItems,
} from './restaurantSeeds';
import { waiterOperations } from './waiterOperations';

/** What menu, tables and kitchen share for the run of the app. */
export function openRestaurant() {
  const guest = loyaltyGuest();
  return {
    items: menuItems(),
    tables: diningTables(),
    tickets: kitchenTickets(),
    nextTicket: FIRST_TICKET_NUMBER,
    /** The one loyalty member whom every known phone number finds. */
    guest,
    /** Who sits where, by the table's code. */
    guests: new Map([[GUEST_TABLE, guest]]),
  };
}

export type Restaurant = ReturnType<typeof openRestaurant>;

export const restaurantOperations = (mock: MockApi): Omit<RestaurantOperations, 'loyaltyCustomer'> => {
  const restaurant = openRestaurant();
  return {
    ...menuOperations(mock, restaurant),
    ...waiterOperations(mock, restaurant),
    ...kitchenOperations(mock, restaurant),
    ...shiftNoteOperations(mock),
  };
};
