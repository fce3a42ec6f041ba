import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';

// In order: a release before the phone's answer would leave the display on.
let steps: Promise<void> = Promise.resolve();

function then(step: () => Promise<void>): void {
  steps = steps.then(step).catch(() => {
    // The display may turn off; the app works on.
  });
}

export const keepAwake = (tag: string): void => then(() => activateKeepAwakeAsync(tag));

export const letSleep = (tag: string): void => then(() => deactivateKeepAwake(tag));
