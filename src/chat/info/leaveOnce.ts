import { getApi } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import { sendOnce } from '@/services/sendOnce';

/** Leaves a group. When no answer arrives, the user is out if the server no longer shows it to them. */
export const leaveOnce = (conversationId: number): Promise<'left'> =>
  sendOnce({
    key: `leave ${conversationId}`,
    async send() {
      await getApi().leave(conversationId);
      return 'left' as const;
    },
    async find() {
      try {
        await getApi().conversation(conversationId);
        return null;
      } catch (error) {
        if (error instanceof ApiError && [403, 404].includes(error.status)) return 'left' as const;
        throw error;
      }
    },
  });
