import { act, configure, fireEvent, render, screen } from '@testing-library/react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { useCall } from '@/calls/core/callStore';
import { useGroupCall } from '@/calls/core/groupCallStore';
import { useApk, useOta } from '@/services/appUpdates';
import { PathInFront } from '@/services/screenInFront';
import type { UpdateInfo } from '@/services/updateRules';
import { setMini } from '@/watch/core/watchStore';
import { UpdateHost } from './UpdateHost';

// The animations that bring the prompt into sight do not run here.
configure({ defaultHidden: true });

const MB = 1_048_576;
const apk = { url: 'https://kafe.example/m.apk', sha256: 'a'.repeat(64), size: 20 * MB };
const offer: UpdateInfo = { version: '2.1.0', code: 201, url: '', apk, changelog: null, mandatory: false };
const ota = { id: null, message: 'Hızlandı', mandatory: false, rollback: false };

const hostOn = (path: string) => (
  <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
    <PathInFront value={path}>
      <UpdateHost />
    </PathInFront>
  </SafeAreaInsetsContext>
);
let goTo: (path: string) => void;

beforeEach(() => {
  useApk.setState(useApk.getInitialState(), true);
  useOta.setState(useOta.getInitialState(), true);
  const { rerender } = render(hostOn('/'));
  goTo = (path) => rerender(hostOn(path));
});

const showApk = (state: Partial<ReturnType<typeof useApk.getState>>) =>
  act(() => useApk.setState({ info: offer, sheet: true, ...state }));
const showOta = (more: object = {}) => act(() => useOta.setState({ sheet: true, info: { ...ota, ...more } }));
const press = (name: string) => fireEvent.click(screen.getByLabelText(name));
const askBack = () => fireEvent.keyUp(document, { key: 'Escape' });

test('the offer of a new build goes first, and hides the other even when it has nothing to show', () => {
  showOta();
  expect(screen.getByText('Güncellemeniz var')).toBeTruthy();
  showApk({});
  expect(screen.getByText('Mirelo 2.0.0 → 2.1.0 · 20,0 MB')).toBeTruthy();
  expect(screen.queryByText('Güncellemeniz var')).toBeNull();
  showApk({ info: null });
  expect(screen.queryByRole('heading')).toBeNull();
});

test('an update that can wait closes by its button, the backdrop and the back request', () => {
  for (const close of [() => press('Sonra'), () => press('Kapat'), askBack]) {
    showOta();
    close();
    expect(useOta.getState().sheet).toBe(false);
  }
});

test('a mandatory update has no way out', () => {
  const noWayOut = () => {
    expect(screen.queryByLabelText('Sonra')).toBeNull();
    expect(screen.queryByLabelText('Kapat')).toBeNull();
    askBack();
    expect(screen.getByRole('heading')).toBeTruthy();
  };
  showOta({ mandatory: true });
  noWayOut();
  showApk({ info: { ...offer, mandatory: true } });
  noWayOut();
});

test('a download tells how far it is, and can only be stopped', () => {
  showApk({ phase: 'downloading', received: 5 * MB, total: 20 * MB });
  expect(screen.getByText('%25 · 5,0 MB / 20,0 MB indiriliyor…')).toBeTruthy();
  expect(screen.getByRole('progressbar').getAttribute('aria-valuenow')).toBe('25');
  askBack();
  expect(useApk.getState().sheet).toBe(true);
  press('Durdur');
  expect(useApk.getState().sheet).toBe(false);

  showApk({ info: { ...offer, mandatory: true }, phase: 'downloading' });
  expect(screen.queryByLabelText('Durdur')).toBeNull();
});

test('a failure is told, with another try', () => {
  showApk({ phase: 'error', error: 'Bağlantı koptu' });
  expect(screen.getByRole('alert').textContent).toBe('Bağlantı koptu');
  expect(screen.getByLabelText('Yeniden dene')).toBeTruthy();
});

test('a prompt goes along to the next screen, but lets a call be answered first', () => {
  const isShown = () => screen.queryByText('Güncellemeniz var') !== null;
  showOta();
  goTo('/arama/9');
  expect(isShown()).toBe(false);
  goTo('/sohbet/4');
  expect(isShown()).toBe(true);
  goTo('/sohbet-bilgi/4');
  expect(isShown()).toBe(true);
});

test.each([
  ['a call', () => useCall.setState({ phase: 'active' }), () => useCall.setState({ phase: 'idle' })],
  ['a group call', () => useGroupCall.setState({ phase: 'active' }), () => useGroupCall.setState({ phase: 'ended' })],
  ['a film', () => setMini(4), () => setMini(null)],
])('a mandatory update waits for the end of %s, on every screen', (_, start, end) => {
  act(start);
  showOta({ mandatory: true });
  expect(screen.queryByText('Güncellemeniz var')).toBeNull();
  act(end);
  expect(screen.getByText('Güncellemeniz var')).toBeTruthy();
});
