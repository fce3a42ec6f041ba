import type { BusinessHomeOperations, DashboardSummary } from '@/api/records/business';
import { tenantPage } from '../accounts/demoTenants';
import { invalid, isoTime, minutesAgo, notFound, pause } from '../answering';
import { demoState } from '../demoState';
import type { MockApi } from '../MockApi';
import { CASHIER, DEMO_BRANCHES, FIRST_BRANCH, SECOND_BRANCH } from '../personas';

/** How much of the business's turnover a branch makes. */
const BRANCH_SHARE: Record<number, number> = { [FIRST_BRANCH.id]: 0.4, [SECOND_BRANCH.id]: 0.6 };

function dashboard({ s }: MockApi, branch: number | null): DashboardSummary {
  const share = (branch !== null && BRANCH_SHARE[branch]) || 1;
  const sold = (total: number, count: number) => ({
    total: Math.round(total * share * 100) / 100,
    count: Math.round(count * share),
  });
  return {
    business_day: isoTime().slice(0, 10),
    timezone: 'Europe/Istanbul',
    generated_at: isoTime(),
    branch:
      branch === null
        ? null
        : { id: branch, name: branch === FIRST_BRANCH.id ? FIRST_BRANCH.name : SECOND_BRANCH.name },
    sales: {
      today: sold(12345.5, 87),
      yesterday: sold(11020, 80),
      yesterday_same_time: sold(9050, 66),
      change_pct: 36.4,
      currency: 'TRY',
    },
    shift: {
      open: true,
      open_count: 1,
      opened_at: minutesAgo(300),
      opened_by: CASHIER.name,
      opening_cash: 500,
      receipts: Math.round(87 * share),
    },
    top_items: [
      { name: 'Somon Nigiri', qty: 24, total: 2400 },
      { name: 'Latte', qty: 41, total: 3485 },
      { name: 'Cheesecake', qty: 12, total: 1800 },
    ],
    stock: { low: 4, out: 1 },
    material_requests: { pending: 3, open: 3 },
    waiter_calls: { open: 2 },
    loyalty: { enabled: true, members: 120, new_today: 3, points_today: 450 },
    chat: {
      unread: s.unread(),
      requests: s.requests.incoming.length,
    },
    notifications: { unread: s.notifications.filter((notification) => !notification.is_read).length },
  };
}

export const businessHomeOperations = (mock: MockApi): BusinessHomeOperations => {
  const unread = () => mock.s.notifications.filter((notification) => !notification.is_read);
  return {
    branches: () => mock.d({ branches: [...DEMO_BRANCHES], current_branch_id: null, can_switch: true }),
    summary: (branch) =>
      mock.b(() => {
        if (mock.ctx().tenantMissing) throw invalid('Önce bir işletme seçin.', undefined, 'tenant_required');
        return dashboard(mock, branch);
      }),
    notifications: (_cursor, unreadOnly) =>
      mock.d({
        notifications: unreadOnly ? unread() : mock.s.notifications,
        unread_count: unread().length,
        next_cursor: null,
      }),
    readNotification: async (id) => {
      const notification = mock.s.notifications.find((known) => known.id === id);
      if (notification) notification.is_read = true;
      return unread().length;
    },
    readAllNotifications: async () => {
      for (const notification of unread()) notification.is_read = true;
    },
    platformTenants: async (q, cursor) => {
      if (!demoState.platform) {
        await pause(250);
        throw notFound('Bulunamadı.');
      }
      return mock.d(tenantPage(q, cursor), cursor === null ? 250 : 450);
    },
  };
};
