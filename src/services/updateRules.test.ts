import type { ServerAppBlock } from '@/api/records/session';
import { availableUpdate, dueForCheck, otaExtra, parseBuild, progressRatio } from './updateRules';

const SITE = 'https://mirelo.example';
const SHA = 'ab'.repeat(32);
const app: ServerAppBlock = {
  latest_code: 201,
  latest_version: '2.1.0',
  apk_url: 'HTTPS://kafe.example/mirelo.apk',
  apk_sha256: SHA.toUpperCase(),
  apk_size: 10,
  changelog: '  Yeni  ',
  mandatory: true,
};
const offer = (more: object, running: number | string = 200, server = 'https://kafe.example//') =>
  availableUpdate({ ...app, ...more } as ServerAppBlock, running, server, SITE);

test('a newer build is offered with its package', () => {
  expect(offer({})).toEqual({
    version: '2.1.0',
    code: 201,
    url: 'https://kafe.example/uygulama',
    apk: { url: 'HTTPS://kafe.example/mirelo.apk', sha256: SHA, size: 10 },
    changelog: 'Yeni',
    mandatory: true,
  });
});

test.each([
  ['the same build', {}, '201'],
  ['an unknown running build', {}, ''],
  ['a build number as text', { latest_code: '300' }, 200],
  ['no build number', { latest_code: null }, 200],
])('%s is no offer', (_, more, running) => expect(offer(more, running)).toBeNull());

test.each([
  { apk_sha256: SHA.slice(1) },
  { apk_sha256: `${SHA}0` },
  { apk_size: 0 },
  { apk_size: '10' },
  { apk_url: 'https://kafe.example/a b.apk' },
  { apk_url: 'file:///sdcard/mirelo.apk' },
])('a package with %j is not fetched inside the app', (more) => expect(offer(more)).toMatchObject({ apk: null }));

test('what is missing has its own reading', () => {
  const bare = { latest_version: undefined, changelog: ' \n', mandatory: 'true' };
  expect(offer(bare, 200, 'demo')).toMatchObject({
    version: '',
    changelog: null,
    mandatory: false,
    url: `${SITE}/uygulama`,
  });
});

test.each([
  [
    undefined,
    { message: 'Hata düzeltmeleri ve iyileştirmeler.', mandatory: false, appVersion: null, channel: 'production' },
  ],
  [
    { extra: { mirelo: { message: ` ${'x'.repeat(500)}`, mandatory: true, appVersion: '2.1.0', channel: 'beta' } } },
    { message: 'x'.repeat(480), mandatory: true, appVersion: '2.1.0', channel: 'beta' },
  ],
  [
    { extra: { mirelo: { message: '  ', mandatory: 1 } } },
    { message: 'Hata düzeltmeleri ve iyileştirmeler.', mandatory: false },
  ],
])('the manifest %j', (manifest, extra) => expect(otaExtra(manifest)).toMatchObject(extra));

test('build numbers, due checks and progress', () => {
  expect(['205-beta', 12.5, 0, '-3', 'x', null].map(parseBuild)).toEqual([205, 12.5, null, null, null, null]);
  expect([dueForCheck(0, 5, 10), dueForCheck(1, 10, 10), dueForCheck(1, 11, 10)]).toEqual([true, false, true]);
  expect([progressRatio(5, 0), progressRatio(-1, 10), progressRatio(5, 20), progressRatio(12, 10)]).toEqual([
    null,
    null,
    0.25,
    1,
  ]);
});
