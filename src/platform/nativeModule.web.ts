/*
 * Finds no module under any name, so callers use their fallbacks.
 */
import type { NativeModuleFunctions } from './nativeModule';

export type { NativeModuleFunctions } from './nativeModule';

export function findNativeModule(_name: string): NativeModuleFunctions | null {
  return null;
}
