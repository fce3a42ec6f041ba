import type { NativeModuleFunctions } from './nativeModule';

/**
 * Null stands for a lookup that finds nothing. A function is run as the lookup itself, so one that
 * throws makes the lookup fail.
 */
function bridge(native: NativeModuleFunctions | null | (() => never)) {
  let found!: typeof import('./mireloNative').MireloNative;
  jest.isolateModules(() => {
    jest.doMock('@/platform/nativeModule', () => ({
      findNativeModule: () => (typeof native === 'function' ? native() : native),
    }));
    found = require('./mireloNative').MireloNative;
  });
  return found;
}

const fail = () => {
  throw new Error('native');
};

test('without the module everything answers with its fallback', async () => {
  const native = bridge(fail);
  expect(native.available).toBe(false);
  expect(native.isPushAvailable()).toBe(false);
  expect(native.areNotificationsEnabled()).toBe(true);
  expect(native.canUseFullScreenIntent()).toBe(true);
  expect(native.moveTaskToBack()).toBe(false);
  expect(native.takeLastCrash()).toBeNull();
  expect(native.getSoundChoices()).toEqual({});
  // Both give the one shared empty subscription, so identity can be compared.
  expect(native.onPush(() => {})).toBe(native.onCallKit(() => {}));
  await expect(native.getPushToken()).rejects.toThrow('Bildirim yalnızca telefon uygulamasında');
  await expect(native.openFile('a', 'b')).rejects.toThrow('Dosya açma yalnızca telefon uygulamasında');
  await expect(native.saveToDownloads('a', 'b', 'c')).rejects.toThrow('Yalnızca telefon uygulamasında');
  await expect(native.downloadApk('a', 'b', 1)).rejects.toThrow('Uygulama içi güncelleme bu sürümde yok');
  // Not 'granted', though `areNotificationsEnabled` falls back to true: the status asks the module
  // and not that fallback.
  await expect(native.getNotificationStatus()).resolves.toBe('undetermined');
});

test('failures that callers branch on pass through, the others turn into the fallback', async () => {
  const refused = Object.assign(new Error('no app'), { code: 'NO_APP' });
  const native = bridge({
    openFile: () => Promise.reject(refused),
    installApk: () => Promise.reject(refused),
    clearAllNotifications: fail,
    setImmersive: fail,
    answerCall: () => Promise.reject(refused),
    // Having the method is not enough: `screenShareSupported` throws, which counts as no.
    prepareScreenShare: () => true,
    screenShareSupported: fail,
  });
  await expect(native.openFile('a', 'b')).rejects.toBe(refused);
  await expect(native.installApk('a')).rejects.toBe(refused);
  expect(() => native.clearAllNotifications()).toThrow('native');
  expect(native.setImmersive(true)).toBe(false);
  await expect(native.answerCall(1)).resolves.toBe(false);
  expect(native.screenShareAvailable).toBe(false);
});

test('an older module lacks what came later', async () => {
  // The method exists but gives undefined, which the fallback replaces; 'beta' is an answer
  // outside the two known ones.
  const native = bridge({ isPushAvailable: () => undefined, getApnsEnvironment: () => 'beta' });
  expect(native.available).toBe(true);
  expect(native.apkUpdatesAvailable).toBe(false);
  expect(native.soundsAvailable).toBe(false);
  expect(native.isPushAvailable()).toBe(false);
  expect(native.getApnsEnvironment()).toBe('production');
  await expect(native.saveToPhotos('a')).rejects.toThrow('Fotoğraflara kaydetme bu cihazda yok');
});

test('arguments arrive in the native form', () => {
  const startRinging = jest.fn(() => true);
  const openNotificationSettings = jest.fn(() => true);
  const native = bridge({ startRinging, openNotificationSettings });
  expect(native.startRinging(12.6)).toBe(true);
  native.openNotificationSettings();
  // 12.6 seconds are rounded to 13.
  expect(startRinging).toHaveBeenCalledWith(13);
  expect(openNotificationSettings).toHaveBeenCalledWith(null);
});
