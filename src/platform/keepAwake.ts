import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';

// Requests wait for one another: a release that overtook its request would leave the display on.
let steps: Promise<void> = Promise.resolve();

function then(step: () => Promise<void>): void {
  steps = steps.then(step).catch(() => {
    // The display may turn off; the app works on.
  });
}

const tags = new Set<string>();

/** Whether somebody keeps the display on. */
export const isDisplayWanted = (): boolean => tags.size > 0;

export function keepAwake(tag: string): void {
  tags.add(tag);
  then(() => activateKeepAwakeAsync(tag));
}

export function letSleep(tag: string): void {
  tags.delete(tag);
  then(() => deactivateKeepAwake(tag));
}
