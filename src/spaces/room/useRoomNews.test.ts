import { renderHook } from '@testing-library/react';
import { AccessibilityInfo } from 'react-native';
import type { SpaceMessage } from '@/api/records/spaces';
import { useReadOut } from './useRoomNews';

let mockFocused = true;
jest.mock('expo-router', () => ({ useIsFocused: () => mockFocused }));

const message = (id: number, fields: Partial<SpaceMessage> = {}) =>
  ({ id, kind: 'text', body: `Mesaj ${id}`, user: { id: 2, name: 'Mert' }, mine: false, ...fields }) as SpaceMessage;

test('what others write in the room in front is read out once', () => {
  const said = jest.spyOn(AccessibilityInfo, 'announceForAccessibility').mockReturnValue(undefined);
  const shown = [message(1), message(2)];
  const { rerender } = renderHook(() => useReadOut([...shown]));
  const add = (...more: SpaceMessage[]) => {
    shown.push(...more);
    rerender();
  };
  add(message(3, { mine: true }), message(-1, { mine: true }));
  add(message(4));
  add();
  mockFocused = false;
  add(message(5));
  mockFocused = true;
  add();
  add(message(6, { kind: 'voice', body: null }));
  add(message(7, { user: null, bot: 'SkorBot' }));
  expect(said.mock.calls.flat()).toEqual(['Mert: Mesaj 4', 'Mert: Sesli mesaj', 'SkorBot: Mesaj 7']);
});
