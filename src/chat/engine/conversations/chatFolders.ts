import { useQuery } from '@tanstack/react-query';
import { getApi } from '@/api/apiFactory';

export { INCLUDE_OPTIONS } from './folderRules';

const FRESH_MS = 5 * 60_000;

export const FOLDERS_KEY = ['chat-folders'] as const;

export const useFolders = (enabled: boolean) =>
  useQuery({ queryKey: FOLDERS_KEY, queryFn: () => getApi().folders(), staleTime: FRESH_MS, enabled });
