import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';

// One after another: letting go before the phone has answered would leave the screen lit for good.
let steps: Promise<void> = Promise.resolve();

function then(step: () => Promise<void>): void {
  steps = steps.then(step).catch(() => {
    // The screen going dark during a call is a nuisance, never a reason to end it.
  });
}

export const keepAwake = (tag: string): void => then(() => activateKeepAwakeAsync(tag));

export const letSleep = (tag: string): void => then(() => deactivateKeepAwake(tag));
