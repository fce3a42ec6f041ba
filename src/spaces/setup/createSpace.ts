import { getApi } from '@/api/apiFactory';
import type { SpaceHome, SpaceList } from '@/api/records/spaces';
import { queryClient } from '@/api/serverCache';
import { sendOnce } from '@/services/sendOnce';
import { SK } from '../core/spaceRules';

const knownSpaces = (): number[] => queryClient.getQueryData<SpaceList>(SK.list)?.spaces.map(({ id }) => id) ?? [];

/** Founds a space, once only: when no answer came, it may be there already. */
export function createSpace(name: string, template: string): Promise<SpaceHome> {
  const { spaces } = getApi();
  return sendOnce({
    key: `space:${template}:${name}`,
    before: knownSpaces,
    send: () => spaces.create(name, template),
    async find(known) {
      const all = (await spaces.list()).spaces;
      const made = all.find((one) => one.name === name && one.role === 'owner' && !known.includes(one.id));
      return made ? spaces.home(made.id) : null;
    },
  });
}
