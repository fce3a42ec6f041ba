import { create } from 'zustand';

export type ToastKind = 'info' | 'success' | 'error' | 'message';

export interface Toast {
  id: number;
  kind: ToastKind;
  title: string;
  body?: string;
  /** Milliseconds on screen; `toastDuration` has the defaults. */
  duration?: number;
  avatar?: {
    uri: string | null;
    name: string;
    kind: 'person' | 'group' | 'branch' | 'announce' | 'support';
    /** Gives the person the colour that they have elsewhere. */
    seed?: number;
  };
  /** The conversation that it tells of. Whoever is there needs it no more. */
  conversationId?: number;
  onPress?: () => void;
  action?: { label: string; onPress: () => void };
}

export type ToastSpec = Omit<Toast, 'id'>;

const STAY_MS = 2800;
const MESSAGE_STAY_MS = 4000;
const ERROR_STAY_MS = 4500;

interface ToastSlot {
  current: Toast | null;
  show(spec: ToastSpec): void;
  /** With an id, hides only that toast and not its successor. */
  hide(id?: number): void;
}

let lastId = 0;

export const useToast = create<ToastSlot>()((set) => ({
  current: null,
  show: (spec) => set({ current: { ...spec, id: ++lastId } }),
  hide: (id) => set((slot) => (id === undefined || slot.current?.id === id ? { current: null } : slot)),
}));

export const toastDuration = ({ kind, duration }: Pick<Toast, 'kind' | 'duration'>): number =>
  duration ?? (kind === 'message' ? MESSAGE_STAY_MS : STAY_MS);

const show = (spec: ToastSpec) => useToast.getState().show(spec);

/** The toast on screen. A new one replaces it. */
export const toast = {
  info: (title: string, body?: string) => show({ kind: 'info', title, body }),
  success: (title: string, body?: string) => show({ kind: 'success', title, body }),
  error: (title: string, body?: string) => show({ kind: 'error', title, body, duration: ERROR_STAY_MS }),
  show,
  /** Takes away what tells of a conversation, and would cover its header. */
  hideFor(conversationId: number) {
    const { current, hide } = useToast.getState();
    if (current?.conversationId === conversationId) hide(current.id);
  },
};
