export type { Impact, Notice } from './haptics';

// A browser on a desk has nothing to shake.
export function impact(_style: string): void {}
export function selectionTick(): void {}
export function notice(_kind: string): void {}
