/*
 * Pins down which messages from the editor's page are understood, and how a photo is packed for
 * it.
 */
import { editorMessage, openMessage } from './editorMessages';

/**
 * What a finished edit is given for sizes and state that the page leaves out.
 */
const done = { type: 'done', width: 0, height: 0, state: null };

// Unknown fields are dropped, a data address loses its prefix, and data that is not text makes the
// message null.
test.each<[unknown, unknown]>([
  [{ type: 'ready', more: 1 }, { type: 'ready' }],
  [{ type: 'cancel' }, { type: 'cancel' }],
  [
    { type: 'done', data: 'data:image/jpeg;base64,QUJD' },
    { ...done, data: 'QUJD' },
  ],
  [
    { type: 'done', data: 'QUJD', width: 4, height: 3, state: [1] },
    { type: 'done', data: 'QUJD', width: 4, height: 3, state: [1] },
  ],
  [{ type: 'done', data: 7 }, null],
  [{ type: 'open' }, null],
  [null, null],
])('%j', (message, understood) => expect(editorMessage(JSON.stringify(message))).toEqual(understood));

// Broken JSON must give null, not throw.
test('what is no message is passed over', () => expect(editorMessage('{type')).toBeNull());

test('a photo of another kind goes out as JPEG', () => {
  expect(JSON.parse(openMessage('QUJD', 'image/png', undefined))).toMatchObject({
    src: 'data:image/png;base64,QUJD',
    state: null,
  });
  expect(JSON.parse(openMessage('QUJD', 'image/tiff', { turns: 1 }))).toMatchObject({
    src: 'data:image/jpeg;base64,QUJD',
    state: { turns: 1 },
  });
});
