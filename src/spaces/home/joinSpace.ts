import { getApi } from '@/api/apiFactory';
import type { SpaceHome } from '@/api/records/spaces';
import { sendOnce } from '@/services/sendOnce';

/** Takes an invitation. When no answer arrives, the invitation says whether the user is in. */
export function joinSpace(code: string): Promise<SpaceHome> {
  const { spaces } = getApi();
  return sendOnce({
    key: `join:${code}`,
    send: () => spaces.join(code),
    async find() {
      const { member, space_id } = await spaces.invitePreview(code);
      return member && space_id ? spaces.home(space_id) : null;
    },
  });
}
