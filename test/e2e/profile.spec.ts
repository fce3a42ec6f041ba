import { expect, test } from './fixtures.ts';
import { back, button, text } from './parts.ts';
import { addPhotos } from './photos.ts';

const PROFILE = { method: 'PATCH', path: '/chat/profile' };

test('on a slow line, privacy ends as the person chose last', { tag: '@lean' }, async ({ server, openAs }) => {
  const { mert } = server.people;
  const page = await openAs(mert, '/profil');
  const lastSeen = page.getByRole('switch', { name: 'Son görülme ve çevrimiçi' });
  const business = page.getByRole('switch', { name: 'İşletme adımı göster' });
  const choose = async (option: string) => {
    await page.getByRole('button', { name: /^Kimler mesaj isteği gönderebilir/ }).click();
    await button(page, option).click();
    await expect(page.getByRole('dialog')).toBeHidden();
  };
  await expect(lastSeen).toBeChecked();

  // The first request would be overtaken by all others.
  server.script({ ...PROFILE, times: 1, late: 1500 });
  await lastSeen.click();
  await business.click();
  await lastSeen.click();
  await choose('Hiç kimse');
  await choose('Yalnızca işletmem');
  await expect(page.getByRole('progressbar')).toHaveCount(0);
  await expect(lastSeen).toBeChecked();
  await expect(business).not.toBeChecked();
  await expect(text(page, 'Yalnızca işletmem')).toBeVisible();
  expect(mert.choices).toEqual({ show_last_seen: true, show_business: false, allow_requests: 'business' });

  server.script({ ...PROFILE, fault: 'refuse' });
  await business.click();
  await expect(text(page, 'Kaydedilemedi')).toBeVisible();
  await expect(business).not.toBeChecked();
});

test('a new username stays when the text fails, and the text waits to be sent again', async ({ server, openAs }) => {
  const { deniz } = server.people;
  const page = await openAs(deniz, '/profil');
  await page.getByRole('textbox', { name: 'Kullanıcı adı' }).fill('deniz.aksoy');
  await page.getByRole('textbox', { name: 'Hakkımda' }).fill('Kahve ve kitap');
  const repair = server.script({ ...PROFILE, fault: 'refuse' });
  const save = button(page, 'Kaydet');
  await save.click();
  await expect(text(page, 'Kaydedilemedi')).toBeVisible();
  repair();
  await expect(text(page, /yalnızca @deniz\.aksoy görünür$/)).toBeVisible();
  await save.click();
  await expect(text(page, 'Profil kaydedildi')).toBeVisible();
  await expect(save).toBeHidden();
  expect(deniz).toMatchObject({ username: 'deniz.aksoy', bio: 'Kahve ve kitap' });
  expect(server.log.filter(({ path }) => path === '/chat/profile/username')).toHaveLength(1);

  const name = page.getByRole('textbox', { name: 'Görünen ad' });
  await name.fill('Mirelo Destek');
  await expect(text(page, /^Bu ad Mirelo ekibini çağrıştırıyor/)).toBeVisible();
  await expect(save).toBeDisabled();
  await name.fill('  Deniz   Kaptan ');
  await expect(text(page, 'Deniz Kaptan')).toBeVisible();
  await save.click();
  await expect(text(page, 'Görünen ad kaydedildi')).toBeVisible();
  expect(deniz.choices.display_name).toBe('Deniz Kaptan');

  // Another phone of the account chooses a name, and the next answer brings it.
  await name.fill('Deniz Reis');
  deniz.choices.display_name = 'Deniz Tayfa';
  await page.getByRole('switch', { name: 'Okundu bilgisi' }).click();
  await expect(page.getByRole('switch', { name: 'Okundu bilgisi' })).not.toBeChecked();
  await expect(name).toHaveValue('Deniz Reis');
  await button(page, 'Vazgeç').click();
  await expect(name).toHaveValue('Deniz Tayfa');

  server.script({ ...PROFILE, fault: 'refuse' });
  const onlyUsername = page.getByRole('switch', { name: 'Sadece kullanıcı adımı göster' });
  await onlyUsername.click();
  await expect(text(page, 'Kaydedilemedi')).toBeVisible();
  await expect(onlyUsername).not.toBeChecked();

  const about = page.getByRole('textbox', { name: 'Hakkımda' });
  server.clearScripts();
  server.holdBack({ ...PROFILE, times: 1 });
  await about.fill('Yarım');
  await save.click();
  // What is on its way is no loss, but what has been written since.
  await about.fill('Yarım kalan');
  await back(page);
  await expect(text(page, 'Değişiklikler kaydedilmedi')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(about).toHaveValue('Yarım kalan');
  await name.fill('Deniz Reis');
  await back(page);
  await button(page, 'Kaydetmeden çık').click();
  await expect(about).toBeHidden();
});

test('a stored choice is marked as what it means, and a photo that is being sent shows it', async ({
  server,
  openAs,
}) => {
  const { deniz } = server.people;
  // A private person has no business.
  deniz.choices.allow_requests = 'business';
  const page = await openAs(deniz, '/profil');
  await page.getByRole('button', { name: /^Kimler mesaj isteği gönderebilir/ }).click();
  await expect(button(page, 'Hiç kimse ✓')).toBeVisible();
  await page.keyboard.press('Escape');

  const photo = button(page, 'Profil fotoğrafını değiştir');
  const answer = server.holdBack({ method: 'POST', path: /avatar$/, times: 1 });
  await photo.click();
  await addPhotos(page, 'Galeriden seç', ['a.jpg']);
  await expect(photo).toBeDisabled();
  await expect(photo.getByRole('progressbar')).toBeVisible();
  answer();
  await expect(text(page, 'Fotoğraf güncellendi')).toBeVisible();
  await expect(photo).toBeEnabled();
});
