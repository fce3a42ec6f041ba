import type {
  FloorOperations,
  MaterialRequestOperations,
  NotificationSettingsOperations,
  ReportsOperations,
  RestaurantOperations,
  StockOperations,
} from '@/api/records';
import type { BizNotification } from '@/api/records/business';
import type { ConversationSummary } from '@/api/records/conversations';
import type { DemoContext } from '../demoState';
import { campaigns, toggleCampaign } from './customers/campaigns';
import { loyaltyCustomer } from './customers/loyalty';
import { tableCallAction, tableCalls } from './customers/tableCalls';
import { inbox } from './home/inbox';
import { notificationSettings, updateNotificationSettings } from './home/notificationTopics';
import type { MockBiz } from './MockBiz';
import { salesReport, topItems } from './reports/salesReport';
import { reportsToday } from './reports/todayReport';
import { zReport, zReports } from './reports/zReports';
import { comment, createMaterialRequest, materialRequest, materialRequests } from './requests/requestOperations';
import { transition } from './requests/transition';
import { staffToday } from './staff/staffToday';
import { searchProducts, stock, stockCount, stockItem, stockMove } from './stock/stockOperations';

type BusinessGroup = ReportsOperations &
  StockOperations &
  MaterialRequestOperations &
  FloorOperations &
  NotificationSettingsOperations &
  Pick<RestaurantOperations, 'loyaltyCustomer'>;

/** Who asks the business, and how the answer reaches them. */
export interface BusinessCaller {
  readonly biz: MockBiz;
  /** What their messenger holds. */
  readonly s: {
    convs: Pick<ConversationSummary, 'kind' | 'unread'>[];
    requests: { incoming: unknown[] };
    notifications: BizNotification[];
    unread(): number;
  };
  ctx(): DemoContext;
  /** Works after the delay in milliseconds, and answers a copy. */
  b<Answer>(build: () => Answer, delay?: number): Promise<Answer>;
}

/** Hands the day's business to its own back end, together with who asks. */
export const businessOperations = (mock: BusinessCaller): BusinessGroup => {
  /** Who asks is looked up after the wait: another business may have been opened meanwhile. */
  const ask = <Answer>(work: (biz: MockBiz, me: DemoContext) => Answer, delay?: number) =>
    mock.b(() => work(mock.biz, mock.ctx()), delay);
  return {
    reportsToday: (branch) => ask((biz, me) => reportsToday(biz, branch, me), 350),
    salesReport: (query) => ask((biz, me) => salesReport(biz, query, me), 380),
    topItems: (query) => ask((biz, me) => topItems(biz, query, me)),
    zReports: (query) => ask((biz, me) => zReports(biz, query, me)),
    zReport: (id) => ask((biz, me) => zReport(biz, id, me)),

    stock: (query) => ask((biz, me) => stock(biz, query, me)),
    stockItem: (id, branch) => ask((biz, me) => stockItem(biz, id, branch, me)),
    stockCount: (id, input) => ask((biz, me) => stockCount(biz, id, input, me), 450),
    stockMove: (id, input) => ask((biz, me) => stockMove(biz, id, input, me), 450),
    searchProducts: (q, branch, limit = 20) => ask((biz, me) => searchProducts(biz, q, branch, limit, me), 180),

    materialRequests: (query) => ask((biz, me) => materialRequests(biz, query, me)),
    materialRequest: (id) => ask((biz, me) => materialRequest(biz, id, me)),
    createMaterialRequest: (input) => ask((biz, me) => createMaterialRequest(biz, input, me), 600),
    transitionMaterialRequest: (id, input) => ask((biz, me) => transition(biz, id, input, me), 500),
    commentMaterialRequest: (id, note) => ask((biz, me) => comment(biz, id, note, me), 300),

    tableCalls: (branch) => ask((biz, me) => tableCalls(biz, branch, me), 200),
    ackTableCall: (id) => ask((biz, me) => tableCallAction(biz, id, me), 300),
    closeTableCall: (id) => ask((biz, me) => tableCallAction(biz, id, me), 300),
    staffToday: (branch) => ask((biz, me) => staffToday(biz, branch, me)),
    inbox: (branch) =>
      ask((biz, me) => {
        const support = mock.s.convs.find((conversation) => conversation.kind === 'support');
        return inbox(biz, branch, me, support?.unread ?? 0);
      }, 220),
    campaigns: () => ask(campaigns),
    toggleCampaign: (id, active) => ask((biz, me) => toggleCampaign(biz, id, active, me), 400),
    loyaltyCustomer: (phone) => ask((_biz, me) => loyaltyCustomer(phone, me), 500),

    notificationSettings: () => ask(notificationSettings),
    updateNotificationSettings: (changes) => ask((biz, me) => updateNotificationSettings(biz, changes, me), 300),
  };
};
