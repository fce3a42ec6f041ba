/*
 * Connects the app's home screen operations to the demo state behind mock. Most answers are built
 * inside mock.b; marking notifications as read changes the stored objects directly. The role and
 * the unread notifications are read anew for each answer, so a change shows up in the next one,
 * including the dashboard's count.
 */
import type { BusinessHomeOperations } from '@/api/records/business';
import { tenantPage } from '../../accounts/demoTenants';
import { notFound } from '../../answering';
import { DEMO_BRANCHES } from '../../personas';
import type { BusinessCaller } from '../businessOperations';
import { isManager } from '../callers';
import { summary } from './dashboard';

export const businessHomeOperations = (mock: BusinessCaller): BusinessHomeOperations => {
  const unread = () => mock.s.notifications.filter((notification) => !notification.is_read);
  return {
    // Whoever is bound to a branch would find every other one closed.
    branches: () =>
      mock.b(() => ({ branches: [...DEMO_BRANCHES], current_branch_id: null, can_switch: isManager(mock.ctx()) })),
    summary: (branch) =>
      mock.b(() =>
        summary(mock.biz, branch, mock.ctx(), {
          chat: { unread: mock.s.unread(), requests: mock.s.requests.incoming.length },
          notifications: { unread: unread().length },
        }),
      ),
    // The count covers all unread notifications whichever list is asked for. The whole list fits
    // one page, so the cursor plays no part.
    notifications: (_cursor, unreadOnly) =>
      mock.b(() => ({
        notifications: unreadOnly ? unread() : mock.s.notifications,
        unread_count: unread().length,
        next_cursor: null,
      })),
    // An unknown id changes nothing and still gets the current unread count.
    readNotification: async (id) => {
      const notification = mock.s.notifications.find((known) => known.id === id);
      if (notification) notification.is_read = true;
      return unread().length;
    },
    readAllNotifications: async () => {
      for (const notification of unread()) notification.is_read = true;
    },
    // Other roles are told that nothing was found, not that they lack the right.
    platformTenants: (q, cursor) =>
      mock.b(
        () => {
          if (mock.ctx().role !== 'super-admin') throw notFound('Bulunamadı.');
          return tenantPage(q, cursor);
        },
        cursor === null ? 250 : 450,
      ),
  };
};
