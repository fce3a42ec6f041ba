/*
 * Follows spaces from founding to invitation, then bots and event answers, each as seen by those
 * who may change something and those who may not. Most steps run with a lost or refused answer
 * scripted beforehand, and the page has to end in the state that the server really holds. The
 * server's own objects are used on both sides: the tests read them to count spaces, members and
 * bots, and write to them to place an event or take its last seat.
 */
import { expect, fillSignIn, newPhone, openSignedOut, test } from './fixtures.ts';
import { back, button, heading, text } from './parts.ts';

/**
 * Anchored at both ends, so that it hits the founding request but not longer paths such as those
 * ending in `/join`.
 */
const SPACES = /^\/community\/spaces$/;

test('a space is founded once, though the answer got lost, and its link leads somebody new into it', async ({
  openAs,
  browser,
  server,
}) => {
  const { ayse, mert } = server.people;
  const owner = await openAs(ayse, '/alan/kur');
  await button(owner, /^Mahalle, site/).click();
  // The blanks around the name must be gone by the time it is stored; the search below compares it
  // exactly.
  await owner.getByRole('textbox', { name: 'Topluluğun adı' }).fill(' Yeldeğirmeni ');
  // With no `times`, repeated tries are cut as well, so the page must learn of its space other
  // than from the answer to this request.
  server.script({ method: 'POST', path: SPACES, fault: 'cut' });
  await button(owner, 'Devam').click();
  await expect(text(owner, '5 oda hazır · sen kurucusun')).toBeVisible();
  const founded = [...server.spaces.all.values()].filter(({ name }) => name === 'Yeldeğirmeni');
  expect(founded).toHaveLength(1);

  await button(owner, 'Davet bağlantısını paylaş').click();
  await expect(text(owner, 'Kopyalandı')).toBeVisible();
  const shared = await owner.evaluate(() => navigator.clipboard.readText());
  expect(shared).toMatch(/^Yeldeğirmeni topluluğuna katıl: http/);
  await button(owner, 'Topluluğa git').click();
  await expect(heading(owner, 'Yeldeğirmeni')).toBeVisible();

  // Nobody is signed in where the link is opened.
  const guest = await newPhone(browser);
  await openSignedOut(guest, server);
  // A plain address of the space asks for signing in; only the shared link also carries the
  // invitation.
  await guest.goto(`${server.url}/alan/${founded[0]!.id}`);
  await expect(button(guest, 'Giriş yap')).toBeVisible();
  // Drops the sentence before the address: the text starts with the space's name, and the slice
  // starts at `http`.
  await guest.goto(shared.slice(shared.indexOf('http')));
  await fillSignIn(guest, mert.email, mert.password);
  // The invitation has to outlast signing in.
  await expect(guest.getByText('Ayşe Yıldırım seni bir topluluğa çağırıyor')).toBeVisible();
  server.script({ method: 'POST', path: /\/join$/, times: 1, fault: 'cut' });
  await button(guest, 'Katıl').click();
  await expect(button(guest, 'Topluluğa yaz')).toBeVisible();
  // After joining, going back must not lead to the invitation again.
  await back(guest);
  await expect(guest.getByText('seni bir topluluğa çağırıyor')).toBeHidden();
  await guest.context().close();
  // The founder and Mert; the join whose answer was cut counts once.
  expect(founded[0]!.members.size).toBe(2);
});

test('managers build a bot that answers in the room; nobody else may', { tag: '@lean' }, async ({ openAs, server }) => {
  const { deniz, zeynep } = server.people;
  // `custom` is taken before any bot is built and read after saving, so it has to stay the
  // server's live list.
  const { id, custom } = server.space;
  const page = await openAs(deniz, `/alan/botlar/${id}`);
  // The `$` keeps this fault off `/bots/custom`, which gets its own below.
  server.script({ method: 'POST', path: /\/bots$/, fault: 'cut' });
  await button(page, 'SkorBot ekle').click();
  await expect(text(page, 'SkorBot eklendi')).toBeVisible();
  await button(page, /^Kendi botunu yap/).click();
  await button(page, /^NE ZAMAN/).click();
  // Looked up again at each use, so one constant serves each dialog in turn.
  const panel = page.getByRole('dialog');
  await panel.getByRole('textbox', { name: 'Bot adı' }).fill('Yardımcı');
  await panel.getByRole('radio', { name: 'Bir mesajda kelime geçince' }).click();
  // Saved without the blanks, as the notice with "yardım" in quotes shows.
  await panel.getByRole('textbox', { name: 'Anahtar kelime' }).fill(' yardım ');
  await panel.getByRole('button', { name: 'Tamam' }).click();
  await button(page, '+ Blok ekle').click();
  await button(page, 'Mesaj gönder').click();
  await panel.getByRole('radio', { name: 'Sohbet' }).click();
  // `{isim}` gives way to the name of whoever wrote the keyword: Deniz gets "Geliyorum Deniz!".
  await panel.getByRole('textbox', { name: 'Mesaj metni' }).fill('Geliyorum {isim}!');
  // The button that switches the bot on lies right beneath.
  await panel.getByRole('button', { name: 'Tamam' }).dblclick();
  await expect(button(page, /Mesaj gönder · Sohbet/)).toBeVisible();

  server.script({ method: 'POST', path: /\/bots\/custom$/, fault: 'cut' });
  await button(page, 'Botu çalıştır').click();
  await expect(text(page, '"yardım" geçince çalışacak.')).toBeVisible();
  await expect(button(page, /^Yardımcı Çalışıyor/)).toBeVisible();
  expect(custom.map(({ name }) => name)).toEqual(['Yardımcı']);

  // What was saved is what opens again.
  await button(page, /^Yardımcı Çalışıyor/).click();
  await expect(button(page, /Mesajda “yardım” geçince/)).toBeVisible();

  const room = server.spaces.roomsOf(server.space).find(({ name }) => name === 'Sohbet')!;
  await page.goto(`${server.url}/alan/oda/${room.id}`);
  // The keyword stands in mid-sentence, so matching the whole message would not do.
  await page.getByRole('textbox', { name: 'Mesaj' }).fill('Biri yardım edebilir mi?');
  await button(page, 'Gönder').click();
  await expect(text(page, 'Geliyorum Deniz!')).toBeVisible();

  const member = await openAs(zeynep, `/alan/odalar/${id}`);
  // Shows that the list has loaded; before that the buttons would be hidden from a manager too.
  await expect(button(member, /^Sohbet, /)).toBeVisible();
  await expect(button(member, 'Düzenle')).toBeHidden();
  await expect(button(member, /^Oda oluştur/)).toBeHidden();
  await member.goto(`${server.url}/alan/botlar/${id}`);
  await button(member, 'Müzik Odası ekle').click();
  await expect(text(member, 'Botları topluluğun yöneticileri ekler.')).toBeVisible();
  await button(member, /^Yardımcı/).click();
  await expect(text(member, 'Botları topluluğun yöneticileri kurar.')).toBeVisible();
  // Opened by its address, as the workshop has to refuse members even when no button leads there.
  await member.goto(`${server.url}/alan/bot-atolye/${id}`);
  await expect(text(member, 'Yalnızca yöneticiler')).toBeVisible();
  await expect(button(member, 'Botu çalıştır')).toBeHidden();
});

test('an answer to an event shows on both screens', { tag: '@lean' }, async ({ openAs, server }) => {
  const { deniz, mert } = server.people;
  // Just before midnight, nothing of the day is still to come.
  server.world.skipTo(new Date().setHours(36, 0));
  // Hour 36 of today is noon tomorrow, and the event starts one minute after the server's clock.
  const starts_at = new Date(server.world.tick() + 60_000).toISOString();
  // With a capacity of 1, a single yes fills the event.
  const event = {
    ...{ id: 777, spaceId: server.space.id, hostId: deniz.id, title: 'Çorba gecesi', starts_at, ends_at: null },
    ...{ place_name: null, place_detail: null, note: null, capacity: 1, answers: new Map() },
  };
  server.spaces.events.set(event.id, event);
  const page = await openAs(mert, `/alan/${server.space.id}`);
  // A double tap and a lost answer together must still leave one yes.
  server.script({ path: /\/rsvp$/, fault: 'cut', times: 1 });
  await button(page, 'Geliyorum').dblclick();
  await expect(text(page, 'Geliyorsun')).toBeVisible();
  await button(page, /^Çorba gecesi,/).click();
  await expect(page.getByRole('img', { name: '1 / 1 dolu' })).toBeVisible();
  // A refusal with its own words: the page shows them and returns to the answer given before.
  server.script({ path: /\/rsvp$/, times: 1, answer: { status: 409, body: { message: 'Artık değiştirilemez.' } } });
  await button(page, 'Gelemem').click();
  await expect(text(page, 'Artık değiştirilemez.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Geliyorum', pressed: true }).last()).toBeVisible();
  // The script is used up, so this time the change is taken and the place is free again.
  await button(page, 'Gelemem').click();
  await expect(text(page, '0 geliyor · 0 belki')).toBeVisible();
  // Somebody else takes the last place.
  event.answers.set(deniz.id, 'going');
  // The page still shows nobody going, so only the server can tell it that the event is full. The
  // count then has to follow.
  await button(page, 'Geliyorum').last().click();
  await expect(text(page, 'Yer kalmadı.')).toBeVisible();
  await expect(text(page, '1 geliyor · 0 belki')).toBeVisible();
  await back(page);
  await expect(button(page, 'Geliyorum')).toBeVisible();
});
