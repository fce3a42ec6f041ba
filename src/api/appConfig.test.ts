/** @jest-environment node */
import { appVersion, DEFAULT_SERVER, deviceInfo, installId, normalizeServer } from './appConfig';
import { clientId, makeInstallId, tempId } from './ids';
import { getJSON, kv } from './storage';

const mockDevice = { manufacturer: null as string | null, model: null as string | null };
jest.mock('@/platform/appFacts', () => ({
  installedVersion: () => null,
  installedBuild: () => null,
  configuredVersion: () => '3.1.0',
  configuredExtra: () => ({ server: 'https://mirelo.example', versionCode: 200 }),
}));
jest.mock('@/platform/device', () => ({
  deviceManufacturer: () => mockDevice.manufacturer,
  deviceModel: () => mockDevice.model,
}));

test.each([
  ['   ', DEFAULT_SERVER],
  [' DeMo ', 'demo'],
  ['localhost:8000/', 'http://localhost:8000'],
  ['Localhost', 'https://Localhost'],
  ['192.168.1.4:80/api/mobile/v1/', 'http://192.168.1.4:80'],
  ['127.0.0.1', 'http://127.0.0.1'],
  ['10.0.2.2', 'http://10.0.2.2'],
  ['172.15.0.1', 'https://172.15.0.1'],
  ['172.16.0.1', 'http://172.16.0.1'],
  ['172.31.0.1', 'http://172.31.0.1'],
  ['172.32.0.1', 'https://172.32.0.1'],
  ['10.kafe.example', 'https://10.kafe.example'],
  ['localhost.kafe.example', 'https://localhost.kafe.example'],
  ['127.0.0.1:x@kafe.example', 'https://127.0.0.1:x@kafe.example'],
  ['HTTP://kafe.example/', 'HTTP://kafe.example'],
  ['kafe.example/API/mobile/V1//', 'https://kafe.example'],
])('keeps the typed server %j as %j', (typed, kept) => {
  expect(normalizeServer(typed)).toBe(kept);
});

test('presents the device by a name that fits', () => {
  expect(deviceInfo()).toEqual({ name: 'Android telefon', platform: 'android', app_version: appVersion });
  expect(appVersion).toBe('3.1.0');
  Object.assign(mockDevice, { manufacturer: 'Marka', model: 'm'.repeat(70) });
  expect(deviceInfo().name).toBe(`Marka ${'m'.repeat(54)}`);
});

test('keeps the install id and repairs a damaged one', () => {
  const id = installId();
  expect(id).toMatch(/^[0-9a-f]{32}$/);
  expect(installId()).toBe(id);
  kv.set('install.id', 'iki parça');
  expect(installId()).not.toContain(' ');
  kv.set('install.id', 'eski-id.1');
  expect(installId()).toBe('eski-id.1');
});

test('makes ids of the stated forms', () => {
  expect(clientId()).toMatch(/^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/);
  expect(makeInstallId()).toMatch(/^[0-9a-f]{32}$/);
  expect([tempId(), tempId(), tempId()]).toEqual([-1, -2, -3]);
});

test('reads damaged settings as the fallback', () => {
  for (const text of ['', '{"a":']) {
    kv.set('x', text);
    expect(getJSON('x', 'yedek')).toBe('yedek');
  }
});
