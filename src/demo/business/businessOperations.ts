import type {
  FloorOperations,
  MaterialRequestOperations,
  NotificationSettingsOperations,
  ReportsOperations,
  RestaurantOperations,
  StockOperations,
} from '@/api/records';
import type { MockApi } from '../MockApi';

type BusinessGroup = ReportsOperations &
  StockOperations &
  MaterialRequestOperations &
  FloorOperations &
  NotificationSettingsOperations &
  Pick<RestaurantOperations, 'loyaltyCustomer'>;

/** Hands the day's business to its own back end, together with who asks. */
export const businessOperations = (mock: MockApi): BusinessGroup => {
  const { biz } = mock;
  return {
    reportsToday: (branch) => mock.b(() => biz.reportsToday(branch, mock.ctx()), 350),
    salesReport: (query) => mock.b(() => biz.salesReport(query, mock.ctx()), 380),
    topItems: (query) => mock.b(() => biz.topItems(query, mock.ctx())),
    zReports: (query) => mock.b(() => biz.zReports(query, mock.ctx())),
    zReport: (id) => mock.b(() => biz.zReport(id, mock.ctx())),

    stock: (query) => mock.b(() => biz.stock(query, mock.ctx())),
    stockItem: (id, branch) => mock.b(() => biz.stockItem(id, branch, mock.ctx())),
    stockCount: (id, input) => mock.b(() => biz.stockCount(id, input, mock.ctx()), 450),
    stockMove: (id, input) => mock.b(() => biz.stockMove(id, input, mock.ctx()), 450),
    searchProducts: (q, branch, limit = 20) => mock.b(() => biz.searchProducts(q, branch, limit, mock.ctx()), 180),

    materialRequests: (query) => mock.b(() => biz.materialRequests(query, mock.ctx())),
    materialRequest: (id) => mock.b(() => biz.materialRequest(id, mock.ctx())),
    createMaterialRequest: (input) => mock.b(() => biz.createMaterialRequest(input, mock.ctx()), 600),
    transitionMaterialRequest: (id, input) => mock.b(() => biz.transition(id, input, mock.ctx()), 500),
    commentMaterialRequest: (id, note) => mock.b(() => biz.comment(id, note, mock.ctx()), 300),

    tableCalls: (branch) => mock.b(() => biz.tableCalls(branch, mock.ctx()), 200),
    ackTableCall: (id) => mock.b(() => biz.tableCallAction(id, mock.ctx()), 300),
    closeTableCall: (id) => mock.b(() => biz.tableCallAction(id, mock.ctx()), 300),
    staffToday: (branch) => mock.b(() => biz.staffToday(branch, mock.ctx())),
    inbox: (branch) =>
      mock.b(() => {
        const support = mock.s.convs.find((conversation) => conversation.kind === 'support');
        return biz.inbox(branch, mock.ctx(), support?.unread ?? 0);
      }, 220),
    campaigns: () => mock.b(() => biz.campaigns(mock.ctx())),
    toggleCampaign: (id, active) => mock.b(() => biz.toggleCampaign(id, active, mock.ctx()), 400),
    loyaltyCustomer: (phone) => mock.b(() => biz.loyaltyCustomer(phone, mock.ctx()), 500),

    notificationSettings: () => mock.b(() => biz.notificationSettings(mock.ctx())),
    updateNotificationSettings: (changes) => mock.b(() => biz.updateNotificationSettings(changes, mock.ctx()), 300),
  };
};
