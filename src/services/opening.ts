import { create } from 'zustand';

/** Whether the opening animation still covers the screens. */
export const useOpening = create(() => ({ running: true }));

export const endOpening = (): void => useOpening.setState({ running: false });
