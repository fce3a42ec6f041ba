import { requireOptionalNativeModule } from 'expo';

export type NativeModuleFunctions = Record<string, ((...args: never[]) => unknown) | undefined>;

/** The native module, or null in a build without it. */
export function findNativeModule(name: string): NativeModuleFunctions | null {
  return requireOptionalNativeModule<NativeModuleFunctions>(name);
}
