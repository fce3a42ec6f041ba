import {
  addressInfo,
  hostOf,
  isLoginHost,
  isWebUrl,
  messageFromSession,
  navDecision,
  needsSiteConfirm,
} from './siteRules';

test.each([
  [' https://Film.Example.:8443/a', 'film.example'],
  ['https://ad:parola@film.example?x', 'film.example'],
  ['https://netflix.com@kotu.example/', 'kotu.example'],
  ['https://kotu.example\\@netflix.com/', 'kotu.example'],
  ['http://[::1]:80/', '[::1]'],
  ['https:///yol', null],
  ['netflix.com', null],
])('the host of %s is %s', (address, host) => {
  expect(hostOf(address)).toBe(host);
});

test('known sites open without a question, and only web addresses open at all', () => {
  expect(['https://www.netflix.com/x', 'https://film.example', 'netflix.com'].map(needsSiteConfirm)).toEqual([
    ...[false, true, true],
  ]);
  const hostile = [
    'javascript://netflix.com/%0aalert(1)',
    'file://netflix.com/etc',
    'intent://netflix.com',
    'https://',
  ];
  expect(['http://film.example', ...hostile].map(isWebUrl)).toEqual([true, false, false, false, false]);
  expect(['tv.mubi.com', 'tabii.com', null].map(isLoginHost)).toEqual([true, false, false]);
});

test.each([
  ['https://a.example', true, 'allow'],
  ['about:blank', undefined, 'allow'],
  ['data:text/html,x', false, 'allow'],
  ['data:text/html,x', undefined, 'block'],
  [' MAILTO:a@b.example', true, 'external'],
  ['tel:112', false, 'block'],
  ['javascript:alert(1)', true, 'block'],
  ['intent://x#Intent;end', true, 'block'],
  ['yol', true, 'block'],
])('%s, top frame %s: %s', (address, isTopFrame, decision) => {
  expect(navDecision(address, isTopFrame)).toBe(decision);
});

test('only pages of the session’s own site are listened to', () => {
  const prime = 'https://www.primevideo.com/film';
  expect(messageFromSession('https://www.amazon.com', prime)).toBe(true);
  expect(messageFromSession('https://primevideo.com.example', prime)).toBe(false);
  expect(messageFromSession('https://oynat.film.example', 'https://www.film.example/a')).toBe(true);
  expect(messageFromSession('https://example', 'https://film.example')).toBe(false);
  expect(messageFromSession('null', 'https://film.example')).toBe(false);
});

test('the address bar warns of insecure pages and of other sites', () => {
  const site = 'https://www.netflix.com';
  expect(addressInfo('', site)).toEqual({ host: 'netflix.com', secure: true, warn: false, reason: null });
  expect(addressInfo('https://kotu.example', site)).toMatchObject({ host: 'kotu.example', reason: 'left' });
  expect(addressInfo('https://b.example', 'https://a.example')).toMatchObject({ warn: false });
  expect(addressInfo('http://www.netflix.com', site)).toMatchObject({ secure: false, reason: 'insecure' });
  expect(addressInfo('about:blank', site)).toMatchObject({ host: 'about', secure: true, warn: false });
});
