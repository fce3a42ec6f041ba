// Whole ways by finger, where a phone does by itself what a browser does not.
import { demoOf, expect, linkTo, memoryOf, test } from './fixtures.ts';

test('whoever signs in leaves the token in the secure store only', async ({ startPhone, server }) => {
  const state = { server: server.url, demo: false, me: null, tenantOverride: null, tenantCard: null };
  const phone = await startPhone({
    stored: { 'intro.seen.v1': '1', session: JSON.stringify({ state, version: 0 }) },
  });
  await phone.type('ayse@mirelo.test', 'E-posta');
  await phone.type('parola123', 'Şifre');
  await phone.press('Giriş yap');
  await phone.until(', Ayşe');
  const token = phone.secrets.get('mirelo_token');
  expect(token).toBeTruthy();
  expect([...phone.settings.values()].filter((text) => text.includes(token!))).toEqual([]);
});

test('a message is written and answered', async ({ startPhone, server }) => {
  const { ayse, mert } = server.people;
  const team = server.world.conversations.get(server.team)!;
  const phone = await startPhone({ ...memoryOf(server, ayse), link: 'mirelo://mesajlar' });
  await phone.press(/^Moda ekibi/);
  await phone.type('Akşam kaç kişiyiz?', 'Mesaj yaz');
  await phone.press('Gönder');
  await phone.until(() => team.messages.at(-1)?.body === 'Akşam kaç kişiyiz?');
  server.world.addMessage(team, { type: 'text', userId: mert.id, body: 'On iki kişi.' });
  await phone.until('On iki kişi.');
  // The first press closes the keyboard only.
  await phone.back();
  expect(phone.sees('On iki kişi.')).toBe(true);
  await phone.back();
  await phone.until(() => phone.names().includes('Yeni sohbet'));
});

test('texts that waited for the one before them go out when the app is opened again', async ({
  startPhone,
  server,
}) => {
  const words = ['Masa 4 iptal', 'Masa 5 iki kahve'];
  const memory = memoryOf(server, server.people.ayse);
  const { messages } = server.world.conversations.get(server.team)!;
  const restore = server.script({ method: 'POST', path: /\/messages$/, fault: 'stall' });
  const closed = await startPhone({ ...memory, link: `mirelo://sohbet/${server.team}` });
  for (const one of words) {
    await closed.type(one, 'Mesaj yaz');
    await closed.press('Gönder');
  }
  await closed.until(() => messages.at(-1)?.body === words[0]);
  closed.end();
  restore();
  expect(messages.at(-1)?.body).toBe(words[0]);

  const stored = Object.fromEntries(closed.settings);
  const phone = await startPhone({ ...memory, stored, link: 'mirelo://mesajlar' });
  await phone.until(() => messages.at(-1)?.body === words[1]);
  expect(messages.slice(-2).map(({ body }) => body)).toEqual(words);
});

test('a switch whose first request dies on its way is saved without a word', async ({ startPhone, server }) => {
  const { ayse } = server.people;
  const phone = await startPhone({ ...memoryOf(server, ayse), link: 'mirelo://ekran/profil' });
  await phone.until('İşletme adımı göster');
  server.script({ method: 'PATCH', path: '/chat/profile', times: 1, fault: 'refuse' });
  await phone.press(/^İşletme adımı göster/);
  await phone.until(() => ayse.choices.show_business === false);
  expect(phone.sees('Kaydedilemedi')).toBe(false);
});

test('a conversation’s setting is saved although the first request dies on its way', async ({ startPhone, server }) => {
  const team = server.world.conversations.get(server.team)!;
  const link = linkTo(`/sohbet-bilgi/${server.team}`);
  const phone = await startPhone({ ...memoryOf(server, server.people.ayse), link });
  server.script({ method: 'PATCH', path: /\/settings$/, times: 1, fault: 'refuse' });
  await phone.press('Kaybolan mesajlar');
  await phone.press('7 gün');
  await phone.until('Kaybolan mesajlar: 7 gün');
  expect(team.disappearSeconds).toBe(7 * 24 * 3600);
});

test('a guest’s order goes to the kitchen', async ({ startPhone }) => {
  const phone = await startPhone({ stored: demoOf('owner'), link: linkTo('/garson/A1') });
  await phone.press(/^Latte/);
  await phone.press(/^Yulaf sütü/);
  await phone.press('Artır');
  await phone.type('Az sıcak', 'Not');
  await phone.back();
  await phone.press(/^Sepete ekle · 220,00 ₺/);
  await phone.press('Mutfağa gönder');
  await phone.until('Mutfağa gönderildi · 2 ürün');
});

test('a post is written, and nobody types on once it is on its way', async ({ startPhone, server }) => {
  server.openCommunity();
  const { people, community } = server;
  const phone = await startPhone({ ...memoryOf(server, people.deniz), link: linkTo('/topluluk/yeni') });
  await phone.press('Galeri');
  await phone.type('Kedi', 'Fotoğraf 1 için açıklayıcı metin');
  await phone.type('Akşam', 'Açıklama');
  const answer = server.holdBack({ method: 'POST', path: '/community/posts', times: 1 });
  await phone.press('Paylaş');
  await phone.until('Yükleniyor… %0');
  expect(phone.focused).toBeNull();
  answer();
  await phone.until('Paylaşıldı');
  expect(community.posts.find(({ caption }) => caption === 'Akşam')?.media).toMatchObject([{ alt: 'Kedi' }]);
});

test('one tap says how much of a place is told, while the keyboard is open', async ({ startPhone, server }) => {
  server.openCommunity();
  const phone = await startPhone({ ...memoryOf(server, server.people.deniz), link: linkTo('/topluluk/yeni') });
  await phone.press('Konum ekle');
  await phone.type('sahil', 'Konum ara');
  await phone.press(/^Moda Sahili/);
  await phone.until('Ne kadarını paylaşalım?');
  expect(phone.keyboard.height).toBeGreaterThan(0);
  await phone.press(/^Yalnızca semt/);
  await phone.until(() => !phone.sees('Ne kadarını paylaşalım?'));
});

test('a swiped row shows its actions, and a swiped message is answered', async ({ startPhone }) => {
  const phone = await startPhone({ stored: demoOf('owner'), link: 'mirelo://mesajlar' });
  await phone.settled();
  await phone.drag(/^Burak Şener/, -200, 0);
  await phone.press('Arşivle');
  await phone.until('Arşivlendi');
  await phone.open('mirelo://sohbet/3');
  await phone.until('Mesaj yaz');
  await phone.settled();
  await phone.drag(/^Olur, 6/, 90, 0);
  await phone.until('Burak Şener kişisine yanıt');
});

test('two phones call each other', async ({ startPhone, server }) => {
  const { ayse, mert } = server.people;
  const chat = server.world.addConversation('direct', '', ayse.id, [ayse.id, mert.id]);
  const mine = await startPhone({ ...memoryOf(server, ayse), link: linkTo(`/sohbet/${chat.id}`) });
  const theirs = await startPhone({ ...memoryOf(server, mert), link: 'mirelo://mesajlar' });
  await theirs.settled();
  await mine.press('Görüntülü ara');
  await theirs.press('Cevapla');
  for (const phone of [mine, theirs]) await phone.until(() => phone.names().includes('Kendi kameranız'));
  // The call goes on beside the other screens.
  await theirs.back();
  await theirs.press('Aramaya dön');
  await theirs.press('Bitir');
  for (const phone of [mine, theirs]) await phone.until('Arama sona erdi');
});

test('two phones of a group talk', async ({ startPhone, server }) => {
  const [mine, theirs] = await Promise.all(
    [server.people.ayse, server.people.mert].map((person) =>
      startPhone({ ...memoryOf(server, person), link: linkTo(`/sohbet/${server.team}`) }),
    ),
  );
  await mine!.press('Görüntülü grup araması');
  await theirs!.press('Katıl');
  for (const phone of [mine!, theirs!]) await phone.until('2 kişi · 0:0');
  await mine!.press('Ayrıl');
  await theirs!.until('1 kişi · ');
});

test('after ten minutes away the app shows what is now', async ({ startPhone, server }) => {
  const demo = await startPhone({ stored: demoOf('owner'), link: 'mirelo://talepler' });
  await demo.until('25 dk önce');
  await demo.away(10);
  await demo.until('35 dk önce');

  const { ayse, mert } = server.people;
  const team = server.world.conversations.get(server.team)!;
  const phone = await startPhone({ ...memoryOf(server, ayse), link: linkTo(`/sohbet/${server.team}`) });
  await phone.settled();
  await phone.away(10, () => server.world.addMessage(team, { type: 'text', userId: mert.id, body: 'Neredesin?' }));
  await phone.until('Neredesin?');
});

test('a session that ends in a room leaves nothing of it to whoever signs in next', async ({ startPhone, server }) => {
  const { ayse, mert } = server.people;
  const room = server.spaces.roomsOf(server.space).find(({ name }) => name === 'Sohbet')!;
  const phone = await startPhone({ ...memoryOf(server, ayse), link: linkTo(`/alan/${server.space.id}`) });
  await phone.until(server.space.name);
  await phone.open(linkTo(`/alan/oda/${room.id}`));
  await phone.type('Anahtar paspasın altında', 'Mesaj');
  for (const session of server.world.sessions) session.revoked = true;
  await phone.until('Oturumunuz kapatıldı');
  expect(phone.sees('Yazdıkların gönderilmedi')).toBe(false);
  await phone.type(mert.email, 'E-posta');
  await phone.type(mert.password, 'Şifre');
  await phone.press('Giriş yap');
  await phone.until(', Mert');
  // A first press may only close the keyboard.
  await phone.back();
  await phone.back();
  await phone.until('Çıkmak için');
});
