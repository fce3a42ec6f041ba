/*
 * Checks on the rendered screen which tab opens first and which choice is stored. The route hook
 * is mocked to read a variable, so changing it and rendering again acts as a new link. The feed,
 * the gate and the spaces are stubbed, while the tab row is the real one and takes the taps.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { kv } from '@/api/storage';
import ToplulukTab from './ToplulukTab';

/**
 * Jest lifts mock factories above the imports and lets them use outer variables only if their
 * names begin with "mock".
 */
let mockParams: { sekme?: string };
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));
jest.mock('expo-router', () => ({ useLocalSearchParams: () => mockParams, router: { push: jest.fn() } }));
jest.mock('../core/communityGate', () => ({ CommunityGate: ({ children }: { children: unknown }) => children }));
jest.mock('../core/communityQueries', () => ({ useCommunityMe: () => ({}) }));
jest.mock('./useSpacesAbove', () => ({ useSpacesAbove: () => false }));
jest.mock('./Feed', () => ({ Feed: () => null }));

const KEY = 'community.feedTab';
const chosen = () => screen.getByRole('tab', { selected: true }).textContent;
const open = async (sekme?: string) => {
  mockParams = { sekme };
  const { rerender } = render(<ToplulukTab />);
  await act(async () => {});
  return (next?: string) => {
    mockParams = { sekme: next };
    rerender(<ToplulukTab />);
  };
};

// Without this, the tab stored by one test would decide how the next one opens.
beforeEach(() => kv.remove(KEY));

// 'constructor' is a name that plain objects inherit; it must not count as a tab.
test.each([
  [undefined, undefined, 'Takip ettiklerin'],
  [undefined, 'yakin', 'Yakınında'],
  [undefined, 'constructor', 'Takip ettiklerin'],
  ['takip', 'kesfet', 'Takip ettiklerin'],
  ['yeni', 'kesfet', 'Keşfet'],
])('opens with the tab of the link (%s), else with the one chosen last (%s)', async (sekme, stored, label) => {
  if (stored) kv.set(KEY, stored);
  await open(sekme);
  expect(chosen()).toBe(label);
});

test('a link turns an open tab, and only a tap decides what the next start opens', async () => {
  const follow = await open();
  follow('kesfet');
  expect(chosen()).toBe('Keşfet');
  expect(kv.getString(KEY)).toBeUndefined();
  fireEvent.click(screen.getByRole('tab', { name: 'Yakınında' }));
  await act(async () => {});
  expect(kv.getString(KEY)).toBe('yakin');
  // The same link stays without effect until another one comes.
  follow('kesfet');
  expect(chosen()).toBe('Yakınında');
});
