import type { BusinessHomeOperations } from '@/api/records/business';
import { tenantPage } from '../accounts/demoTenants';
import { notFound, pause } from '../answering';
import { demoState } from '../demoState';
import type { MockApi } from '../MockApi';
import { DEMO_BRANCHES } from '../personas';
import { summary } from './reports/dashboard';

export const businessHomeOperations = (mock: MockApi): BusinessHomeOperations => {
  const unread = () => mock.s.notifications.filter((notification) => !notification.is_read);
  return {
    branches: () => mock.d({ branches: [...DEMO_BRANCHES], current_branch_id: null, can_switch: true }),
    summary: (branch) =>
      mock.b(() =>
        summary(mock.biz, branch, mock.ctx(), {
          chat: { unread: mock.s.unread(), requests: mock.s.requests.incoming.length },
          notifications: { unread: unread().length },
        }),
      ),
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
