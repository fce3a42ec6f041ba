import * as Haptics from 'expo-haptics';

export type Impact = 'light' | 'medium' | 'heavy' | 'rigid' | 'soft';
export type Notice = 'success' | 'warning' | 'error';

// Fails on phones without vibration, which does not matter.
const ignore = () => {};

export function impact(style: Impact): void {
  Haptics.impactAsync(style as Haptics.ImpactFeedbackStyle).catch(ignore);
}

export function selectionTick(): void {
  Haptics.selectionAsync().catch(ignore);
}

export function notice(kind: Notice): void {
  Haptics.notificationAsync(kind as Haptics.NotificationFeedbackType).catch(ignore);
}
