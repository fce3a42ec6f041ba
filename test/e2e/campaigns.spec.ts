/*
 * Checks campaigns and the search for members while the server is made to delay, refuse or lose
 * single requests. `server.script` sets the fault for the next requests to a path, the page is
 * used as usual, and the result is read from the screen and from the server's log.
 */
import { expect, test } from './fixtures.ts';
import { button, text } from './parts.ts';

const TOGGLE = /^\/loyalty\/campaigns\/\d+\/toggle$/;

test('campaigns are stopped and started, and show what the server has when a change fails', async ({
  openAs,
  server,
}) => {
  const page = await openAs(server.people.ayse, '/kampanyalar');
  const happyHour = page.getByRole('switch', { name: /^Öğle mutlu saati/ });
  const birthday = page.getByRole('switch', { name: /^Doğum günü tatlısı/ });
  // Stopping has to be confirmed in a second step; starting is a single click on the switch.
  const stop = async (campaign: typeof happyHour) => {
    await campaign.click();
    await button(page, 'Durdur').click();
  };
  await happyHour.click();
  await button(page, 'Vazgeç').click();
  await expect(happyHour).toBeChecked();

  // Two changes at the same time; each shows at once and is not repeated.
  server.script({ path: TOGGLE, delay: 600, times: 2 });
  await stop(happyHour);
  await expect(happyHour).not.toBeChecked();
  await expect(happyHour).toBeDisabled();
  await stop(birthday);
  await expect(birthday).not.toBeChecked();
  // The first switch is locked until its own answer has come, and the second change must neither
  // free it wrongly nor keep it locked.
  await expect(happyHour).toBeEnabled();
  await expect(birthday).toBeEnabled();

  // A refusal puts the switch back.
  server.script({ path: TOGGLE, times: 1, answer: { status: 422, body: { message: 'Önce tarihini düzeltin.' } } });
  await happyHour.click();
  await expect(text(page, 'Önce tarihini düzeltin.')).toBeVisible();
  await expect(happyHour).not.toBeChecked();

  // The server did it, though its answer got lost.
  server.script({ path: TOGGLE, times: 1, fault: 'cut' });
  await happyHour.click();
  await expect(text(page, '"Öğle mutlu saati" açıldı.')).toBeVisible();
  await expect(happyHour).toBeChecked();

  // The request never came, nor did the one with which the browser repeats it.
  server.script({ path: TOGGLE, times: 2, fault: 'refuse' });
  await stop(happyHour);
  await expect(text(page, '"Öğle mutlu saati" durduruldu.')).toBeVisible();
  await expect(happyHour).not.toBeChecked();
  // One entry for each change that was not cancelled: two stops, the refused start, the start
  // whose answer was lost, and the last stop. A repeat that reached the server would add a sixth.
  expect(server.log.filter((request) => TOGGLE.test(request.path)).map(({ body }) => body)).toEqual([
    { active: false },
    { active: false },
    { active: true },
    { active: true },
    { active: false },
  ]);
});

test('a member is found by phone number, for the branch that was asked', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse, '/musteri');
  const number = page.getByRole('textbox', { name: 'Telefon numarası' });
  const ask = button(page, 'Sorgula');
  const points = page.getByText(/^\d+ puan$/);
  const branch = async (from: string, to: RegExp) => {
    await button(page, `Şube: ${from}. Değiştir`).click();
    await button(page, to).click();
  };
  await expect(number).toBeFocused();
  // Eight digits are too few for a number, so there is nothing to ask yet.
  await number.fill('0532 111 2');
  await expect(ask).toBeDisabled();

  const refusal = { message: 'Geçersiz istek.', errors: { phone: ['Bu numara kullanılamaz.'] } };
  server.script({ path: '/loyalty/customers', times: 1, answer: { status: 422, body: refusal } });
  await number.fill('');
  // Arrives as one piece without key presses, much like pasted text. Spaces and brackets must be
  // gone in the request: +905321112238.
  await page.keyboard.insertText('+90 (532) 111 22 38');
  await number.press('Enter');
  await expect(text(page, 'Bu numara kullanılamaz.')).toBeVisible();
  // The refused number is still in the field and can be asked again as it is; the success
  // afterwards empties the field.
  await ask.click();
  await expect(points).toBeVisible();
  await expect(number).toHaveValue('');
  // With all branches chosen, the query carries the phone number and no branch.
  expect(server.log.findLast((request) => request.path === '/loyalty/customers')?.query).toEqual({
    phone: '+905321112238',
  });

  await branch('Tüm şubeler', /^Moda/);
  // Points found for all branches must not stand under the name of one; they return with the
  // choice they were asked for.
  await expect(points).toBeHidden();
  await branch('Moda', /^Tüm şubeler$/);
  await expect(points).toBeVisible();

  await number.fill('0532 111 22 37');
  await ask.click();
  await expect(text(page, 'Üye değil')).toBeVisible();
});
