import { message } from '@test/chatFixtures';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { router } from 'expo-router';
import type { Attachment, ChatPoll, Message } from '@/api/records/chat';
import type { MessageActions, MessageItemProps } from '@/chat/thread/threadTypes';
import { DOUBLE_TAP_MS } from '@/ui/doubleTap';
import { MessageItem } from './MessageItem';

jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));

const actions: jest.Mocked<MessageActions> = {
  onReply: jest.fn(),
  onReact: jest.fn(),
  onRetry: jest.fn(),
  onJumpTo: jest.fn(),
  onOpenProfile: jest.fn(),
  onToggleSelect: jest.fn(),
  onVote: jest.fn(),
  onClosePoll: jest.fn(),
  onShowVoters: jest.fn(),
  onLongPress: jest.fn(),
};

const item = (m: Message, more: Partial<MessageItemProps> = {}) => (
  <MessageItem
    m={m}
    mine={false}
    first={false}
    last={false}
    group={false}
    delivery="read"
    accent="#7c4dff"
    actions={actions}
    {...more}
  />
);

const file = (kind: Attachment['kind']): Attachment => ({
  id: 3,
  kind,
  url: '/api/mobile/v1/dosya',
  thumb: null,
  mime: '',
  size: 2048,
  name: null,
  width: 800,
  height: 600,
  duration_ms: 1000,
});

const poll = (more: Partial<ChatPoll> = {}): ChatPoll => ({
  id: 4,
  question: 'Kim gelir?',
  multiple: false,
  anonymous: false,
  closed: false,
  closed_at: null,
  can_close: true,
  can_vote: true,
  total_voters: 4,
  my_votes: [],
  options: [
    { id: 1, text: 'Ben', votes: 3, me: false, voters: [] },
    { id: 2, text: 'Yokum', votes: 1, me: false, voters: [] },
  ],
  ...more,
});

/** Holds a finger on something for as long as a message's menu takes. */
function longPress(element: Element) {
  jest.useFakeTimers();
  fireEvent.mouseDown(element, { button: 0, buttons: 1 });
  act(() => jest.advanceTimersByTime(350));
  fireEvent.mouseUp(element);
  jest.useRealTimers();
}

afterEach(() => jest.clearAllMocks());

const everything: Partial<Message> = {
  body: 'Metin',
  attachment: file('image'),
  poll: poll(),
  card: { kind: 'stock', ref_id: 1, available: true, title: 'Süt' },
  forwarded: true,
  reply: { id: 1, user_id: 2, user_name: 'Ayşe', body: 'Soru', type: 'text', deleted: false },
};

test.each<[Partial<Message>, shown: string, hidden: string]>([
  [{ ...everything, type: 'image', deleted: true }, 'Bu mesaj silindi', 'İletildi'],
  [
    { ...everything, type: 'image', view_once: { opened: false, can_open: true } },
    'Tek seferlik · bir kez açılır',
    'Metin',
  ],
  [{ ...everything, type: 'poll' }, 'Kim gelir?', 'Metin'],
  [{ ...everything, type: 'card' }, 'Süt', 'Kim gelir?'],
  [{ ...everything, type: 'file', attachment: file('file') }, '2 KB · PDF', 'Süt'],
  [{ type: 'image', body: 'Fotoğrafsız', attachment: null }, 'Fotoğrafsız', 'Süt'],
])('a message shows what it is, and nothing besides: %#', (fields, shown, hidden) => {
  render(item(message(9, fields)));
  expect(screen.getByText(shown)).toBeTruthy();
  expect(screen.queryByText(hidden)).toBeNull();
});

test('a screen reader tells whose message it is, once', () => {
  const group = { group: true, first: true };
  const { rerender, container } = render(item(message(1), { mine: true, ...group }));
  expect(screen.getByLabelText('Sen')).toBeTruthy();
  rerender(item(message(1)));
  expect(screen.getByLabelText('Mert Çağlar')).toBeTruthy();
  rerender(item(message(1), group));
  expect(screen.queryByLabelText('Mert Çağlar')).toBeNull();
  expect(container.textContent).toContain('Mert Çağlar');
});

test('time and ticks stand at the end of a run, and earlier only with news of the message', () => {
  const time = /^\d\d:\d\d$/;
  const { rerender } = render(item(message(1), { mine: true }));
  expect(screen.queryByText(time)).toBeNull();
  rerender(item(message(1, { pinned: true }), { mine: true }));
  expect(screen.getByText(time)).toBeTruthy();
  rerender(item(message(1, { edited_at: '2026-05-01T10:00:00Z' }), { mine: true }));
  expect(screen.getByText('düzenlendi')).toBeTruthy();
  rerender(item(message(1), { mine: true, last: true }));
  expect(screen.getByLabelText('Okundu')).toBeTruthy();
});

test('a tap on a failed message asks to send it again, a long press opens its menu', () => {
  const m = message(-5, { type: 'file', attachment: file('file'), pending: 'failed' });
  render(item(m, { mine: true, delivery: 'failed' }));
  fireEvent.click(screen.getByText('Belge'));
  fireEvent.click(screen.getByText('Gönderilemedi · yeniden denemek için dokunun'));
  expect(actions.onRetry.mock.calls).toEqual([[m], [m]]);
  longPress(screen.getByText('Belge'));
  expect(actions.onLongPress.mock.calls).toEqual([[m]]);
  expect(actions.onRetry).toHaveBeenCalledTimes(2);
});

test('a text that failed shows so and has its menu also while the phone tries again by itself, a photo until it moves', () => {
  const notice = () => screen.queryByText('Gönderilemedi · yeniden denemek için dokunun');
  const fields = { pending: 'sending', failure: 'Bağlantı yok.' } as const;
  const { rerender } = render(item(message(-5, fields), { mine: true }));
  expect(notice()).toBeTruthy();
  longPress(screen.getByText('Mesaj -5'));
  expect(actions.onLongPress).toHaveBeenCalledTimes(1);
  rerender(item(message(-5, { ...fields, progress: 0.1 }), { mine: true }));
  expect(notice()).toBeNull();
  rerender(item(message(-5, { pending: 'sending' }), { mine: true }));
  expect(notice()).toBeNull();
});

test('the menu opens from text, photo and system line', () => {
  const text = message(1);
  const photo = message(2, { type: 'image', attachment: file('image') });
  const system = message(3, { type: 'system', body: 'Katıldı' });
  render([text, photo, system].map((m) => <div key={m.id}>{item(m)}</div>));
  longPress(screen.getByText('Mesaj 1'));
  longPress(screen.getByRole('button', { name: 'Fotoğraf' }));
  longPress(screen.getByText('Katıldı'));
  expect(actions.onLongPress.mock.calls).toEqual([[text], [photo], [system]]);
  expect(router.push).not.toHaveBeenCalled();
});

test('a photo on its way opens in the viewer with everything known of it', () => {
  const m = message(-2, {
    type: 'image',
    attachment: file('image'),
    local_uri: 'file:///p.jpg',
    pending: 'sending',
    progress: 0.42,
  });
  render(item(m, { mine: true }));
  expect(screen.getByText('%42')).toBeTruthy();
  fireEvent.click(screen.getByRole('button', { name: 'Fotoğraf' }));
  expect(jest.mocked(router.push).mock.lastCall).toEqual([
    {
      pathname: '/gorsel',
      params: {
        conv: '5',
        url: '/api/mobile/v1/dosya',
        thumb: '',
        local: 'file:///p.jpg',
        id: '3',
        mime: '',
        w: '800',
        h: '600',
      },
    },
  ]);
});

test('selecting: only what the server has can be ticked', () => {
  const m = message(1);
  render(
    [m, message(-1, { pending: 'sending' })].map((one) => <div key={one.id}>{item(one, { selecting: true })}</div>),
  );
  const boxes = screen.getAllByRole('checkbox');
  expect(boxes.map((box) => box.getAttribute('aria-disabled'))).toEqual([null, 'true']);
  for (const box of boxes) fireEvent.click(box);
  expect(actions.onToggleSelect.mock.calls).toEqual([[m]]);
});

test('a poll takes votes while it is open, and shows results to whom they are due', () => {
  jest.useFakeTimers();
  const open = message(1, { type: 'poll', poll: poll() });
  const { rerender } = render(item(open));
  expect(screen.queryByText('%75')).toBeNull();
  fireEvent.click(screen.getByRole('radio', { name: 'Yokum' }));
  expect(actions.onVote).toHaveBeenCalledWith(open, [2]);

  rerender(item(message(1, { type: 'poll', poll: poll({ my_votes: [2] }) })));
  // The second tap of a double tap would take the vote back.
  fireEvent.click(screen.getByRole('radio', { name: 'Yokum, %25, 1 oy' }));
  expect(actions.onVote).toHaveBeenCalledTimes(1);
  jest.advanceTimersByTime(DOUBLE_TAP_MS);
  fireEvent.click(screen.getByRole('radio', { name: 'Yokum, %25, 1 oy' }));
  fireEvent.click(screen.getByText('Oyu geri al'));
  fireEvent.click(screen.getByText('4 kişi oy verdi · gör'));
  expect(actions.onVote.mock.calls.slice(1).map(([, ids]) => ids)).toEqual([[], []]);
  expect(actions.onShowVoters).toHaveBeenCalledTimes(1);
  jest.useRealTimers();

  jest.clearAllMocks();
  rerender(item(message(1, { type: 'poll', poll: poll({ id: 0, can_vote: false, total_voters: 0 }) })));
  fireEvent.click(screen.getByRole('radio', { name: 'Ben, %75, 3 oy' }));
  fireEvent.click(screen.getByText('Kapat'));
  expect([...actions.onVote.mock.calls, ...actions.onClosePoll.mock.calls]).toEqual([]);
});

test('a row is drawn again for its own changes only', () => {
  const draws = jest.fn();
  // The body is read whenever the message is drawn.
  const watched = Object.defineProperty(message(1), 'body', { get: () => draws() ?? 'Merhaba', enumerable: true });
  const { rerender } = render(item(watched));
  draws.mockClear();
  rerender(item(watched));
  expect(draws).not.toHaveBeenCalled();
  rerender(item(watched, { selecting: true }));
  expect(screen.getByRole('checkbox')).toBeTruthy();
});

test('a row handed on to another message keeps nothing of the first', () => {
  const secret = (id: number, word: string) => message(id, { body: `||${word}||` });
  const { rerender } = render(item(secret(1, 'pasta')));
  fireEvent.click(screen.getByLabelText('Gizli metin, göstermek için dokunun'));
  expect(screen.getByText('pasta')).toBeTruthy();
  rerender(item(secret(2, 'kahve')));
  expect(screen.queryByText('kahve')).toBeNull();
});

test('a message that cannot be drawn leaves the others alone, and is tried again when it changes', () => {
  const silent = jest.spyOn(console, 'error').mockImplementation(() => {});
  const broken = { ...message(2, { type: 'poll', poll: poll() }), poll: { id: 1 } as ChatPoll };
  const rows = (second: Message) => [message(1), second].map((m) => <div key={m.id}>{item(m)}</div>);
  const { rerender } = render(rows(broken));
  expect(screen.getByText('Mesaj 1')).toBeTruthy();
  expect(screen.getByText('Bu mesaj gösterilemiyor.')).toBeTruthy();
  rerender(rows(message(2)));
  expect(screen.getByText('Mesaj 2')).toBeTruthy();
  silent.mockRestore();
});
