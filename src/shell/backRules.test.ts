import {
  type BackDecision,
  type BackInput,
  decideBack,
  exitGuardInitial,
  exitGuardStep,
  isRootPath,
} from './backRules';

test.each([
  ['/mesajlar', true, true, true],
  ['/mesajlar/', true, true, true],
  ['/', true, true, false],
  ['/', true, false, true],
  ['/index', true, false, true],
  ['/mesajlar', true, false, false],
  ['', false, false, true],
  ['/giris', false, false, true],
  ['/karsilama', false, false, true],
  ['/kayit', false, false, false],
])('%s with signed in %s, personal %s is a root: %s', (path, signedIn, personal, root) => {
  expect(isRootPath(path, signedIn, personal)).toBe(root);
});

const press: BackInput = {
  overlay: false,
  pathname: '/sohbet/5',
  signedIn: true,
  personal: false,
  canGoBack: true,
  call: 'idle',
  now: 10_000,
  lastPopAt: 0,
};

test.each<[string, Partial<BackInput>, BackDecision]>([
  ['a screen with history', {}, 'pop'],
  ['right after a step back', { lastPopAt: 9651 }, 'cooldown'],
  ['350 ms after a step back', { lastPopAt: 9650 }, 'pop'],
  ['an overlay above a call', { overlay: true, pathname: '/arama/3', call: 'other' }, 'close-overlay'],
  ['a running call', { pathname: '/arama/3', call: 'other' }, 'minimise-call'],
  ['an ended call', { pathname: '/arama', call: 'ended' }, 'clear-call'],
  ['the call screen without a call', { pathname: '/arama/3' }, 'pop'],
  ['a running call elsewhere', { call: 'other' }, 'pop'],
  ['a name that only begins like the call screen', { pathname: '/aramalar', call: 'other' }, 'pop'],
  ['a root without history', { pathname: '/', canGoBack: false }, 'exit-guard'],
  ['another screen without history', { canGoBack: false }, 'go-home'],
  ['the business root for a personal account', { pathname: '/', personal: true, canGoBack: false }, 'go-home'],
])('back on %s', (_, facts, decision) => {
  expect(decideBack({ ...press, ...facts })).toBe(decision);
});

test('the exit guard lets go at the eighth press in a row', () => {
  const remaining: number[] = [];
  let guard = exitGuardInitial;
  for (let now = 1500; now <= 12_000; now += 1500) {
    const step = exitGuardStep(guard, now);
    remaining.push(step.remaining);
    expect(step.exit).toBe(now === 12_000);
    guard = step.state;
  }
  expect(remaining).toEqual([7, 6, 5, 4, 3, 2, 1, 0]);
  expect(guard).toEqual(exitGuardInitial);
});

test('the exit guard starts again after a pause', () => {
  expect(exitGuardStep({ count: 5, last: 1000 }, 2501)).toMatchObject({ remaining: 7, state: { count: 1 } });
});
