import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';

// The screen going dark during a call is a nuisance, never a reason to end it.
const ignore = () => {};

export function keepAwake(tag: string): void {
  activateKeepAwakeAsync(tag).catch(ignore);
}

export function letSleep(tag: string): void {
  Promise.resolve(deactivateKeepAwake(tag)).catch(ignore);
}
