/*
 * Walks through the screens about people and groups: making and changing a group, muting, finding
 * somebody, blocks, the demo and long lists. Where a change concerns somebody else, a second page
 * or a direct call to the server plays the other side, and the open page must follow by itself.
 * Lost and refused answers are scripted before the tap that meets them. The way back is checked as
 * well, since screens stay beneath one another and some replace the one that led to them.
 */
import { expect, test } from './fixtures.ts';
import { back, button, heading, text } from './parts.ts';

test('a group is made, grows, gets an admin and loses a member', { tag: '@lean' }, async ({ server, openAs }) => {
  const { ayse, mert, zeynep } = server.people;
  // One page makes the changes, the other belongs to the member who is added and later removed.
  const [here, there] = await Promise.all([openAs(ayse, '/mesajlar'), openAs(mert, '/mesajlar')]);

  await button(here, 'Yeni sohbet').click();
  await button(here, 'Yeni grup oluştur').click();
  await here.getByRole('checkbox', { name: /Mert/ }).click();
  await button(here, 'Grubu oluştur').click();
  await expect(here.getByText('Grup adı gerekli')).toBeVisible();
  // The spaces around the name must be gone afterwards, as the button found next is matched by its
  // whole name.
  await here.getByRole('textbox', { name: 'Grup adı' }).fill(' Açılış ekibi ');
  // The answer gets lost, but the group is there.
  server.script({ path: '/chat/groups', times: 1, fault: 'cut' });
  await button(here, 'Grubu oluştur').click();
  await expect(button(here, 'Açılış ekibi sohbet bilgisi')).toBeVisible();
  await text(there, 'Açılış ekibi').click();
  await expect(button(there, 'Açılış ekibi sohbet bilgisi')).toBeVisible();

  await button(here, 'Açılış ekibi sohbet bilgisi').click();
  // Two members: Mert, who was ticked, and Ayşe, who made the group.
  await expect(heading(here, '2 ÜYE')).toBeVisible();
  await text(here, 'Üye ekle').click();
  // Whoever is already in the group is not offered again, which leaves Zeynep alone.
  await expect(here.getByRole('checkbox')).toHaveCount(1);
  await here.getByRole('checkbox', { name: /Zeynep/ }).click();
  await button(here, 'Ekle (1)').click();
  await expect(heading(here, '3 ÜYE')).toBeVisible();

  await text(here, zeynep.name).click();
  await button(here, 'Grup yöneticisi yap').click();
  await expect(here.getByText(`${zeynep.name} grup yöneticisi`)).toBeVisible();
  await expect(text(here, 'Yönetici')).toBeVisible();

  await text(here, mert.name).click();
  await button(here, 'Gruptan çıkar').click();
  await expect(heading(here, '2 ÜYE')).toBeVisible();
  // Mert has the conversation open and does nothing; the removal has to reach him there.
  await expect(there.getByText('Bu sohbete artık erişiminiz yok.')).toBeVisible();
  // Screens beneath the uppermost one stay in the page, so only visible texts count.
  await expect(there.getByText('Açılış ekibi').filter({ visible: true })).toHaveCount(0);

  // The new group stands on the messages tab, not on the form that made it.
  await back(here);
  await expect(text(here, '2 üye')).toBeVisible();
  await back(here);
  await expect(here.getByRole('tab', { name: 'Sohbet' })).toBeVisible();
  await expect(text(here, 'Açılış ekibi')).toBeVisible();
});

test('a mute shows its end, and a changed name or timer reaches the open conversation and the list', {
  tag: '@lean',
}, async ({ server, openAs }) => {
  const page = await openAs(server.people.ayse, '/mesajlar');
  await text(page, 'Moda ekibi').click();
  await button(page, 'Moda ekibi sohbet bilgisi').click();

  await button(page, 'Sessize al').click();
  await button(page, '1 saat').click();
  // Only the hour is worked out, in Istanbul's time wherever the test runs; the minutes may be any
  // two digits. A mute begun at 23:10 there ends at 00:10, which is why tomorrow is accepted as
  // well as today.
  const end = new Date(Date.now() + 3600_000).toLocaleTimeString('tr-TR', {
    timeZone: 'Europe/Istanbul',
    hour: '2-digit',
  });
  await expect(page.getByText(new RegExp(`^Sessiz \\((Bugün|Yarın) ${end}:\\d\\d\\)$`))).toBeVisible();
  await button(page, 'Sesi aç').click();
  await expect(button(page, 'Sessize al')).toBeVisible();
  await expect(page.getByText(/^Sessiz \(/)).toBeHidden();

  await text(page, 'Kaybolan mesajlar').click();
  await button(page, '7 gün').click();
  await expect(page.getByText('Kaybolan mesajlar: 7 gün')).toBeVisible();
  await button(page, 'Grubun adını değiştir').click();
  await page.getByRole('textbox', { name: 'Grup adı' }).fill('Moda sabah ekibi');
  await button(page, 'Kaydet').click();
  await expect(heading(page, 'Moda sabah ekibi')).toBeVisible();

  await back(page);
  // This conversation was open beneath its info page all the while, and must show the new name
  // without being loaded again.
  await expect(button(page, 'Moda sabah ekibi sohbet bilgisi')).toBeVisible();
  await expect(page.getByRole('img', { name: 'Kaybolan mesajlar: 7 gün' }).first()).toBeVisible();
  await back(page);
  await expect(page).toHaveURL(/\/mesajlar$/);
  await expect(text(page, 'Moda sabah ekibi')).toBeVisible();

  // Opened by an address, the page stands alone; leaving the group still leads to the messages.
  await page.goto(`${server.url}/sohbet-bilgi/${server.team}`);
  await text(page, 'Gruptan ayrıl').click();
  // The whole name has to match, so this finds the button that confirms and not the entry that
  // asked.
  await button(page, 'Ayrıl').click();
  await expect(page.getByRole('tab', { name: 'Sohbet' })).toBeVisible();
  await expect(text(page, 'Moda sabah ekibi')).toBeHidden();
});

test('somebody is found and asked once; what cannot be loaded can be tried again', async ({ server, openAs }) => {
  const { ayse, deniz } = server.people;
  const refusal = { status: 403, body: { error: { code: 'forbidden', message: 'Şimdi olmadı.' } } };
  server.script({ path: '/chat/team', times: 1, answer: refusal });
  // This refusal lies in wait until the group's info page is opened near the end of the test.
  server.script({ path: `/chat/conversations/${server.team}`, times: 1, answer: refusal });
  const page = await openAs(ayse, '/yeni-sohbet');
  await expect(page.getByRole('alert')).toContainText('Şimdi olmadı.');
  // A failed load must not look like a search that found nobody.
  await expect(page.getByText('Kimse bulunamadı')).toBeHidden();
  await button(page, 'Yeniden dene').click();
  await expect(text(page, 'Mert Çağlar')).toBeVisible();

  await page.getByRole('textbox').fill('@deniz');
  await page.getByRole('tab', { name: '@kullanıcı adıyla bul' }).click();
  // The server receives the request but its answer is cut off. The button must still end as sent,
  // and the world must hold one request, not two.
  server.script({ method: 'POST', path: '/chat/requests', times: 1, fault: 'cut' });
  await button(page, 'İstek gönder: Deniz Aksoy').click();
  await expect(button(page, 'İstek gönderildi: Deniz Aksoy')).toBeDisabled();
  await text(page, deniz.name).click();
  await expect(button(page, 'İstek gönderildi')).toBeDisabled();
  expect(server.world.requests).toHaveLength(1);
  await back(page);
  // Coming back from the profile must not lose what was typed.
  await expect(page.getByRole('textbox')).toHaveValue('@deniz');

  await page.goto(`${server.url}/sohbet-bilgi/${server.team}`);
  await button(page, 'Yeniden dene').click();
  await expect(heading(page, 'Moda ekibi')).toBeVisible();
});

test('somebody who is let in again learns of it in the open conversation', async ({ server, openAs }) => {
  const { ayse, mert } = server.people;
  const { id } = server.world.addConversation('direct', '', mert.id, [ayse.id, mert.id]);
  // The block is set before the page opens, so the conversation starts without a field to write
  // in.
  mert.blocked.add(ayse.id);
  const page = await openAs(ayse, `/sohbet/${id}`);
  await expect(page.getByText('Bu kişiye mesaj gönderemezsiniz.')).toBeVisible();
  // Mert lifts the block through the server's own interface, outside the browser, so Ayşe's page
  // can learn of it only from the server.
  await fetch(`${server.url}/api/mobile/v1/chat/blocks/${ayse.id}`, {
    method: 'DELETE',
    headers: { Authorization: `Bearer ${server.signIn(mert)}` },
  });
  await expect(page.getByPlaceholder('Mesaj yaz')).toBeVisible();
});

test('in the demo every screen is reached by tapping, and left again', async ({ openDemo }) => {
  const page = await openDemo('/mesajlar');
  await button(page, 'Yeni sohbet').click();
  await expect(heading(page, 'Yeni sohbet')).toBeVisible();
  await text(page, 'Burak Şener').click();
  await expect(button(page, 'Burak Şener sohbet bilgisi')).toBeVisible();
  // The conversation has taken the place of the screen that led to it.
  await back(page);
  // A single step back has to show the list already, or this row could not be tapped.
  await text(page, 'Hafta sonu planı').click();
  await button(page, 'Hafta sonu planı sohbet bilgisi').click();
  await expect(heading(page, 'SOHBET AYARLARI')).toBeVisible();
  await text(page, 'Elif Tan').click();
  await button(page, 'Profili gör').click();
  await expect(button(page, 'Mesaj yaz')).toBeVisible();
  await back(page);
  await expect(heading(page, 'SOHBET AYARLARI')).toBeVisible();
  await button(page, 'Üye ekle').click();
  await text(page, 'Zeynep Arslan').click();
  await button(page, 'Ekle (1)').click();
  await expect(heading(page, 'SOHBET AYARLARI')).toBeVisible();
  await expect(text(page, 'Zeynep Arslan')).toBeVisible();
  // Two steps back, from the info page to the conversation and on to the list: the profile and the
  // form for new members must have left nothing in between.
  await back(page);
  await back(page);
  await expect(page).toHaveURL(/mesajlar$/);

  const own = await openDemo('/mesajlar', 'kisisel');
  // The welcome comes once, now or already while the demo signed in.
  await own.addLocatorHandler(button(own, 'Sonra'), (later) => later.click());
  await button(own, 'Yeni sohbet').click();
  // The same button leads a personal account to finding people, not to the list of colleagues that
  // the first demo showed.
  await expect(heading(own, 'Kişi bul')).toBeVisible();
  await button(own, /^Yeni grup oluştur/).click();
  await expect(own.getByText('Sohbet ettiğin kişilerden seç')).toBeVisible();
  await back(own);
  await back(own);
  await expect(own.getByRole('tab', { name: 'Mesajlar' })).toBeVisible();
});

test('a long list is searched letter by letter, and stands at its top again afterwards', async ({ server, openAs }) => {
  const { world, people, team } = server;
  const { tenant, role } = people.mert;
  // The names repeat in fours: number 0 is Ali 0, and number 59, with a remainder of 3, is Zeynep
  // 59. The conversations are then added from 59 down to 0, so Ali 0 is the newest and stands at
  // the top.
  const colleagues = Array.from({ length: 60 }, (_, i) => {
    const name = `${['Ali', 'Can', 'Ece', 'Zeynep'][i % 4]} ${i}`;
    const login = { username: `kisi.${i}`, email: `kisi${i}@kafe.example`, password: 'x' };
    return world.addAccount({ name, ...login, tenant, role });
  });
  // The newest conversation stands first.
  for (const { id } of colleagues.toReversed()) world.addConversation('direct', '', null, [people.ayse.id, id]);
  // The third address needs an existing message to pass on, and takes this one's id.
  const message = world.addMessage(world.conversations.get(team)!, { type: 'text', userId: null, body: 'Günaydın' });
  const page = await openAs(people.ayse);
  for (const address of ['/yeni-sohbet', '/yeni-grup', `/ilet?conv=${team}&ids=${message.id}`]) {
    await page.goto(server.url + address);
    const row = (name: string) => page.getByText(name, { exact: true });
    await expect(row('Ali 0')).toBeVisible();
    await page.mouse.move(200, 600);
    // Turns the wheel until the first row is out of sight. Without that, its return to the top at
    // the end would prove nothing.
    await expect(async () => {
      await page.mouse.wheel(0, 1500);
      await expect(row('Ali 0')).toBeHidden({ timeout: 500 });
    }).toPass();
    const field = page.getByRole('textbox', { name: /ara/i });
    await field.click();
    // Real key presses, 30 milliseconds apart, go to whatever has the focus. Should the list's
    // redrawing take the focus away or swallow a letter, the field's value would show it.
    await page.keyboard.type('zeynep 59', { delay: 30 });
    await expect(field).toHaveValue('zeynep 59');
    // The match was far down the list, and must come into view although the list had been scrolled
    // elsewhere.
    await expect(row('Zeynep 59')).toBeInViewport();
    await page.getByRole('button', { name: 'Aramayı temizle' }).click();
    await expect(row('Ali 0')).toBeInViewport();
  }
});
