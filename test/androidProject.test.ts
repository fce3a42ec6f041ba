import { execFileSync } from 'node:child_process';
import { cpSync, existsSync, mkdtempSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { colors } from '@/ui/theme';

const SOURCES = ['app.config.ts', 'assets', 'babel.config.js', 'index.ts', 'package.json', 'tsconfig.json'];
const RESOURCES = 'android/app/src/main/res';

let folder = '';

/** Generates the Android project as a build does, in a folder of its own. Nothing is downloaded. */
beforeAll(() => {
  folder = mkdtempSync(join(tmpdir(), 'mirelo-android-'));
  for (const source of SOURCES) cpSync(source, join(folder, source), { recursive: true });
  symlinkSync(resolve('node_modules'), join(folder, 'node_modules'), 'junction');
  execFileSync(process.execPath, [resolve('node_modules/expo/bin/cli'), 'prebuild', '-p', 'android', '--no-install'], {
    cwd: folder,
    env: {
      ...process.env,
      EXPO_OFFLINE: '1',
      CI: '1',
      MIRELO_SITE: 'https://kafe.example',
      MIRELO_UPDATES: 'https://kafe.example/paketler',
    },
  });
}, 120_000);

afterAll(() => rmSync(folder, { recursive: true, force: true }));

const read = (file: string) => readFileSync(join(folder, file), 'utf8');
const parse = (xml: string) => new DOMParser().parseFromString(xml, 'text/xml');
const manifest = () => parse(read('android/app/src/main/AndroidManifest.xml'));
const attributes = (root: ParentNode, selector: string, name: string) =>
  [...root.querySelectorAll(selector)].map((element) => element.getAttribute(name));

/** What the phone is asked for in the end: the project's own permissions and those that packages bring along. */
function permissions(): string[] {
  const asked = new Set<string>();
  const packages = Object.keys(JSON.parse(read('package.json')).dependencies);
  for (const name of packages) {
    const file = `node_modules/${name}/android/src/main/AndroidManifest.xml`;
    if (!existsSync(file)) continue;
    for (const one of attributes(parse(readFileSync(file, 'utf8')), 'uses-permission', 'android:name')) asked.add(one!);
  }
  for (const element of manifest().querySelectorAll('uses-permission')) {
    const name = element.getAttribute('android:name')!;
    if (element.getAttribute('tools:node') === 'remove') asked.delete(name);
    else asked.add(name);
  }
  return [...asked].map((name) => name.replace('android.permission.', '')).sort();
}

test('it asks for what its features use, and for nothing else', () => {
  expect(permissions()).toEqual([
    'ACCESS_NETWORK_STATE',
    'BLUETOOTH',
    'BLUETOOTH_CONNECT',
    'CAMERA',
    'FOREGROUND_SERVICE',
    'FOREGROUND_SERVICE_CAMERA',
    'FOREGROUND_SERVICE_MEDIA_PROJECTION',
    'FOREGROUND_SERVICE_MICROPHONE',
    'INTERNET',
    'MODIFY_AUDIO_SETTINGS',
    'POST_NOTIFICATIONS',
    'RECORD_AUDIO',
    'VIBRATE',
    'WAKE_LOCK',
    // Saving a photo or a document, up to Android 9.
    'WRITE_EXTERNAL_STORAGE',
  ]);
});

test('the start picture is the logo on the app’s ground, and stays until the app says so', () => {
  expect(read(`${RESOURCES}/values/colors.xml`)).toContain(`"splashscreen_background">${colors.bg}<`);
  expect(read(`${RESOURCES}/values/styles.xml`)).toContain('@drawable/splashscreen_logo');
  expect(read('android/app/src/main/java/com/mirelo/app/MainActivity.kt')).toContain('SplashScreenManager.register');
});

test('a server in the shop’s own network can be reached without a certificate', () => {
  expect(attributes(manifest(), 'application', 'android:usesCleartextTraffic')).toEqual(['true']);
});

test('a change goes out once, whatever becomes of its connection', () => {
  const application = read('android/app/src/main/java/com/mirelo/app/MainApplication.kt');
  expect(application).toMatch(/setOkHttpClientFactory \{.*isOneShot\(\) = true.*\.method\(request\.method, once\)/s);
  // Then nobody gets past an address of the server that cannot be reached.
  expect(application).not.toContain('retryOnConnectionFailure(false)');
});

test('no backup takes the session to another place', () => {
  expect(attributes(manifest(), 'application', 'android:allowBackup')).toEqual(['false']);
});

test('links of the web site open the app where it has the page, and only there', () => {
  const pages = [...manifest().querySelectorAll('intent-filter[android\\:autoVerify="true"] > data')];
  const opens = (path: string) =>
    pages.some((page) => {
      if (page.getAttribute('android:host') !== 'kafe.example') return false;
      const prefix = page.getAttribute('android:pathPrefix');
      return prefix === null ? page.getAttribute('android:path') === path : path.startsWith(prefix);
    });
  expect(['/t/abc123', '/mesajlar', '/topluluk/p/5', '/@ali', '/alan/4'].filter((path) => !opens(path))).toEqual([]);
  expect(['/', '/uygulama', '/yasal/gizlilik', '/mesajlar/5/ekler/7'].filter(opens)).toEqual([]);
});

test('an app that Android has ended opens the link that was tapped now, and not the one of its last start', () => {
  const activity = read('android/app/src/main/java/com/mirelo/app/MainActivity.kt');
  expect(activity).toMatch(/fun onNewIntent\(intent: Intent\) \{[^}]*setIntent\(intent\)/);
  expect(activity).toMatch(/fun onCreate\([^}]*savedInstanceState != null[^}]*intent\.data = null\s+super\.onCreate/);
});

test('newer script bundles come from the named address, for this version only', () => {
  const settings = Object.fromEntries(
    [...manifest().querySelectorAll('meta-data')].map((one) => [
      one.getAttribute('android:name')!.replace('expo.modules.updates.', ''),
      one.getAttribute('android:value'),
    ]),
  );
  expect(settings).toMatchObject({ ENABLED: 'true', EXPO_UPDATE_URL: 'https://kafe.example/paketler' });
  expect(read(`${RESOURCES}/values/strings.xml`)).toMatch(/"expo_runtime_version"[^>]*>2\.0\.0</);
});

test('the app is dark whatever the phone is set to', () => {
  expect(read(`${RESOURCES}/values/strings.xml`)).toMatch(/"expo_system_ui_user_interface_style"[^>]*>dark</);
});

test('a phone that is set to Arabic does not turn the Turkish screens from right to left', () => {
  expect(attributes(manifest(), 'application', 'android:supportsRtl')).toEqual(['false']);
});

test('larger letters, another language or a keyboard leave the open screen as it is', () => {
  const [changes] = attributes(manifest(), 'activity', 'android:configChanges');
  expect(changes!.split('|')).toEqual(
    expect.arrayContaining(['fontScale', 'locale', 'layoutDirection', 'keyboard', 'navigation', 'uiMode']),
  );
});
