/*
 * Runs the update logic against a mocked native module, a mocked server answer and spied bundle
 * functions, and reads the outcome from the two stores and the error log. Stores, snooze and log
 * outlive a test, so the outer beforeEach sets them back first. Time is faked, which lets the
 * tests step over the 20-hour snooze, the one-second error state and the three-hour schedule. The
 * cases lead from the offer of a new build through its download and installation to script bundles
 * fetched over the air, and end with the timers that start both checks.
 */
import { AppState } from 'react-native';
import * as apiFactory from '@/api/apiFactory';
import { useSession } from '@/api/sessionStore';
import { kv } from '@/api/storage';
import { openAddress } from '@/platform/links';
import type { ApkFile, ApkProgress } from '@/platform/mireloNative';
import { MireloNative } from '@/platform/mireloNative';
import { bundleUpdates } from '@/platform/updates';
import {
  applyOta,
  checkApk,
  checkOta,
  installApk,
  laterApk,
  laterOta,
  openInstallPermission,
  startApk,
  useApk,
  useOta,
  wireUpdateChecks,
} from './appUpdates';
import { readErrors } from './errorLog';

// The running build is 200, so the 201 offered below counts as newer and a file with 200 does not.
jest.mock('@/api/appConfig', () => ({ ...jest.requireActual('@/api/appConfig'), appBuild: '200' }));
jest.mock('@/platform/links', () => ({ openAddress: jest.fn(async () => {}) }));
jest.mock('@/platform/mireloNative', () => ({
  MireloNative: {
    apkUpdatesAvailable: true,
    canInstallApks: jest.fn(),
    openInstallPermissionSettings: jest.fn(),
    downloadApk: jest.fn(),
    cancelApkDownload: jest.fn(),
    installApk: jest.fn(),
    onApkProgress: jest.fn(),
  },
}));

const native = jest.mocked(MireloNative);
const MB = 1_048_576;
const HOUR = 3_600_000;
const app = {
  latest_code: 201,
  apk_url: 'https://kafe.example/mirelo.apk',
  apk_sha256: 'a'.repeat(64),
  apk_size: 20 * MB,
};
const config = jest.fn(async (): Promise<unknown> => ({ app }));
/**
 * Passes all three checks of a downloaded file: package name, signer, and 201 > 200. Tests spoil
 * one field at a time.
 */
const file: ApkFile = { path: '/cache/m.apk', packageName: 'com.mirelo.app', sameSigner: true, versionCode: 201 };
/**
 * The update code tells a cancelled download or a missing permission from a real failure by the
 * error's code, not by its message.
 */
const failure = (code: string) => Object.assign(new Error(code), { code });
const phase = () => useApk.getState().phase;
const newestError = () => readErrors()[0]?.message;

beforeEach(() => {
  // The fake clock also drives Date.now(), on which the snooze and the time of the last check
  // depend.
  jest.useFakeTimers();
  jest.clearAllMocks();
  // A snooze left by an earlier test would keep the prompt for build 201 closed in the next one.
  kv.remove('mirelo.apkSnooze');
  kv.remove('errors.log');
  useSession.setState({ demo: false, server: 'https://kafe.example' });
  useApk.setState(useApk.getInitialState(), true);
  useOta.setState(useOta.getInitialState(), true);
  config.mockResolvedValue({ app });
  jest.spyOn(apiFactory, 'apiFor').mockReturnValue({ config } as never);
  jest.replaceProperty(bundleUpdates, 'isPage', false);
  native.canInstallApks.mockReturnValue(true);
  native.downloadApk.mockResolvedValue(file);
  native.installApk.mockResolvedValue(undefined);
  native.onApkProgress.mockReturnValue({ remove: jest.fn() });
});
afterEach(() => {
  jest.restoreAllMocks();
  jest.useRealTimers();
});

test('a check belongs to no account: a sign-out does not interrupt it', async () => {
  // Holds the server's answer back until the token has changed, so the sign-out falls in the
  // middle of the check.
  const answer = Promise.withResolvers<unknown>();
  config.mockReturnValueOnce(answer.promise);
  useSession.setState({ token: 'mine' });
  const check = checkApk();
  useSession.setState({ token: null });
  answer.resolve({ app });
  await expect(check).resolves.toMatchObject({ code: 201 });
});

describe('a new build', () => {
  test('is offered until it is put off, again after 20 hours, and always when asked for', async () => {
    await checkApk();
    expect(useApk.getState()).toMatchObject({ sheet: true, info: { code: 201 } });
    laterApk();
    // Putting a build off closes the prompt but does not hide the build: the check still returns
    // it.
    expect(await checkApk()).toMatchObject({ code: 201 });
    expect(useApk.getState().sheet).toBe(false);
    await checkApk(true);
    expect(useApk.getState().sheet).toBe(true);
    // Closed directly, because laterApk would start a new snooze and move its end.
    useApk.setState({ sheet: false });
    // The snooze holds while less than 20 hours have passed, so at exactly 20 hours it is over.
    jest.advanceTimersByTime(20 * HOUR);
    await checkApk();
    expect(useApk.getState().sheet).toBe(true);
  });

  test('that is newer than the one put off, or mandatory, is offered at once', async () => {
    await checkApk();
    laterApk();
    // The snooze is stored for code 201 and compared for equality, so it does not cover 202.
    config.mockResolvedValue({ app: { ...app, latest_code: 202 } });
    await checkApk();
    expect(useApk.getState().sheet).toBe(true);
    laterApk();
    config.mockResolvedValue({ app: { ...app, latest_code: 202, mandatory: true } });
    await checkApk();
    // Has no effect on a mandatory build: laterApk returns before it stores a snooze or closes the
    // prompt.
    laterApk();
    expect(useApk.getState().sheet).toBe(true);
  });

  test('is forgotten when the server takes it back, and stays when the server does not answer', async () => {
    await checkApk();
    // A failed request says nothing about the build, so the known offer is kept, although the
    // check itself returns null.
    config.mockRejectedValueOnce(new Error('offline'));
    expect(await checkApk()).toBeNull();
    expect(useApk.getState().info).not.toBeNull();
    config.mockResolvedValue({});
    expect(await checkApk()).toBeNull();
    expect(useApk.getState()).toMatchObject({ info: null, sheet: false });
  });

  test('is had in a browser by loading the page again, which is never demanded', async () => {
    jest.replaceProperty(bundleUpdates, 'isPage', true);
    const restart = jest.spyOn(bundleUpdates, 'restart').mockResolvedValue();
    config.mockResolvedValue({ app: { ...app, mandatory: true } });
    await checkApk();
    expect(useApk.getState()).toMatchObject({ sheet: true, info: { apk: null, mandatory: false } });
    await startApk();
    expect(restart).toHaveBeenCalled();
    expect(native.downloadApk).not.toHaveBeenCalled();
    // The site may still have the old version.
    await checkApk();
    // startApk put build 201 off before it restarted the page, so the same offer does not open
    // again at once.
    expect(useApk.getState().sheet).toBe(false);
  });

  test('is not looked for in the demo', async () => {
    useSession.setState({ demo: true });
    expect(await checkApk(true)).toBeNull();
    expect(config).not.toHaveBeenCalled();
    // The demo returns before the time of the check is noted, even when the check is forced.
    expect(useApk.getState().lastCheck).toBe(0);
  });
});

describe('the download', () => {
  // Without a known build startApk would return at once.
  beforeEach(() => checkApk());

  test('shows its progress, is verified and goes on to the installer', async () => {
    let tell!: (progress: ApkProgress) => void;
    const remove = jest.fn();
    native.onApkProgress.mockImplementation((listener) => {
      tell = listener;
      return { remove };
    });
    // Not awaited: startApk runs up to the native download call in one go, so the phase and the
    // listener are already set on the next line.
    const started = startApk();
    expect(useApk.getState()).toMatchObject({ phase: 'downloading', received: 0, total: 20 * MB });
    // A total of 0 means that the size is not known from the download, and the size from the
    // server's answer is kept.
    tell({ received: 5, total: 0 });
    expect(useApk.getState()).toMatchObject({ received: 5, total: 20 * MB });
    // A second start during the download returns without doing anything, which is why one native
    // call is expected below.
    await startApk();
    await started;
    expect(native.downloadApk.mock.calls).toEqual([[app.apk_url, app.apk_sha256, app.apk_size]]);
    expect(native.installApk).toHaveBeenCalledWith(file.path);
    expect(phase()).toBe('installing');
    expect(remove).toHaveBeenCalledTimes(1);
  });

  test.each([
    [{ packageName: 'com.other.app' }, 'İndirilen dosya Mirelo uygulamasının imzasını taşımıyor; kurulmadı.'],
    [{ sameSigner: false }, 'İndirilen dosya Mirelo uygulamasının imzasını taşımıyor; kurulmadı.'],
    [{ versionCode: 200 }, 'Sunucudaki uygulama bu telefondakinden yeni değil.'],
    [{ versionCode: undefined }, 'Sunucudaki uygulama bu telefondakinden yeni değil.'],
  ])('a file with %j is never installed', async (wrong, text) => {
    native.downloadApk.mockResolvedValue({ ...file, ...wrong } as ApkFile);
    await startApk();
    // The file is stored after it has passed verification, so here there is none and installApk
    // returns early.
    await installApk();
    expect(native.installApk).not.toHaveBeenCalled();
    expect(useApk.getState()).toMatchObject({ phase: 'error', error: text, file: null });
    expect(newestError()).toBe('Uygulama güncellemesi indirilemedi');
  });

  test('can be stopped without a trace', async () => {
    let refuse!: (error: Error) => void;
    // The mocked cancel call does not end the download, so the test rejects the promise itself, as
    // a cancelled one.
    native.downloadApk.mockReturnValue(new Promise((_, reject) => (refuse = reject)));
    const started = startApk();
    laterApk();
    expect(native.cancelApkDownload).toHaveBeenCalledTimes(1);
    refuse(failure('CANCELLED'));
    await started;
    expect(useApk.getState()).toMatchObject({ phase: 'idle', received: 0, sheet: false });
    expect(readErrors()).toEqual([]);
  });

  test('without a package the update page opens instead', async () => {
    // A size of 0 leaves the offer without a package, and startApk falls back to the address of
    // the update page.
    config.mockResolvedValue({ app: { ...app, apk_size: 0 } });
    await checkApk();
    await startApk();
    expect(openAddress).toHaveBeenCalledWith('https://kafe.example/uygulama');
    jest.mocked(openAddress).mockRejectedValueOnce(new Error('Bağlantı açılamadı'));
    await startApk();
    expect(useApk.getState().error).toBe('Bağlantı açılamadı');
    expect(native.downloadApk).not.toHaveBeenCalled();
  });

  test('without the permission the file waits, and is not fetched again', async () => {
    native.canInstallApks.mockReturnValue(false);
    await startApk();
    expect(phase()).toBe('permission');
    native.openInstallPermissionSettings.mockReturnValue(true);
    openInstallPermission();
    native.canInstallApks.mockReturnValue(true);
    // Permission can be missing although the check before it said yes. The installer's refusal
    // then leads back to the permission phase, not to an error.
    native.installApk.mockRejectedValueOnce(failure('NEEDS_PERMISSION'));
    // The verified file is still in the store, so this start goes straight to the installer.
    await startApk();
    expect(phase()).toBe('permission');
    expect(native.downloadApk).toHaveBeenCalledTimes(1);
    native.installApk.mockRejectedValueOnce(new Error('broken'));
    await installApk();
    expect(phase()).toBe('error');
    expect(newestError()).toBe('Kurulum başlatılamadı');
  });
});

describe('over the air', () => {
  const manifest = { extra: { mirelo: { message: 'Hızlandı', mandatory: true } } };
  // The fetch gives no id of its own, so the id from the check, such as u1, ends up in the store.
  const service = (check: Awaited<ReturnType<typeof bundleUpdates.check>>, isNew = true) => {
    jest.spyOn(bundleUpdates, 'enabled').mockReturnValue(true);
    jest.spyOn(bundleUpdates, 'check').mockResolvedValue(check);
    jest.spyOn(bundleUpdates, 'fetch').mockResolvedValue({ isNew, id: null });
  };

  test('an update is fetched and its prompt opened; a mandatory one stays open', async () => {
    service({ kind: 'update', id: 'u1', manifest });
    // The phase changes to "checking" before the first wait, so the second call finds the check
    // under way.
    const first = checkOta();
    expect(await checkOta()).toBe('busy');
    expect(await first).toBe('ready');
    laterOta();
    expect(useOta.getState()).toMatchObject({
      phase: 'ready',
      sheet: true,
      info: { id: 'u1', message: 'Hızlandı', mandatory: true, rollback: false },
    });
  });

  test('one that was put off opens again only when asked for', async () => {
    service({ kind: 'update', id: 'u1', manifest: {} });
    await checkOta();
    laterOta();
    // An update that is ready is reported without asking the service again, and its prompt stays
    // as it was.
    expect(await checkOta()).toBe('ready');
    expect(useOta.getState().sheet).toBe(false);
    await checkOta(true);
    expect(useOta.getState().sheet).toBe(true);
    jest.spyOn(bundleUpdates, 'restart').mockRejectedValue(new Error('no'));
    await applyOta();
    expect(useOta.getState().sheet).toBe(false);
    expect(newestError()).toBe('Güncelleme uygulanamadı');
  });

  test('the way back to the installed bundle is offered only when another one runs', async () => {
    service({ kind: 'rollback' });
    // The installed bundle is the one running here, so there is nothing to go back to.
    expect(await checkOta()).toBe('none');
    jest.spyOn(bundleUpdates, 'running').mockReturnValue({ ...bundleUpdates.running(), embedded: false });
    expect(await checkOta()).toBe('ready');
    expect(useOta.getState().info).toMatchObject({ id: null, mandatory: false, rollback: true });
  });

  test('nothing new, an old bundle, a failure', async () => {
    service({ kind: 'none' });
    expect(await checkOta()).toBe('none');
    // The service names an update, but the fetch reports that it is not new, which counts as up to
    // date.
    service({ kind: 'update', id: 'u1', manifest }, false);
    expect(await checkOta()).toBe('none');
    jest.spyOn(bundleUpdates, 'check').mockRejectedValue(new Error('offline'));
    expect(await checkOta()).toBe('error');
    expect(useOta.getState()).toMatchObject({ phase: 'error', error: 'offline' });
    expect(readErrors()[0]).toMatchObject({ kind: 'update', message: 'Güncelleme denetlenemedi', stack: 'offline' });
    // The error phase lasts one second and then gives way to idle, so that the state does not stay
    // stuck on a failure.
    jest.advanceTimersByTime(1000);
    expect(useOta.getState().phase).toBe('idle');
  });
});

describe('the schedule', () => {
  const asked = () => config.mock.calls.length;
  // The async variant also lets promises settle between timers, which the checks need to get past
  // their waits.
  const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);
  let comeBack: () => void;
  let unwire: () => void;

  beforeEach(() => {
    // Catches the listener so that a test can play the user's return to the app by calling
    // comeBack.
    jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
      comeBack = () => listener('active');
      return { remove: jest.fn() } as never;
    });
    unwire = wireUpdateChecks();
  });
  // Clears the timers and the wired flag; with the flag still set, the next test's wiring would do
  // nothing.
  afterEach(() => unwire());

  test('looks after 4 seconds and then every 3 hours, once however often it is wired', async () => {
    // The second wiring returns an empty function, so calling it does not stop the first.
    wireUpdateChecks()();
    await pass(3999);
    expect(asked()).toBe(0);
    await pass(1);
    // The check has just run, so a return to the app does not start another.
    comeBack();
    expect(asked()).toBe(1);
    await pass(3 * HOUR - 10_000);
    expect(asked()).toBe(1);
    // Moves the clock from 10,794 s to 11,414 s, over the ticks at 10,800 s and 11,400 s. The last
    // check was at 4 s, so at the first tick 10,796 s have passed, 4 s short of the three hours;
    // the second tick is past them.
    await pass(620_000);
    expect(asked()).toBe(2);
    unwire();
    await pass(4 * HOUR);
    expect(asked()).toBe(2);
  });

  test('leaves the bundle alone while a new build is offered, even one that was put off', async () => {
    // A bundle check asks this first, so no call means that none was begun.
    const enabled = jest.spyOn(bundleUpdates, 'enabled');
    await checkApk();
    laterApk();
    await pass(4000);
    expect(enabled).not.toHaveBeenCalled();
    config.mockResolvedValue({});
    await pass(4 * HOUR);
    expect(enabled).toHaveBeenCalled();
  });

  test('a return with the permission goes on to install, and the installation can be started again', async () => {
    await checkApk();
    native.canInstallApks.mockReturnValue(false);
    await startApk();
    comeBack();
    expect(phase()).toBe('permission');
    native.canInstallApks.mockReturnValue(true);
    // One return does both steps without a wait: it calls the installer, then sets "installing"
    // back to "ready", since a declined installation is not reported.
    comeBack();
    expect(native.installApk).toHaveBeenCalledTimes(1);
    expect(phase()).toBe('ready');
  });
});
