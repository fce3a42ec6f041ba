/*
 * Checks that a report target survives the untyped route parameters, and that the number of unseen
 * decided reports stays with its owner.
 */
import type { Me } from '@/api/records/session';
import { useSession } from '@/api/sessionStore';
import { bumpReportUnseen, setReportUnseen, targetFromParams, useReportUnseen } from './reportTarget';

// An id must be a number above zero, so `0` and `abc` become undefined. Of a repeated parameter
// the first counts, and a missing name is replaced according to the kind.
test.each([
  [
    { t: 'user', u: '0' },
    { type: 'user', userId: undefined, name: 'Kullanıcı', avatar: null },
  ],
  [
    { t: 'group', c: ['6', '7'] },
    { type: 'group', conversationId: 6, name: 'Grup' },
  ],
  [
    { t: 'page', id: 'abc', ad: 'Moda' },
    { type: 'page', targetId: undefined, name: 'Moda' },
  ],
])('the target %j is read back', (params, target) => {
  expect(targetFromParams(params)).toMatchObject(target);
});

test('a foreign kind is no target', () => expect(targetFromParams({ t: 'constructor' })).toBeNull());

test('each person of a phone has their own number of decided reports', () => {
  const signIn = (id: number | null) => useSession.setState({ me: id === null ? null : ({ user: { id } } as Me) });
  const unseen = () => useReportUnseen.getState().n;
  signIn(1);
  // 1.7 is rounded down to 1 and the bump makes it 2. Signing out shows 0 but keeps the stored 2,
  // which only person 1 gets back.
  setReportUnseen(1.7);
  bumpReportUnseen();
  signIn(null);
  expect(unseen()).toBe(0);
  signIn(1);
  expect(unseen()).toBe(2);
  signIn(2);
  expect(unseen()).toBe(0);
});
