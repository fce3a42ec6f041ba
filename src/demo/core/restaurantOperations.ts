import type { RestaurantOperations } from '@/api/records/restaurant';
import { comingOperations } from './answering';
import type { MockApi } from './MockApi';

export type RestaurantGroup = Omit<RestaurantOperations, 'loyaltyCustomer'>;

export const restaurantOperations = (_mock: MockApi): RestaurantGroup =>
  comingOperations<RestaurantGroup>([
    'menu',
    'setMenuItemActive',
    'waiterTables',
    'waiterTable',
    'waiterCatalog',
    'waiterOrder',
    'waiterServed',
    'waiterVoice',
    'waiterGuest',
    'waiterGuestDetach',
    'waiterGuestNote',
    'waiterShiftNote',
    'shiftNotes',
    'valueReport',
    'menuImportRead',
    'menuImportSave',
    'shiftNoteResolve',
    'menuRunout',
    'menuInsights',
    'kitchenForecast',
    'kitchenTickets',
    'kitchenStatus',
    'setMenuItemPrice',
  ]);
