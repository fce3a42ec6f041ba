/*
 * Tests which actions a message offers, and in which order. Each table row builds a message and a
 * place, runs menuActions and compares the names joined by spaces, so a missing, extra or
 * misplaced action fails alike. The place goes through the real threadFacts, so rights and Kio
 * access are derived as they are for the menu. A last test covers the two checks used for
 * selections.
 */
import { message } from '@test/chatFixtures';
import type { Attachment, ConversationDetail, Message, ProChatConfig } from '@/api/records/chat';
import type { Me } from '@/api/records/session';
import { PRO_DEFAULTS } from '@/chat/engine/config/proDefaults';
import { threadFacts } from '@/chat/thread/threadFacts';
import { canCopyAll, canForward, type MenuPlace, menuActions } from './messageMenuRules';

/**
 * Id of the signed-in user. The fixture's default sender is somebody else, as the report action in
 * the second row shows.
 */
const MINE = 1;
/**
 * The inner spread keeps the other Kio defaults; only availability is switched on.
 */
const pro: ProChatConfig = { ...PRO_DEFAULTS, kio: { ...PRO_DEFAULTS.kio, available: true } };
/**
 * One hour ahead of the test run, so the time for editing is still open. A fixed date would pass
 * some day and the edit action would vanish from the first row.
 */
const later = new Date(Date.now() + 3600_000).toISOString();
/**
 * Also serves the voice message: menuActions looks at the message's type and at whether an
 * attachment exists, not at the attachment's kind.
 */
const photo = { id: 9, kind: 'image', url: '/f/9', mime: 'image/jpeg' } as Attachment;

/**
 * By default a group in which the user may write and use Kio, with pro and without platform
 * ownership. Fields in detail replace these defaults.
 */
function place(detail: Partial<ConversationDetail> = {}, { isPro = true, owner = false } = {}): MenuPlace {
  const me = { user: { id: MINE, platform_owner: owner }, features: {}, permissions: {} } as Me;
  const whole = {
    kind: 'group',
    title: 'Moda',
    can_post: true,
    kio: { allowed: true },
    ...detail,
  } as ConversationDetail;
  const known = {
    id: 5,
    detail: whole,
    row: undefined,
    me,
    config: undefined,
    pro: isPro ? pro : null,
    personal: false,
  };
  // Pins may stay empty, because menuActions does not read them; they only matter for the label of
  // the pin row.
  return { me, pro: known.pro, facts: threadFacts(known), readReceipts: detail.read_receipts !== false, pins: [] };
}

/**
 * The id is 7 unless the row overrides it, as the unsent messages do with -3.
 */
const menu = (m: Partial<Message>, at = place()) => menuActions(message(7, m), at).join(' ');

// The menus are computed while the table is built, before the tests run, so an exception in one of
// them stops the whole file and not just its row.
test.each<[string, string, string]>([
  [
    'an own text',
    menu({ user_id: MINE, editable_until: later, link: { url: 'https://a.b', status: 'ready' } }),
    'reply forward copy edit pin save receipts translate dropLink select delete',
  ],
  ["somebody else's text", menu({}), 'reply forward copy pin save translate select delete report'],
  [
    'a photo',
    menu({ type: 'image', body: null, attachment: photo }),
    'reply forward pin save saveFile shareFile select delete report',
  ],
  [
    'a photo to see once, which nobody may keep',
    menu({ type: 'image', body: null, attachment: photo, view_once: { opened: false, can_open: true } }),
    'reply select delete report',
  ],
  [
    'a voice message',
    menu({ type: 'voice', attachment: photo }),
    'reply forward pin save transcribe saveFile shareFile select delete report',
  ],
  ['a poll', menu({ type: 'poll', body: null }), 'reply pin save select delete report'],
  ['a deleted message', menu({ deleted: true, body: null }), 'select delete report'],
  ['a system line', menu({ type: 'system', user_id: null }), 'reply select delete'],
  ['a message on its way', menu({ id: -3, user_id: MINE, pending: 'sending' }), 'reply copy'],
  ['a message that could not be sent', menu({ id: -3, user_id: MINE, pending: 'failed' }), 'retry copy discard'],
  [
    'one that the phone tries again by itself',
    menu({ id: -3, user_id: MINE, pending: 'sending', failure: 'Bağlantı yok.' }),
    'retry copy discard',
  ],
  ['no pro block', menu({ user_id: MINE }, place({}, { isPro: false })), 'reply copy select delete'],
  [
    'one-to-one, no right to pin or write',
    menu({ user_id: MINE }, place({ kind: 'direct', can_pin: false, can_post: false })),
    'forward copy save translate select delete',
  ],
  [
    'receipts off',
    menu({ user_id: MINE }, place({ read_receipts: false, kio: null })),
    'reply forward copy pin save select delete',
  ],
  ['support', menu({}, place({ kind: 'support', kio: null })), 'reply forward copy pin save select delete'],
  [
    'the product’s staff',
    menu({ user_mirelo: true }, place({ kio: null })),
    'reply forward copy pin save select delete',
  ],
  ['a platform owner', menu({}, place({ kio: null }, { owner: true })), 'reply forward copy pin save select delete'],
])('the menu of %s', (_, actions, expected) => expect(actions).toBe(expected));

// A card shows the difference between menu and selection: its own menu can copy it, but a
// selection that contains it cannot be copied. An empty selection cannot be copied either. The id
// -4 stands for a message the server has not stored, which rules out forwarding.
test('a selection is copied when all of it is text, and forwarded as far as it can be', () => {
  const [text, card, poll, temporary] = [
    message(1),
    message(2, { type: 'card' }),
    message(3, { type: 'poll' }),
    message(-4),
  ];
  expect([[text], [text, card], []].map(canCopyAll)).toEqual([true, false, false]);
  expect([text, card, poll, temporary].map(canForward)).toEqual([true, true, false, false]);
});
