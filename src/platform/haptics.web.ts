export type { Impact, Notice } from './haptics';

// Browsers have no haptic feedback.
export function impact(_style: string): void {}
export function selectionTick(): void {}
export function notice(_kind: string): void {}
