import { TurboModuleRegistry } from 'react-native';

/** Whether the installed app can show web pages. It may be older than this code. */
export const webViewAvailable = (): boolean => TurboModuleRegistry.get('RNCWebViewModule') !== null;
