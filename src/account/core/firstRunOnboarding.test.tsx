/*
 * Checks when the welcome step opens for a new account, by running the hook against a fake clock
 * and counting the calls to `router.push`. Profile and focus come from two variables that the
 * mocks read at each render, so a test changes them and renders again. The session, the invitation
 * and the stored done mark are not mocked here. Each test signs in before it renders, because the
 * done mark belongs to the signed-in account.
 */
import { act, renderHook } from '@testing-library/react';
import { router } from 'expo-router';
import { StrictMode } from 'react';
import type { Me } from '@/api/records/session';
import { useSession } from '@/api/sessionStore';
import { dropPendingInvite, setPendingInvite } from '@/services/inviteStore';
import { useFirstRunOnboarding } from './firstRunOnboarding';

/**
 * Jest lifts `jest.mock` above the imports and lets a factory refer to outer variables only if
 * their names start with `mock`.
 */
let mockProfile: object | undefined;
const mockUseProfile = jest.fn((_wanted: boolean) => ({ data: mockProfile }));
jest.mock('./ownProfile', () => ({ useMyProfile: (wanted: boolean) => mockUseProfile(wanted) }));
let mockFocused = true;
jest.mock('expo-router', () => ({ router: { push: jest.fn() }, useIsFocused: () => mockFocused }));

const pushed = jest.mocked(router.push);
const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms));
/**
 * Each sign-in gets a fresh id. The done mark is stored under the account's id, so a repeated id
 * would find the mark of an earlier test and the step would stay away.
 */
let lastId = 0;

function signInAs(type: 'personal' | 'business'): void {
  lastId += 1;
  const me = { user: { id: lastId }, account: { type } } as unknown as Me;
  act(() => useSession.setState({ me }));
}

beforeEach(() => {
  jest.useFakeTimers();
  pushed.mockClear();
  // One missing part is enough: the photo is there, but `confirmed` is false.
  mockProfile = { confirmed: false, avatar: 'a.png' };
});

test('the welcome step opens once, also when React starts the effect twice', () => {
  signInAs('personal');
  // StrictMode runs the effect, cleans it up and runs it again. The first run takes the done mark
  // and its timer is cleared; the second gets past the mark only because the ref still holds the
  // same profile.
  const tab = () => renderHook(useFirstRunOnboarding, { wrapper: StrictMode });
  const { unmount } = tab();
  wait(349);
  expect(pushed).not.toHaveBeenCalled();
  wait(1);
  expect(pushed.mock.calls).toEqual([['/hosgeldin']]);
  unmount();
  // A new mount starts with an empty ref, so now the stored mark decides and nothing opens.
  tab();
  wait(1000);
  expect(pushed).toHaveBeenCalledTimes(1);
});

test('a tab that is left at once takes the step with it', () => {
  signInAs('personal');
  renderHook(useFirstRunOnboarding).unmount();
  wait(1000);
  expect(pushed).not.toHaveBeenCalled();
});

test('it lets an invitation go first, and comes on the way back', () => {
  signInAs('personal');
  setPendingInvite('abc123');
  const { rerender } = renderHook(useFirstRunOnboarding);
  wait(1000);
  // Dropping the invitation does not start the effect again. Only a change of focus does, hence
  // the way through false and back to true below.
  dropPendingInvite('abc123');
  mockFocused = false;
  rerender();
  wait(1000);
  expect(pushed).not.toHaveBeenCalled();
  mockFocused = true;
  rerender();
  wait(350);
  expect(pushed).toHaveBeenCalledTimes(1);
});

test('it is not for complete profiles, nor for businesses, whose profile is not even fetched', () => {
  signInAs('business');
  renderHook(useFirstRunOnboarding);
  expect(mockUseProfile).toHaveBeenLastCalledWith(false);
  // The business hook is still mounted, so the profile is completed before the account changes to
  // a personal one.
  mockProfile = { confirmed: true, avatar: 'a.png' };
  signInAs('personal');
  renderHook(useFirstRunOnboarding);
  wait(1000);
  expect(pushed).not.toHaveBeenCalled();
});
