import type { Page } from '@playwright/test';
import { fillThread } from '../longThread.ts';
import type { TestServer } from '../server/testServer.ts';
import { expect, signIn, test } from './fixtures.ts';
import { HOLD } from './parts.ts';

const MESSAGES = 400;

/** One painted frame: where each visible row stands, by the number that its message begins with. */
type Frame = Record<string, number>;

async function openTeam(page: Page, server: TestServer, query = ''): Promise<void> {
  await signIn(page, server, server.people.ayse, `/sohbet/${server.team}${query}`);
}

const talkOf = (server: TestServer) => server.world.conversations.get(server.team)!;

function say(server: TestServer, body: string): void {
  server.world.addMessage(talkOf(server), { type: 'text', userId: server.people.mert.id, body });
}

/** Looks at the list after every frame until the function given back is called. */
async function watchRows(page: Page): Promise<() => Promise<Frame[]>> {
  await page.evaluate(() => {
    const frames: Frame[] = [];
    const scroller = document.querySelector('[data-holds-place]')!;
    const look = () => {
      const box = scroller.getBoundingClientRect();
      const frame: Frame = {};
      for (const cell of scroller.querySelectorAll(':scope > div > div > div')) {
        // A quoted message stands before the message itself.
        const number = [...(cell.textContent ?? '').matchAll(/(\d+)\. /g)].at(-1)?.[1];
        const { top, bottom } = cell.getBoundingClientRect();
        if (number && bottom > box.top && top < box.bottom) frame[number] = top;
      }
      frames.push(frame);
    };
    const painted = new MessageChannel();
    painted.port1.onmessage = look;
    const tick = () => {
      painted.port2.postMessage(null);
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
    return shared.length ? Math.min(...shared.map((row) => frame[row]! - before[row]!)) : Number.NEGATIVE_INFINITY;
  });

const dragDown = async (page: Page): Promise<void> => {
  const touch = await page.context().newCDPSession(page);
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    touch.send('Input.dispatchTouchEvent', { type, touchPoints: y === undefined ? [] : [{ id: 1, x: 200, y }] });
  for (let drag = 0; drag < 22; drag += 1) {
    await send('touchStart', 180);
    for (let y = 180; y <= 780; y += 30) await send('touchMove', y);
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
    await move(page);
    const frames = await stop();

    const pages = server.log.filter(({ query }) => query.before).length;
    expect(pages).toBeGreaterThan(1);
    expect(Math.min(...Object.keys(frames.at(-1)!).map(Number))).toBeLessThan(MESSAGES - 60);
    expect(Math.min(...moves(frames))).toBeGreaterThan(-1);
  });
}

test('news are followed at the end only, and a look into the past stays there', async ({ page, server }) => {
  fillThread(server.world, talkOf(server), MESSAGES);
  await openTeam(page, server);
  await expect(page.getByText(`${MESSAGES}. `)).toBeInViewport();
  await page.waitForTimeout(300);
  say(server, 'Yeni 1\nuzun\nbir\nmesaj\nile\ngeldi');
  await expect(page.getByText('Yeni 1')).toBeInViewport({ ratio: 1 });

  await page.mouse.move(200, 400);
  await page.mouse.wheel(0, -900);
  await expect(page.getByRole('button', { name: 'En alta in' })).toBeVisible();
  await page.waitForTimeout(300);
  const height = () => page.locator('[data-holds-place]').evaluate((list) => list.scrollHeight);
  const before = await height();
  const stop = await watchRows(page);
  say(server, 'Yeni 2');
  await expect.poll(height).toBeGreaterThan(before);
  await page.waitForTimeout(300);
  expect(new Set((await stop()).map((frame) => JSON.stringify(frame))).size).toBe(1);

  // A jump loads another stretch: realtime messages would leave a hole in it.
  const old = talkOf(server).messages[60]!;
  await page.goto(`${server.url}/sohbet/${server.team}?mesaj=${old.id}`);
  await expect(page.getByText(old.body!.slice(0, 20))).toBeInViewport();
  say(server, 'Yeni 3');
  await page.waitForTimeout(700);
  await expect(page.getByText('Yeni 3')).not.toBeAttached();
  await page.getByRole('button', { name: 'En alta in' }).click();
  await expect(page.getByText('Yeni 3')).toBeInViewport();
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
  const inSight = () => page.locator('[data-holds-place]').evaluate((list) => [list.scrollTop, list.scrollHeight]);
  const before = await inSight();
  await page.getByRole('button', { name: 'Moda ekibi sohbet bilgisi' }).click();
  await expect(page.getByText('SOHBET AYARLARI')).toBeVisible();
  await page.waitForTimeout(300);
  await back();
  await page.waitForTimeout(300);
  expect(await inSight()).toEqual(before);

  await back();
  await expect(team).toBeInViewport();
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
