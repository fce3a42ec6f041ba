import type { Page } from '@playwright/test';
import { fillThread } from '../longThread.ts';
import type { TestServer } from '../server/testServer.ts';
import { messageView } from '../server/views.ts';
import { expect, signIn, test } from './fixtures.ts';
import { HOLD } from './parts.ts';

const MESSAGES = 400;

/** One painted frame: where each visible row stands, by the number that its message begins with. */
type Frame = Record<string, number>;

async function openTeam(page: Page, server: TestServer, query = ''): Promise<void> {
  await signIn(page, server, server.people.ayse, `/sohbet/${server.team}${query}`);
  // The start-up animation still lies over the list when that is there.
  await page.getByRole('log').hover({ trial: true });
}

const talkOf = (server: TestServer) => server.world.conversations.get(server.team)!;

function say(server: TestServer, body: string): void {
  server.world.addMessage(talkOf(server), { type: 'text', userId: server.people.mert.id, body });
}

/** Looks at the list as every frame paints it until the function given back is called. */
async function watchRows(page: Page): Promise<() => Promise<Frame[]>> {
  await page.evaluate(() => {
    const frames: Frame[] = [];
    const look = (scroller: Element) => {
      const box = scroller.getBoundingClientRect();
      const frame: Frame = {};
      for (const cell of scroller.querySelectorAll(':scope > div > div > div')) {
        // A quoted message stands before the message itself.
        const number = [...(cell.textContent ?? '').matchAll(/(\d+)\. /g)].at(-1)?.[1];
        const { top, bottom } = cell.getBoundingClientRect();
        const isInSight = bottom > box.top && top < box.bottom && cell.checkVisibility({ opacityProperty: true });
        if (number && isInSight) frame[number] = top;
      }
      frames.push(frame);
    };
    const tick = () => {
      // Runs after the frame's last layout. A task after the frame may already see rows that are not painted like this.
      const painted = new ResizeObserver(([list]) => {
        painted.disconnect();
        look(list!.target);
      });
      const scroller = document.querySelector('[role=log]');
      if (scroller) painted.observe(scroller);
      if (!Object.hasOwn(window, 'rowsSeen')) requestAnimationFrame(tick);
    };
    requestAnimationFrame(tick);
    Object.assign(window, { rowFrames: frames });
  });
  return () =>
    page.evaluate(() => {
      const { rowFrames } = window as unknown as { rowFrames: Frame[] };
      Object.assign(window, { rowsSeen: true });
      return rowFrames;
    });
}

/** How far the rows that two frames share moved, one number for each pair of frames. */
const moves = (frames: Frame[]): number[] =>
  frames.slice(1).map((frame, at) => {
    const before = frames[at]!;
    const shared = Object.keys(frame).filter((row) => row in before);
    if (shared.length) return Math.min(...shared.map((row) => frame[row]! - before[row]!));
    // A busy machine may miss the frames between: then older rows are the right way.
    const [now, then] = [frame, before].map((one) => Math.max(...Object.keys(one).map(Number)));
    return now! < then! ? 0 : Number.NEGATIVE_INFINITY;
  });

const dragDown = async (page: Page): Promise<void> => {
  const touch = await page.context().newCDPSession(page);
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    touch.send('Input.dispatchTouchEvent', { type, touchPoints: y === undefined ? [] : [{ id: 1, x: 200, y }] });
  for (let drag = 0; drag < 22; drag += 1) {
    // On a busy machine a finger that waits for an answer before it moves would open a menu.
    await Promise.all([send('touchStart', 180), send('touchMove', 210)]);
    for (let y = 240; y <= 780; y += 30) await send('touchMove', y);
    await send('touchEnd');
  }
};

const turnWheelUp = async (page: Page): Promise<void> => {
  await page.mouse.move(200, 400);
  for (let turn = 0; turn < 110; turn += 1) {
    await page.mouse.wheel(0, -120);
    await page.waitForTimeout(16);
  }
};

for (const [way, move] of Object.entries({ finger: dragDown, wheel: turnWheelUp })) {
  test(`no row moves against the ${way} while older messages come in above`, async ({ page, server }) => {
    fillThread(server.world, talkOf(server), MESSAGES);
    await openTeam(page, server);
    await expect(page.getByText(`${MESSAGES}. `)).toBeInViewport();
    server.script({ method: 'GET', path: /\/messages$/, delay: 250 });

    const stop = await watchRows(page);
    // On a busy machine the same way brings fewer pages.
    do await move(page);
    while (server.log.filter(({ query }) => query.before).length < 2);
    const frames = await stop();

    expect(Math.min(...Object.keys(frames.at(-1)!).map(Number))).toBeLessThan(MESSAGES - 60);
    expect(Math.min(...moves(frames))).toBeGreaterThan(-4);
  });
}

/** How far the list's end lies below what can be seen. */
const belowSight = (page: Page): Promise<number> =>
  page
    .getByRole('log')
    .evaluate(({ scrollHeight, scrollTop, clientHeight }) => Math.round(scrollHeight - scrollTop - clientHeight));

test('a conversation opens at its end, whichever answer comes first', async ({ page, server }) => {
  fillThread(server.world, talkOf(server), MESSAGES);
  await signIn(page, server, server.people.ayse, '/mesajlar');
  for (const delay of [0, 60, 150, 300]) {
    say(server, `Haber ${delay}\nuzun\nbir\nmesaj`);
    server.script({ method: 'GET', path: /\/messages$/, delay });
    await page.getByText('Moda ekibi', { exact: true }).click();
    await expect(page.getByText(`Haber ${delay}`).filter({ visible: true }).last()).toBeInViewport();
    await page.waitForTimeout(delay + 300);
    expect(await belowSight(page), `page after ${delay} ms`).toBe(0);
    await page.goBack();
    server.clearScripts();
  }
});

/** What happens to messages of a conversation while somebody reads it; `at` counts from its end. */
function happenings(server: TestServer): Record<string, () => void> {
  const { world, people } = server;
  const talk = talkOf(server);
  const react = (at: number) => () => {
    const message = talk.messages.at(at)!;
    message.reactions.set('👍', new Set([people.mert.id]));
    world.changeMessage(talk, message);
  };
  const grow = (at: number) => () => {
    const message = talk.messages.at(at)!;
    message.body += '\nve\nbir\nşey\ndaha';
    world.changeMessage(talk, message);
  };
  const remove = (from: number, to?: number) => () => {
    for (const message of talk.messages.slice(from, to)) message.hiddenFor.set(people.ayse.id, world.tick());
    world.touch(talk);
  };
  return {
    'a reaction to the newest': react(-1),
    'a longer newest': grow(-1),
    'a longer one above it': grow(-3),
    'messages gone far above': remove(-46, -40),
    'messages gone above': remove(-26, -20),
    'the newest gone': remove(-1),
    'several new ones': () => ['Bir', 'İki', 'Üç'].forEach((word) => void say(server, `${word}\nhaber`)),
  };
}

test('a long conversation opens in its place', async ({ page, server }) => {
  fillThread(server.world, talkOf(server), MESSAGES);
  await signIn(page, server, server.people.ayse, '/mesajlar');
  const team = page.getByText('Moda ekibi', { exact: true });
  await team.hover({ trial: true });
  const stop = await watchRows(page);
  await team.click();
  await expect(page.getByText(new RegExp(`^${MESSAGES}\\. `))).toBeInViewport();
  await page.waitForTimeout(1000);
  const shown = (await stop()).filter((frame) => Object.keys(frame).length);
  expect(new Set(shown.map((frame) => JSON.stringify(frame))).size).toBe(1);
  expect(await belowSight(page)).toBe(0);
});

test('no row goes too far when the newest message is removed', async ({ page, server }) => {
  // With this many, the next row above has another height than the list expects.
  const count = MESSAGES + 3;
  fillThread(server.world, talkOf(server), count);
  await openTeam(page, server);
  const newest = page.getByText(new RegExp(`^${count}\\. `));
  await expect(newest).toBeInViewport();
  await page.waitForTimeout(1000);
  const stop = await watchRows(page);
  happenings(server)['the newest gone']!();
  await expect(newest).toHaveCount(0);
  await page.waitForTimeout(500);
  expect(Math.min(...moves(await stop()))).toBeGreaterThan(-1);
});

test('whoever stands at the end stays there, whatever comes, goes or changes its height', async ({ page, server }) => {
  fillThread(server.world, talkOf(server), MESSAGES);
  await openTeam(page, server);
  await expect(page.getByText(`${MESSAGES}. `)).toBeInViewport();
  await page.waitForTimeout(300);
  const height = () => page.getByRole('log').evaluate((list) => list.scrollHeight);
  for (const [what, happen] of Object.entries(happenings(server))) {
    const before = await height();
    happen();
    await expect.poll(height, what).not.toBe(before);
    await expect.poll(() => belowSight(page), what).toBe(0);
  }
  await page.getByPlaceholder('Mesaj yaz').fill('bir\niki\nüç\ndört');
  await expect.poll(() => belowSight(page)).toBe(0);
  await page.getByRole('button', { name: 'Emoji ve çıkartmalar' }).click();
  await expect.poll(() => belowSight(page)).toBe(0);
});

for (const [browser, slowdown] of Object.entries({ 'a quick browser': 1, 'a slow browser': 16 })) {
  test(`whoever reads further up does not move in ${browser}`, async ({ page, server }) => {
    fillThread(server.world, talkOf(server), MESSAGES);
    await openTeam(page, server);
    await expect(page.getByText(`${MESSAGES}. `)).toBeInViewport();
    const devTools = await page.context().newCDPSession(page);
    await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
    await page.mouse.move(200, 400);
    await page.mouse.wheel(0, -1500);
    await page.waitForTimeout(800);
    const stop = await watchRows(page);
    for (const happen of Object.values(happenings(server))) {
      happen();
      // Rows out of sight tell nothing of themselves.
      await page.waitForTimeout(200);
    }
    expect(new Set(moves(await stop()).map(Math.round))).toEqual(new Set([0]));
  });
}

test('newer messages come in below a reader who comes from the past', async ({ page, server }) => {
  const talk = talkOf(server);
  fillThread(server.world, talk, MESSAGES);
  const old = talk.messages.at(-130)!;
  await openTeam(page, server, `?mesaj=${old.id}`);
  await expect(page.getByText(old.body!.slice(0, 12))).toBeInViewport();
  await page.waitForTimeout(500);
  server.script({ method: 'GET', path: /\/messages$/, delay: 250 });
  await page.mouse.move(200, 400);
  const stop = await watchRows(page);
  // Down to the last message that is there, where the next page has to be waited for.
  await expect(async () => {
    await page.mouse.wheel(0, 400);
    await expect(page.getByText(`${MESSAGES}. `)).toBeInViewport({ timeout: 30 });
  }).toPass({ intervals: [30] });
  expect(Math.min(...moves(await stop()))).toBeGreaterThan(-850);
});

test('news are followed at the end only, and a look into the past stays there', async ({ page, server }) => {
  fillThread(server.world, talkOf(server), MESSAGES);
  await openTeam(page, server);
  await expect(page.getByText(`${MESSAGES}. `)).toBeInViewport();
  await page.waitForTimeout(300);
  say(server, 'Yeni 1\nuzun\nbir\nmesaj\nile\ngeldi');
  await expect(page.getByText('Yeni 1')).toBeInViewport({ ratio: 1 });

  await page.mouse.move(200, 400);
  // While the browser scrolls by itself, it may swallow a turn of the wheel.
  await expect(async () => {
    await page.mouse.wheel(0, -900);
    await expect(page.getByRole('button', { name: 'En alta in' })).toBeVisible({ timeout: 1000 });
  }).toPass();
  await page.waitForTimeout(300);
  const height = () => page.locator('[role=log]').evaluate((list) => list.scrollHeight);
  const before = await height();
  const toEnd = page.getByRole('button', { name: 'En alta in' });
  await expect(toEnd).toHaveText('');
  const stop = await watchRows(page);
  say(server, 'Yeni 2');
  await expect.poll(height).toBeGreaterThan(before);
  await expect(toEnd).toHaveText('•');
  await page.waitForTimeout(300);
  expect(new Set((await stop()).map((frame) => JSON.stringify(frame))).size).toBe(1);

  // A jump loads another stretch: realtime messages would leave a hole in it.
  const old = talkOf(server).messages[60]!;
  await page.goto(`${server.url}/sohbet/${server.team}?mesaj=${old.id}`);
  await expect(page.getByText(old.body!.slice(0, 20))).toBeInViewport();
  say(server, 'Yeni 3');
  await page.waitForTimeout(700);
  await expect(page.getByText('Yeni 3')).not.toBeAttached();
  await expect(toEnd).toHaveText('•');
  await toEnd.click();
  await expect(page.getByText('Yeni 3')).toBeInViewport();
});

test('a conversation that is left on the way to a message, or while it is searched, stays where it is', async ({
  page,
  server,
}) => {
  const talk = talkOf(server);
  fillThread(server.world, talk, MESSAGES);
  const broken: string[] = [];
  page.on('pageerror', ({ message }) => broken.push(message));
  const messages = talk.messages.map((one) => messageView(server.world, talk, one, server.people.ayse.id));
  const all = { method: 'GET', path: /\/messages$/, answer: { body: { messages, has_before: false } } };
  const end = server.script(all);
  await openTeam(page, server);
  end();
  await page.getByRole('button', { name: 'Diğer seçenekler' }).click();
  await page.getByText('Sohbette ara').click();
  const words = page.getByLabel('Bu sohbette ara');
  const elsewhere = page.getByText('Eski mesajlarda ve tüm sohbetlerde ara');
  for (const number of [40, 340, 10, 300]) {
    await words.fill(`${number}. `);
    // The list is on its way, with rows in it that have not been measured.
    await page.waitForTimeout(50);
    await elsewhere.click();
    await expect(page).toHaveURL(/mesaj-ara/);
    await page.waitForTimeout(1000);
    await page.goBack();
    await expect(words).toBeVisible();
  }
  expect(broken).toEqual([]);

  await words.fill('200. ');
  await expect(page.getByText(/^200\. /)).toBeInViewport();
  await words.fill('haber');
  await page.waitForTimeout(1000);
  const inSight = () => page.locator('[role=log]').evaluate((list) => Math.round(list.scrollTop));
  const before = await inSight();
  await elsewhere.click();
  say(server, 'Sana bir haberim var');
  await page.waitForTimeout(700);
  await page.goBack();
  await page.waitForTimeout(700);
  expect(await inSight()).toBe(before);
  await expect(page.getByText('1/1')).toBeVisible();
});

test('a look at another screen keeps the place in the conversation and in the list of all', async ({
  page,
  server,
}) => {
  const { world, people } = server;
  fillThread(world, talkOf(server), MESSAGES);
  for (let at = 1; at <= 30; at += 1) {
    const group = world.addConversation('group', `Grup ${at}`, people.ayse.id, [people.ayse.id, people.mert.id]);
    world.addMessage(group, { type: 'text', userId: people.mert.id, body: 'Selam' });
  }
  await signIn(page, server, people.ayse, '/mesajlar');
  await page.mouse.move(200, 400);
  const back = () => page.getByRole('button', { name: 'Geri' }).filter({ visible: true }).click();

  const team = page.getByText('Moda ekibi', { exact: true });
  await expect(async () => {
    await page.mouse.wheel(0, 600);
    await expect(team).toBeInViewport({ timeout: 100 });
  }).toPass();
  await team.click();
  await expect(page.getByText(new RegExp(`^${MESSAGES}\\. `))).toBeInViewport();

  await page.mouse.wheel(0, -2500);
  await page.waitForTimeout(500);
  const inSight = () => page.locator('[role=log]').evaluate((list) => [list.scrollTop, list.scrollHeight]);
  const before = await inSight();
  await page.getByRole('button', { name: 'Moda ekibi sohbet bilgisi' }).click();
  await expect(page.getByText('SOHBET AYARLARI')).toBeVisible();
  await page.waitForTimeout(300);
  await back();
  await page.waitForTimeout(300);
  expect(await inSight()).toEqual(before);

  await back();
  await expect(page.getByRole('log')).toBeHidden();
  await expect(team).toBeInViewport();
});

test('a poll that first fills the screen is seen whole by its author', async ({ page, server }) => {
  await page.setViewportSize({ width: 360, height: 760 });
  for (const body of ['Bir', 'İki', 'Üç', 'Dört']) say(server, body);
  await openTeam(page, server);
  await page.getByRole('button', { name: 'Ek ekle' }).click();
  await page.getByRole('button', { name: 'Anket' }).click();
  await page.getByLabel('Anket sorusu').fill('Cumartesi kim açıyor?');
  await page.getByLabel('Seçenek 1', { exact: true }).fill('Ben açarım');
  await page.getByLabel('Seçenek 2', { exact: true }).fill('Öğlen gelirim');
  await page.getByRole('button', { name: 'Anketi gönder' }).click();
  await expect(page.getByRole('radio', { name: 'Ben açarım' })).toBeEnabled();
  await expect(page.getByText('Henüz oy yok')).toBeInViewport({ ratio: 1 });
  await expect(page.getByLabel(/^(Gönderildi|İletildi)$/).last()).toBeInViewport({ ratio: 1 });
});

test('messages are chosen, deleted for everyone, and Escape leaves one mode after another', async ({
  page,
  server,
}) => {
  const { world, people } = server;
  const talk = talkOf(server);
  talk.messages.length = 0;
  const own = ['Yanlış sipariş', 'Yanlış masa'].map((body) =>
    world.addMessage(talk, { type: 'text', userId: people.ayse.id, body }),
  );
  await openTeam(page, server);
  await page.getByText('Yanlış sipariş').click(HOLD);
  await page.getByRole('button', { name: 'Seç', exact: true }).click();
  await page.getByRole('checkbox', { checked: false }).click();
  await expect(page.getByText('2 seçildi')).toBeVisible();

  await page.getByRole('button', { name: 'Seçilenleri sil' }).click();
  await expect(page.getByText('2 mesaj silinsin mi?')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByText('2 mesaj silinsin mi?')).toBeHidden();
  await expect(page.getByText('2 seçildi')).toBeVisible();

  await page.getByRole('button', { name: 'Seçilenleri sil' }).click();
  await page.getByRole('button', { name: 'Herkesten sil' }).click();
  await expect(page.getByText('2 mesaj silindi')).toBeVisible();
  await expect(page.getByText('Yanlış')).toHaveCount(0);
  expect(own.every(({ deletedAt }) => deletedAt !== null)).toBe(true);

  say(server, 'Akşama rezervasyon var');
  await page.getByRole('button', { name: 'Diğer seçenekler' }).click();
  await page.getByText('Sohbette ara').click();
  // The keyboard is there without a tap on the field.
  await expect(page.getByLabel('Bu sohbette ara')).toBeFocused();
  await page.keyboard.type('REZERVASYON');
  await expect(page.getByText('1/1')).toBeVisible();
  // The menu that led here may still be leaving, and takes the key.
  await expect(async () => {
    await page.keyboard.press('Escape');
    await expect(page.getByRole('button', { name: 'Moda ekibi sohbet bilgisi' })).toBeVisible({ timeout: 1000 });
  }).toPass();
});
