import type { ChatConfig } from '@/api/records/chat';
import { MireloNative } from '@/platform/mireloNative';

/** Whether this phone may show its screen in a call. "update": the installed app is too old for it. */
export function shareSupport(config: ChatConfig | null | undefined): 'off' | 'ok' | 'update' {
  if (config?.calls?.share?.enabled !== true) return 'off';
  return MireloNative.screenShareAvailable ? 'ok' : 'update';
}
