import { type TurboModule, TurboModuleRegistry } from 'react-native';

interface Networking extends TurboModule {
  clearCookies(done: (hadSome: boolean) => void): void;
}

/** Signs the web view out of every site. The app's own requests need no cookies. */
export function clearPageCookies(): void {
  TurboModuleRegistry.get<Networking>('Networking')?.clearCookies(() => {});
}
