import type { Message } from '@/api/records/chatMessages';

/** The newest messages that the chat beside a film shows. */
export const visibleMessages = (messages: readonly Message[], max: number): Message[] =>
  messages.filter(({ removing, type, deleted }) => !removing && !(type === 'system' && deleted)).slice(-max);

/** Stays the same when the server's copy replaces a message. */
export const messageKey = ({ client_id, id }: Message): string => (client_id ? `c-${client_id}` : `m-${id}`);

const CARD_COLORS = ['#7dd3fc', '#f9a8d4', '#fcd34d', '#86efac', '#c4b5fd', '#fca5a5'] as const;
const PANEL_COLORS = [
  ...['#a78bfa', '#f472b6', '#38bdf8', '#34d399', '#fbbf24', '#fb923c', '#f87171', '#c084fc'],
] as const;

const colorOf = (colors: readonly string[], userId: number | null) => colors[Math.abs(userId ?? 0) % colors.length];
export const cardColor = (userId: number | null) => colorOf(CARD_COLORS, userId);
export const panelColor = (userId: number | null) => colorOf(PANEL_COLORS, userId);
