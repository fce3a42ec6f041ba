/*
 * Checks that the permission screen closes after registration, but only if it is still in front by
 * then. Registration is a promise that the test settles by hand, so the user can leave in between.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { safeBack } from '@/services/backNavigation';
import { registerPush } from '../core/pushRegistration';
import BildirimIzni from './BildirimIzni';

/**
 * Read anew at each `isFocused` call, so it can change after the tap.
 */
let mockInFront = true;
jest.mock('expo-router', () => ({ useNavigation: () => ({ isFocused: () => mockInFront }) }));
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));
jest.mock('@/services/backNavigation', () => ({ safeBack: jest.fn() }));
// Notifications count as off, which keeps the asking button on the screen.
jest.mock('@/platform/mireloNative', () => ({
  MireloNative: { areNotificationsEnabled: () => false, canUseFullScreenIntent: () => true },
}));
jest.mock('../core/pushRegistration', () => ({
  requestNotificationPermission: async () => true,
  registerPush: jest.fn(),
}));

test.each([
  ['the screen closes once the phone is registered', true, 1],
  ['whoever has left before the server answered is not sent back once more', false, 0],
])('%s', async (_, stays, wentBack) => {
  jest.mocked(safeBack).mockClear();
  mockInFront = true;
  let answer = () => {};
  jest.mocked(registerPush).mockReturnValue(new Promise((resolve) => (answer = () => resolve({ ok: true }))));
  render(<BildirimIzni />);
  // Permission is granted here, and the screen is left waiting for the registration.
  await act(async () => fireEvent.click(screen.getByText('İzin ver')));
  mockInFront = stays;
  // The async `act` lets everything behind the answer run before the count is checked.
  await act(async () => answer());
  expect(safeBack).toHaveBeenCalledTimes(wentBack);
});
