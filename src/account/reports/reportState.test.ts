import { ApiError } from '@/api/errors';
import type { ReportTarget } from '../core/reportTarget';
import {
  buildCommunityReportInput,
  buildLegacyInput,
  buildReportInput,
  classifySubmitError,
  legacyReason,
} from './reportBodies';
import { type EvidenceImage, limitsFrom, sortCategories } from './reportRules';
import {
  initialReportState,
  type ReportAction,
  type ReportState,
  reportReducer,
  stepError,
  validateDraft,
} from './reportState';

const image = (uri: string, size = 1000): EvidenceImage => ({
  uri,
  size,
  name: `${uri}.jpg`,
  type: 'image/jpeg',
  width: 9,
  height: 9,
});
const run = (from: ReportState, ...actions: ReportAction[]) => actions.reduce(reportReducer, from);
const message: ReportTarget = { type: 'message', userId: 4, conversationId: 6, messageId: 5, name: 'Ada' };
const long = 'Kendini banka çalışanı olarak tanıttı.';

const written = run(
  initialReportState(),
  { type: 'category', category: 'taklit' },
  { type: 'impersonating', value: ' x ' },
  { type: 'next' },
  { type: 'next' },
  { type: 'description', value: long },
  { type: 'next' },
  { type: 'addImages', images: [image('a'), image('a'), image('big', 9e6), image('b')] },
  { type: 'openPicker' },
  { type: 'toggleMessage', id: 7 },
  { type: 'toggleMessage', id: 5 },
  { type: 'next' },
  { type: 'next' },
);

test('a report is written step by step, and no step is left with a fault', () => {
  expect(written).toMatchObject({ step: 'summary', picker: false, messageIds: [7, 5] });
  expect(written.images.map(({ uri }) => uri)).toEqual(['a', 'b']);
  expect(run(initialReportState(), { type: 'next' }).step).toBe('category');
  expect(buildReportInput(written, message)).toEqual({
    target_type: 'message',
    user_id: 4,
    conversation_id: 6,
    message_id: 5,
    category: 'taklit',
    description: long,
    impersonating: 'x',
    message_ids: [7, 5],
    images: [
      { uri: 'a', name: 'a.jpg', type: 'image/jpeg' },
      { uri: 'b', name: 'b.jpg', type: 'image/jpeg' },
    ],
  });
});

test('while it is sent nothing changes but the progress, which never falls', () => {
  const sending = run(written, { type: 'submit' });
  const ignored: ReportAction[] = [
    { type: 'back' },
    { type: 'close' },
    { type: 'goto', step: 'category' },
    { type: 'description', value: '' },
    { type: 'removeImage', uri: 'a' },
    { type: 'submit' },
  ];
  for (const action of ignored) expect(reportReducer(sending, action)).toBe(sending);
  const further = run(sending, { type: 'progress', value: 0.6 }, { type: 'progress', value: 0.2 });
  expect(further.progress).toBe(0.6);
  expect(run(written, { type: 'progress', value: 0.6 })).toBe(written);
});

test('a refusal leads to the first faulty step, with the draft as it was', () => {
  const refusal = new ApiError('Hata', 422, null, { 'images.0': ['Bozuk'], note: ['Kısa'], note2: ['?'] });
  const failed = run(written, { type: 'submit' }, { type: 'failure', error: classifySubmitError(refusal) });
  expect(failed).toMatchObject({
    step: 'description',
    description: long,
    error: { fields: { images: 'Bozuk', description: 'Kısa' } },
  });
  const offline = classifySubmitError(new ApiError('', 0));
  expect(run(written, { type: 'submit' }, { type: 'failure', error: offline }).step).toBe('summary');
});

test('an older server gets a short note, and the reported message once', () => {
  const legacy = run(written, { type: 'limits', limits: limitsFrom(undefined, true) });
  expect(legacy.images).toEqual([]);
  expect(buildLegacyInput(legacy, message)).toEqual({
    user_id: 4,
    conversation_id: 6,
    reason: 'dolandiricilik',
    note: `Taklit edilen: x\n${long}`,
    message_ids: [5, 7],
  });
  expect(buildLegacyInput(legacy, { type: 'group', conversationId: 6, name: 'Grup' })).toBeNull();
  expect(legacyReason('constructor')).toBe('diger');
});

test('the impersonated name takes room from a description in the community, and no emoji is halved', () => {
  const post: ReportTarget = { type: 'post', targetId: 3, userId: 4, name: 'Ada' };
  const full = { ...written, description: 'a'.repeat(1999) };
  const inCommunity = { ...full, limits: limitsFrom(undefined, false, true) };
  const tooLong = 'En fazla 1983 karakter yazabilirsiniz.';
  expect(validateDraft(full, message)).toEqual({});
  expect(validateDraft(inCommunity, post)).toEqual({ description: tooLong });
  // It is told where the text is written, not only at the end.
  expect(stepError({ ...inCommunity, step: 'description' })).toBe(tooLong);
  const emoji = { ...written, description: `${'a'.repeat(1982)}😀` };
  const { description } = buildCommunityReportInput(emoji, post);
  expect(description).toHaveLength(1999);
  expect(description.isWellFormed()).toBe(true);
});

test('only sensible limits are taken from the server, and its new categories come last', () => {
  const odd = { max_images: '5', image_mb: -1, description_min: 0 } as unknown as Parameters<typeof limitsFrom>[0];
  expect(limitsFrom(odd)).toMatchObject({ maxImages: 5, imageMb: 8, descMin: 0 });
  const codes = ['yeni', 'diger', 'taklit'].map((code) => ({ code, label: code, hint: '' }));
  expect(sortCategories(codes).map(({ code }) => code)).toEqual(['taklit', 'diger', 'yeni']);
  expect(sortCategories([])).toHaveLength(9);
});
