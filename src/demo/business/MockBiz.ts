import type {
  CampaignAnswer,
  CampaignList,
  Inbox,
  LoyaltyAnswer,
  MaterialRequest,
  MaterialRequestEvent,
  MaterialRequestInput,
  MaterialRequestPage,
  MaterialRequestQuery,
  NotificationSettings,
  NotificationSettingsChanges,
  ProductHit,
  SalesReport,
  SalesReportQuery,
  StaffDay,
  StockCountAnswer,
  StockCountInput,
  StockItemDetail,
  StockMoveAnswer,
  StockMoveInput,
  StockPage,
  StockQuery,
  TableCallAnswer,
  TableCallList,
  TodayReport,
  TopItemsQuery,
  TopItemsReport,
  TransitionAnswer,
  TransitionInput,
  ZReport,
  ZReportPage,
  ZReportsQuery,
} from '@/api/records';
import { comingLater, isoTime, notFound } from '../answering';
import type { DemoContext } from '../demoState';

/**
 * The demo's business, on a day on which nothing has happened yet: lists are empty, and what cannot honestly be
 * empty is refused.
 */
export class MockBiz {
  reportsToday(_branch: number | null, _context: DemoContext): TodayReport {
    throw comingLater();
  }

  salesReport(_query: SalesReportQuery, _context: DemoContext): SalesReport {
    throw comingLater();
  }

  topItems(_query: TopItemsQuery, _context: DemoContext): TopItemsReport {
    throw comingLater();
  }

  zReports(_query: ZReportsQuery, _context: DemoContext): ZReportPage {
    return { z_reports: [], next_cursor: null };
  }

  zReport(_id: number, _context: DemoContext): ZReport {
    throw notFound('Z raporu bulunamadı.');
  }

  stock(_query: StockQuery, _context: DemoContext): StockPage {
    return { branch: null, counts: { all: 0, low: 0, out: 0, alert: 0 }, items: [], next_cursor: null };
  }

  stockItem(_id: number, _branch: number | null, _context: DemoContext): StockItemDetail {
    throw notFound('Ürün bulunamadı.');
  }

  stockCount(_id: number, _input: StockCountInput, _context: DemoContext): StockCountAnswer {
    throw notFound('Ürün bulunamadı.');
  }

  stockMove(_id: number, _input: StockMoveInput, _context: DemoContext): StockMoveAnswer {
    throw notFound('Ürün bulunamadı.');
  }

  searchProducts(
    _q: string,
    _branch: number | null,
    _limit: number,
    _context: DemoContext,
  ): { products: ProductHit[] } {
    return { products: [] };
  }

  materialRequests(_query: MaterialRequestQuery, _context: DemoContext): MaterialRequestPage {
    return { requests: [], counts: {}, next_cursor: null };
  }

  materialRequest(_id: number, _context: DemoContext): MaterialRequest {
    throw notFound('Talep bulunamadı.');
  }

  createMaterialRequest(_input: MaterialRequestInput, _context: DemoContext): MaterialRequest {
    throw comingLater();
  }

  transition(_id: number, _input: TransitionInput, _context: DemoContext): TransitionAnswer {
    throw notFound('Talep bulunamadı.');
  }

  comment(_id: number, _note: string, _context: DemoContext): MaterialRequestEvent {
    throw notFound('Talep bulunamadı.');
  }

  tableCalls(_branch: number | null, _context: DemoContext): TableCallList {
    return { enabled: true, calls: [], now: isoTime() };
  }

  tableCallAction(_id: number, _context: DemoContext): TableCallAnswer {
    throw comingLater();
  }

  staffToday(_branch: number | null, _context: DemoContext): StaffDay {
    throw comingLater();
  }

  inbox(_branch: number | null, _context: DemoContext, _unreadSupport: number): Inbox {
    return { generated_at: isoTime(), total: 0, items: [] };
  }

  campaigns(_context: DemoContext): CampaignList {
    return { program: { enabled: false }, campaigns: [] };
  }

  toggleCampaign(_id: number, _active: boolean | undefined, _context: DemoContext): CampaignAnswer {
    throw notFound('Kampanya bulunamadı.');
  }

  loyaltyCustomer(_phone: string, _context: DemoContext): LoyaltyAnswer {
    throw comingLater();
  }

  notificationSettings(_context: DemoContext): NotificationSettings {
    return { categories: [], updated_at: null };
  }

  updateNotificationSettings(_changes: NotificationSettingsChanges, _context: DemoContext): NotificationSettings {
    throw comingLater();
  }
}
