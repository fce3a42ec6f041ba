// What scrolling through hundreds of posts with photos costs.
import { chromium } from '@playwright/test';
import { signIn } from '../../test/e2e/memory.ts';
import { fillFeed } from '../../test/server/community/seeds.ts';
import { CommunityViews } from '../../test/server/community/views.ts';
import { TestServer } from '../../test/server/testServer.ts';
import { findChromium, provideChromium } from '../chromium.mjs';
import { APP } from './build.ts';
import { compareScrolling, countDropped, PHONE, servePlainRows } from './scrolling.ts';
import { report } from './table.ts';

const POSTS = 500;
const ROUNDS = 7;

provideChromium();
const browser = await chromium.launch({ executablePath: findChromium() });
const plain = await servePlainRows();
const server = new TestServer({ app: APP });
await server.listen();
server.openCommunity();
const { community, people } = server;
fillFeed(community, people.ece, POSTS);

const page = await browser.newPage(PHONE);
await signIn(page, server, people.deniz, '/topluluk');
const plainPage = await browser.newPage(PHONE);
const texts = community.posts.map(({ caption }, at) => `${at}. ${caption}`);
await plainPage.addInitScript((all) => Object.assign(window, { texts: all }), texts);

const dropped = { paged: [] as number[], pagedPlain: [] as number[], held: [] as number[], heldPlain: [] as number[] };
async function scrollRows(url: string): Promise<number> {
  await plainPage.bringToFront();
  await plainPage.goto(url);
  await plainPage.getByText(texts.at(-1)!, { exact: true }).waitFor();
  await plainPage.waitForTimeout(1500);
  return countDropped(plainPage, 'up');
}
async function scrollFeed(): Promise<number> {
  await page.bringToFront();
  await page.goto(`${server.url}/topluluk`);
  await page.getByRole('article').first().waitFor();
  await page.waitForTimeout(1500);
  return countDropped(page, 'down');
}

const views = new CommunityViews(community, people.deniz, server.url);
const whole = {
  body: { posts: community.published(people.deniz.id).map((post) => views.post(post)), next_cursor: null },
};
for (let round = 0; round < ROUNDS; round += 1) {
  dropped.pagedPlain.push(await scrollRows(`${plain.url}/?paged`));
  dropped.paged.push(await scrollFeed());
  // All posts in one answer, as after a long way down.
  server.script({ method: 'GET', path: '/community/feed', answer: whole });
  dropped.heldPlain.push(await scrollRows(plain.url));
  dropped.held.push(await scrollFeed());
  server.clearScripts();
}
await browser.close();
await server.close();
await plain.close();

report(
  compareScrolling('posts in pages', dropped.paged, dropped.pagedPlain),
  compareScrolling(`${POSTS} posts on the phone`, dropped.held, dropped.heldPlain),
);
