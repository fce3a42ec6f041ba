/*
 * Plays chat features through browser pages and checks both ends: what a page shows and what the
 * test server's own records hold. The tests write straight into those records to set a scene, such
 * as a folder entry or a scheduled message, and read the same objects back later. Scripted delays
 * and faults make the page cope with a poor line. The last test opens the demo instead and looks
 * at the page alone.
 */
import { expect, test } from './fixtures.ts';
import { back, button, HOLD, heading, text } from './parts.ts';

test('a sent message tells who has got and who has read it, and nothing of those who hide it', async ({
  server,
  openAs,
}) => {
  const { ayse, mert, zeynep } = server.people;
  const conversation = server.world.conversations.get(server.team)!;
  const here = await openAs(ayse, `/sohbet/${server.team}`);
  // While the page is still busy, a long press may count as a tap.
  await expect(async () => {
    await text(here, /^Günaydın!/).click(HOLD);
    await expect(button(here, 'Görenler')).toBeVisible({ timeout: 1000 });
  }).toPass();
  // Timed refreshes come without the wait for them.
  await here.clock.install();
  await button(here, 'Görenler').click();
  await expect(heading(here, 'BEKLİYOR · 2')).toBeVisible();
  await expect(text(here, 'Henüz okuyan yok')).toBeVisible();

  const there = await openAs(mert, '/mesajlar');
  await expect(text(there, 'Moda ekibi')).toBeVisible();
  // The server must hold Mert's mark before the clock jumps, or the refresh set off by the jump
  // would still bring the old state. He has opened only the list of chats, so the message counts
  // as delivered and not as read.
  await expect.poll(() => conversation.members.get(mert.id)?.deliveredUpto).toBeGreaterThan(0);
  await here.clock.fastForward(15_000);
  await expect(heading(here, 'İLETİLDİ · 1')).toBeVisible();
  await expect(heading(here, 'OKUDU · 0')).toBeVisible();

  await text(there, 'Moda ekibi').click();
  await expect.poll(() => conversation.members.get(mert.id)?.readUpto).toBeGreaterThan(0);
  zeynep.readReceipts = false;
  // Zeynep gets Mert's marks in place, so on the server both have read the message. With her
  // receipts off she may count only as delivered, which gives 1 read and 1 delivered instead of 2
  // read.
  Object.assign(conversation.members.get(zeynep.id)!, conversation.members.get(mert.id));
  await here.clock.fastForward(15_000);
  await expect(heading(here, 'OKUDU · 1')).toBeVisible();
  await expect(heading(here, 'İLETİLDİ · 1')).toBeVisible();
  await expect(text(here, 'Herkese ulaştı')).toBeVisible();
  await expect(here.getByText('1 kişi okundu bilgisini kapattı; en fazla “İletildi”de görünür.')).toBeVisible();
});

test('a folder is made, changed after a reload, and deleted', async ({ server, openAs }) => {
  const { ayse, mert } = server.people;
  const other = server.world.addConversation('direct', '', ayse.id, [ayse.id, mert.id]);
  // A conversation that no row shows stays in its folder.
  const unseen = 99_999;
  const page = await openAs(ayse, '/mesajlar');
  await button(page, 'Yeni klasör').click();
  const name = page.getByRole('textbox', { name: 'Klasör adı' });
  await name.fill('  Açılış ');
  // Nothing has been chosen yet, so this press must end in the alert. The form stays open with its
  // name, and the second press succeeds once a chat is ticked.
  await button(page, 'Klasörü oluştur').click();
  await expect(page.getByRole('alert')).toHaveText('En az bir tür ya da sohbet seçin.');
  await page.getByRole('checkbox', { name: 'Moda ekibi' }).click();
  await button(page, 'Klasörü oluştur').click();
  await page.getByRole('tab', { name: /^Açılış/ }).click();
  await expect(text(page, 'Moda ekibi')).toBeVisible();
  await expect(text(page, mert.name)).toBeHidden();

  const folder = ayse.folders[0]!;
  // This changes the server's record behind the page. The id counts towards the 3 of 3/200, beside
  // the team and the chat with Mert, and saving must not drop it although no checkbox stands for
  // it.
  folder.conversation_ids.push(unseen);
  server.script({ method: 'GET', path: '/chat/folders', delay: 1500 });
  await page.goto(`${server.url}/klasor?id=${folder.id}`);
  await page.getByRole('checkbox', { name: mert.name }).click();
  await page.getByRole('switch', { name: 'Kanallar' }).click();
  await expect(heading(page, 'SOHBETLER · 3/200')).toBeVisible();
  // The fault hits one PATCH only. The page has to reach its success message without a second
  // press on the save button.
  server.script({ method: 'PATCH', path: /folders\/\d+$/, times: 1, fault: 'cut' });
  await button(page, 'Kaydet').click();
  await expect(page.getByText('Klasör güncellendi')).toBeVisible();
  // Comparing the whole array also shows that no second folder came about. The old ids keep their
  // order, the new one goes last, and the spaces typed around the name are gone.
  expect(ayse.folders).toEqual([
    {
      ...folder,
      name: 'Açılış',
      include: ['channels'],
      conversation_ids: [server.team, unseen, other.id],
    },
  ]);

  await page.goto(`${server.url}/klasor?id=${folder.id}`);
  await button(page, 'Klasörü sil').click();
  await expect(page.getByText('Klasör silinsin mi?')).toBeVisible();
  // The question has a button with the same name as the form behind it, and last() picks the one
  // that confirms.
  await button(page, 'Klasörü sil').last().click();
  await expect.poll(() => ayse.folders).toEqual([]);
  await expect(button(page, 'Klasörü sil')).toBeHidden();
});

test('a scheduled message keeps its time and silence when its text is changed, and is called off', async ({
  server,
  openAs,
}) => {
  const { ayse } = server.people;
  const plan = (id: number, body: string, hours: number, silent: boolean) => {
    const send_at = new Date(Date.now() + hours * 3_600_000).toISOString();
    const entry = { id, userId: ayse.id, conversation_id: server.team, body, send_at, silent, error: null };
    server.world.scheduled.push({ ...entry, status: 'pending' });
    // The stored object is returned, not the local entry that was copied into it, so the tests can
    // see what the server does to it.
    return server.world.scheduled.at(-1)!;
  };
  const list = plan(901, 'Vardiya lisesi', 30, true);
  const menu = plan(902, '*Yeni* menü', 50, false);
  const page = await openAs(ayse, `/sohbet/${server.team}`);
  await button(page, /^2 zamanlanmış mesaj/).click();
  await expect(page.getByRole('img', { name: 'Sessiz' })).toHaveCount(1);

  // The form has been open for another message before.
  const field = page.getByRole('textbox', { name: 'Zamanlanacak mesaj' });
  await button(page, 'Düzenle').last().click();
  await expect(field).toHaveValue('*Yeni* menü');
  // A time is picked for the other message and then abandoned with Escape. Were it carried over to
  // the next form, send_at would differ in the final comparison.
  await page.getByRole('radio', { name: 'Yarın 09:00' }).click();
  await page.keyboard.press('Escape');
  await expect(field).toBeHidden();
  await button(page, 'Düzenle').first().click();
  // A copy is needed because the server may change the stored object in place, and comparing that
  // object with itself would prove nothing.
  const before = { ...list };
  await field.fill('Vardiya listesi');
  server.script({ method: 'PATCH', path: /scheduled\/\d+$/, times: 1, fault: 'cut' });
  await button(page, /^Zamanla · /).click();
  await expect(page.getByText('Güncellendi')).toBeVisible();
  await expect(text(page, 'Vardiya listesi')).toBeVisible();
  // Only the body may differ: id, time, silence and status have to come through the edit and the
  // cut request unchanged.
  expect(list).toEqual({ ...before, body: 'Vardiya listesi' });

  await button(page, 'İptal et').last().click();
  await expect(page.getByText('Zamanlanmış mesaj iptal edilsin mi?')).toBeVisible();
  await button(page, 'İptal et').last().click();
  await expect(button(page, 'İptal et')).toHaveCount(1);
  expect(menu.status).toBe('cancelled');
  await back(page);
  await expect(button(page, /^1 zamanlanmış mesaj/)).toBeVisible();
});

test('mentions are read back page by page, and open their message', async ({ server, openAs }) => {
  const { ayse, mert } = server.people;
  const conversation = server.world.conversations.get(server.team)!;
  for (let n = 1; n <= 40; n += 1) {
    server.world.addMessage(conversation, { type: 'text', userId: mert.id, body: `@ayse masa ${n} ||gizli||` });
  }
  const page = await openAs(ayse, '/bahsetmeler');
  await button(page, /^Gizli metin/)
    .first()
    .click();
  await expect(text(page, 'gizli')).toBeVisible();
  // A turn of the wheel does not wait for the scrolling or for the next page to load, so it is
  // repeated until the oldest mention is in view. The space after the 1 keeps out masa 10 to 19.
  await expect(async () => {
    await page.mouse.move(200, 500);
    await page.mouse.wheel(0, 900);
    await expect(text(page, /masa 1 /)).toBeInViewport({ timeout: 300 });
  }).toPass();
  await text(page, /masa 1 /).click();
  await expect(button(page, 'Moda ekibi sohbet bilgisi')).toBeVisible();
  await expect(text(page, /masa 1 /)).toBeInViewport();
  // The 40 mentions take exactly two reads. Scrolling on, uncovering the hidden text and opening
  // the message must not ask for more.
  expect(server.log.filter(({ path }) => path === '/chat/mentions')).toHaveLength(2);
});

test('the assistant of the demo answers, remembers, and forgets', async ({ openDemo }) => {
  const page = await openDemo('/kio');
  await button(page, 'Sistem durumu nasıl?').click();
  await expect(page.getByText('Her şey yolunda.')).toBeVisible();
  const field = page.getByRole('textbox', { name: "Kio'ya mesaj" });
  await field.fill('Şubeye 10 kilo domates iste');
  await button(page, 'Gönder').click();
  await expect(page.getByText('10 kg domates · Merkez şube')).toBeInViewport();
  await expect(field).toHaveValue('');

  await button(page, 'Sohbeti temizle').click();
  await button(page, 'Temizle').click();
  await expect(heading(page, 'Merhaba, ben Kio')).toBeVisible();
  await expect(button(page, 'Sohbeti temizle')).toBeHidden();
});
