/*
 * Sends documents, photos, texts and voice messages from a team's conversation and checks what
 * reaches the test's server. Each test takes hold of the conversation's `messages` before the
 * phone starts and reads the same array again while it waits. What the app wanted from the phone
 * itself is read from `phone.asked`, where each entry begins with a name. For a broken line,
 * `server.script` refuses requests until the function it returned is called.
 */
import { expect, linkTo, memoryOf, test } from './fixtures.ts';

// The project builds no native module of its own: the phone's common ways have to do.
test('a document is sent, opened and saved', async ({ startPhone, server }) => {
  const { messages } = server.world.conversations.get(server.team)!;
  const phone = await startPhone({ ...memoryOf(server, server.people.ayse), link: linkTo(`/sohbet/${server.team}`) });
  // Filters anew at each call, so it can be used inside `until` to wait for an entry that is still
  // to come.
  const asked = (what: string) => phone.asked.filter(([name]) => name === what);
  await phone.settled();
  await phone.press('Ek ekle');
  await phone.press('Belge');
  await phone.until(() => messages.at(-1)?.file?.name === 'Ağustos raporu.pdf');
  await phone.until('Kaydet');

  await phone.press('Aç');
  await phone.until(() => asked('preview').length > 0);
  const [[, file, how]] = asked('preview') as [[string, string, object]];
  // The path may be percent-encoded, with "ğ" as "%C4%9F", so it is decoded before the name is
  // looked for.
  expect(decodeURIComponent(file)).toContain('Ağustos raporu.pdf');
  expect(how).toEqual({ mimeType: 'application/pdf' });

  await phone.press('Kaydet');
  await phone.until(() => asked('shareFile').length > 0);
  // Saving has to hand over the very file that was opened.
  expect(asked('shareFile')[0]![1]).toBe(file);
});

test('a photo that could not be sent is there again when the app is opened anew, and arrives once', async ({
  startPhone,
  server,
}) => {
  const { messages } = server.world.conversations.get(server.team)!;
  const photos = () => messages.filter(({ type }) => type === 'image').length;
  const memory = memoryOf(server, server.people.ayse);
  const link = linkTo(`/sohbet/${server.team}`);
  // Only the upload of attachments fails; the conversation itself still loads.
  const restore = server.script({ method: 'POST', path: /attachments$/, fault: 'refuse' });
  const closed = await startPhone({ ...memory, link });
  await closed.settled();
  await closed.press('Ek ekle');
  await closed.press('Galeri');
  // Waiting for this text makes sure that the app has noticed the failure before it is closed.
  await closed.until('yeniden denemek için dokunun');
  // The phone ends before the line is restored. The other way round, it could still send the photo
  // itself, and the second start would prove nothing.
  closed.end();
  restore();
  expect(photos()).toBe(0);

  const { settings, storage } = closed;
  // What the first phone kept goes into the second. `stored` replaces the one in `memory`, while
  // the secrets, and with them the sign-in, stay.
  const phone = await startPhone({ ...memory, stored: Object.fromEntries(settings), storage, link });
  await phone.until(() => photos() === 1);
  await phone.settled();
  // The server's count alone would miss a leftover copy on the screen, so the photo has to be
  // there once as well.
  expect(phone.names().filter((name) => name === 'Fotoğraf')).toHaveLength(1);
});

test('a text and a photo wait out a moment without a line', async ({ startPhone, server }) => {
  const { messages } = server.world.conversations.get(server.team)!;
  const phone = await startPhone({ ...memoryOf(server, server.people.ayse), link: linkTo(`/sohbet/${server.team}`) });
  await phone.settled();
  const pressWithoutLine = async (name: string) => {
    // The pattern fits every path, so nothing gets through until `restore`.
    const restore = server.script({ path: /./, fault: 'refuse' });
    await phone.press(name);
    await phone.rest(1500);
    restore();
    // Nothing is awaited after `restore`, so this still judges the screen as it was without a
    // line.
    expect(phone.sees('Gönderilemedi')).toBe(false);
  };
  await phone.type('Evet, dokuzda', 'Mesaj yaz');
  await pressWithoutLine('Gönder');
  await phone.until(() => messages.at(-1)?.body === 'Evet, dokuzda');
  await phone.press('Ek ekle');
  await pressWithoutLine('Galeri');
  await phone.until(() => messages.at(-1)?.type === 'image');
});

test('a photo and a voice message are sent, and the voice is heard', async ({ startPhone, server }) => {
  const { messages } = server.world.conversations.get(server.team)!;
  const phone = await startPhone({ ...memoryOf(server, server.people.ayse), link: linkTo(`/sohbet/${server.team}`) });
  await phone.settled();
  await phone.press('Ek ekle');
  await phone.press('Galeri');
  // The photo has to arrive first, since the checks look at the last message only.
  await phone.until(() => messages.at(-1)?.type === 'image');

  await phone.press('Sesli mesaj kaydet');
  // Shorter ones are taken for a slip of the finger.
  await phone.until('0:02');
  await phone.press('Sesli mesajı gönder');
  await phone.until(() => messages.at(-1)?.type === 'voice');
  await phone.press('Sesli mesajı oynat');
  await phone.until(() => phone.asked.some(([name]) => name === 'ExpoAudio.AudioPlayer.play'));
});
