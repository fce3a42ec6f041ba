import { create } from 'zustand';
import { kv } from '@/api/storage';
import { impact, notice, selectionTick } from '@/platform/haptics';

const FX_KEY = 'fx.enabled.v1';

/** Whether the app's short sounds and effect haptics are on. */
export const useFxSettings = create<{ enabled: boolean }>()(() => ({ enabled: kv.getString(FX_KEY) !== '0' }));

export function fxEnabled(): boolean {
  return useFxSettings.getState().enabled;
}

export function setFxEnabled(enabled: boolean): void {
  kv.set(FX_KEY, enabled ? '1' : '0');
  useFxSettings.setState({ enabled });
}

let rewardSteps: ReturnType<typeof setTimeout>[] = [];

/** Haptics that the user can switch off together with the sounds. */
export const fx = {
  pop() {
    if (fxEnabled()) impact('light');
  },
  select() {
    if (fxEnabled()) selectionTick();
  },
  reward() {
    if (!fxEnabled()) return;
    rewardSteps.forEach(clearTimeout);
    impact('light');
    rewardSteps = [setTimeout(() => impact('light'), 90), setTimeout(() => notice('success'), 210)];
  },
  bump() {
    if (fxEnabled()) notice('error');
  },
};
