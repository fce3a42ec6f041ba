// What the phone's native modules answer. Whatever is not here is taken, noted, and answered with nothing.
import config from '../../app.config.ts';
import type { Device } from './device.ts';
import { mayUse } from './offered.ts';
import { type Any, INSETS, type Props, type Screen } from './views.ts';

const silent = () => {};
const allowed = (granted: boolean) => ({
  granted,
  status: granted ? 'granted' : 'denied',
  canAskAgain: granted,
  expires: 'never',
});
const inWords = (permission: string) => (mayUse(permission) ? 'granted' : 'never_ask_again');
const CAMERA = 'android.permission.CAMERA';
const MICROPHONE = 'android.permission.RECORD_AUDIO';
/** The smallest file that passes for a photo. */
const PHOTO = Uint8Array.of(0xff, 0xd8, 0xff, 0xda, 0, 2, 1, 2, 3, 0xff, 0xd9);

/** What the phone tells of its screen. */
export function dimensionsOf({ width, height, density, letters }: Screen): Props {
  const pixels = {
    width: width * density,
    height: height * density,
    scale: density,
    fontScale: letters,
    densityDpi: density * 160,
  };
  return { windowPhysicalPixels: pixels, screenPhysicalPixels: pixels };
}

/** The constants of the framework's modules. */
export function constantsOf({ screen }: Device): Record<string, Props> {
  const { width, height } = screen;
  return {
    PlatformConstants: {
      reactNativeVersion: { major: 0, minor: 88, patch: 2 },
      Version: 35,
      Release: '15',
      uiMode: 'normal',
      Model: 'Phone',
      Brand: 'brand',
      isTesting: false,
      ServerHost: '',
    },
    SourceCode: { scriptURL: 'assets://index.android.bundle' },
    I18nManager: { isRTL: false, doLeftAndRightSwapInRTL: true, localeIdentifier: 'tr_TR' },
    AppState: { initialAppState: 'active' },
    DeviceInfo: { Dimensions: dimensionsOf(screen), isEdgeToEdge: true },
    BlobModule: { BLOB_URI_SCHEME: 'content', BLOB_URI_HOST: 'com.mirelo.app.blobs' },
    StatusBarManager: { HEIGHT: INSETS.top, DEFAULT_BACKGROUND_COLOR: 0 },
    KeyboardController: { keyboardBorderRadius: 0 },
    RNCSafeAreaContext: { initialWindowMetrics: { insets: INSETS, frame: { x: 0, y: 0, width, height } } },
  };
}

/** Answers a request with the same each time, and notes it. */
const noting =
  (device: Device) =>
  (name: string, answer?: Any) =>
  (...given: Any[]) => {
    device.note(name, ...given);
    return device.app.promise(answer);
  };

export const answersOf = (device: Device): Record<string, Props> => ({
  ...frameworkAnswers(device),
  ...packageAnswers(device),
  ...fileAnswers(device),
});

function frameworkAnswers(device: Device): Record<string, Props> {
  const { app, requests } = device;
  const asked = noting(device);
  const answer = (value?: Any) => () => app.promise(value);
  const no = (done: (answer: boolean) => void) => device.later(() => done(false));
  return {
    NativePerformanceCxx: { now: () => performance.now(), mark: silent, measure: silent },
    NativeMicrotasksCxx: { queueMicrotask: (act: () => void) => queueMicrotask(() => device.guard(act)) },
    NativeIdleCallbacksCxx: {
      requestIdleCallback: (act: (deadline: object) => void) => device.schedule(() => act(app.make.object!())),
      cancelIdleCallback: device.unschedule,
    },
    NativeAnimatedModule: {
      queueAndExecuteBatchedOperations: (queue: Any[]) => device.animations.run(Array.from(queue)),
    },
    AppState: {
      getCurrentAppState: (done: (state: Any) => void) =>
        device.later(() => done(app.own({ app_state: device.appState }))),
    },
    IntentAndroid: {
      getInitialURL: answer(device.options.link),
      openURL: asked('openURL', true),
      canOpenURL: answer(true),
      openSettings: asked('openSettings'),
      sendIntent: asked('sendIntent'),
    },
    DeviceEventManager: { invokeDefaultBackPressHandler: () => device.note('leaveApp') },
    DialogManagerAndroid: { showAlert: ({ title, message }: Props) => device.note('alert', title, message) },
    PermissionsAndroid: {
      checkPermission: (name: string) => app.promise(mayUse(name)),
      requestPermission: (name: string) => asked('permission', inWords(name))(name),
      requestMultiplePermissions: (names: string[]) =>
        asked('permission', Object.fromEntries(Array.from(names, (name) => [name, inWords(name)])))(...names),
      shouldShowRequestPermissionRationale: answer(false),
    },
    AccessibilityInfo: {
      isReduceMotionEnabled: no,
      isTouchExplorationEnabled: no,
      isHighTextContrastEnabled: no,
      isInvertColorsEnabled: no,
      isGrayscaleEnabled: no,
      isAccessibilityServiceEnabled: no,
      announceForAccessibility: (text: string) => device.note('say', text),
    },
    Networking: {
      sendRequest: (...request: Parameters<typeof requests.send>) => void requests.send(...request),
      abortRequest: (id: number) => requests.abort(id),
      clearCookies: no,
    },
    ImageLoader: {
      getSize: answer([100, 100]),
      getSizeWithHeaders: answer({ width: 100, height: 100 }),
      prefetchImage: answer(true),
      queryCache: answer({}),
    },
    ShareModule: { share: asked('share', { action: 'sharedAction' }) },
    ExceptionsManager: {
      reportException: ({ message, stack }: Props) => {
        const around = Array.from(stack ?? [], (one) => (one as Props).methodName);
        device.fail('EXCEPTION', message, around.slice(0, 8).join(' < '));
      },
    },
  };
}

function packageAnswers(device: Device): Record<string, Props> {
  const { app, secrets, tree, keyboard } = device;
  const answer = (value?: Any) => () => app.promise(value);
  return {
    KeyboardController: {
      dismiss: () => keyboard.hide(),
      setFocusTo: (to: string) => to === 'current' && device.focused && keyboard.show(),
      viewPositionInWindow: (tag: number) => app.promise(tree.placeOf(tree.viewOf(tag))),
    },
    ExpoSecureStore: {
      getValueWithKeyAsync: (key: string) => {
        device.asksEarly ||= !device.hasRun;
        return app.promise(secrets.get(key));
      },
      setValueWithKeyAsync: (value: string, key: string) => app.promise(void secrets.set(key, value)),
      deleteValueWithKeyAsync: (key: string) => app.promise(void secrets.delete(key)),
    },
    ExpoUpdates: {
      isEnabled: false,
      isEmbeddedLaunch: false,
      isEmergencyLaunch: false,
      manifest: app.make.object!(),
      manifestString: undefined,
      commitTime: null,
      channel: '',
      runtimeVersion: config.version,
      checkAutomatically: 'ERROR_RECOVERY_ONLY',
      shouldDeferToNativeForAPIMethodAvailabilityInDevelopment: false,
    },
    ExponentConstants: {
      manifest: JSON.stringify(config),
      executionEnvironment: 'bare',
      statusBarHeight: INSETS.top,
      deviceName: 'Phone',
      isHeadless: false,
      systemFonts: app.own([]),
      platform: app.own({ android: {} }),
    },
    ExpoApplication: {
      applicationName: config.name,
      applicationId: config.android?.package,
      nativeApplicationVersion: config.version,
      nativeBuildVersion: String(config.android?.versionCode),
    },
    ExpoClipboard: {
      setStringAsync: (text: string) => {
        device.clipboard = text;
        return app.promise(true);
      },
      getStringAsync: () => app.promise(device.clipboard),
      hasStringAsync: () => app.promise(device.clipboard !== ''),
    },
    ExpoAudio: {
      requestRecordingPermissionsAsync: answer(allowed(mayUse(MICROPHONE))),
      getRecordingPermissionsAsync: answer(allowed(mayUse(MICROPHONE))),
    },
  };
}

function fileAnswers(device: Device): Record<string, Props> {
  const { app, storage } = device;
  const asked = noting(device);
  const answer = (value?: Any) => () => app.promise(value);
  const places = {
    cacheDirectory: 'file:///cache/',
    documentDirectory: 'file:///files/',
    bundleDirectory: 'asset:///',
  };
  /** The picker gives a copy of the photo. */
  const photoFrom = (source: string) => (options: Props) => {
    const uri = storage.write(`file:///cache/ImagePicker/${crypto.randomUUID()}.jpeg`, PHOTO);
    const facts = { fileName: 'IMG_1.jpg', fileSize: PHOTO.length, mimeType: 'image/jpeg', type: 'image' };
    const nothing = { duration: null, assetId: null, exif: null, base64: null };
    const assets = [{ uri, width: 1200, height: 900, ...facts, ...nothing }];
    return asked(source, { canceled: false, assets })({ ...options });
  };
  const report = {
    uri: 'content://com.android.providers.media.documents/document/document%3A1',
    name: 'Ağustos raporu.pdf',
    size: 2048,
    mimeType: 'application/pdf',
    lastModified: Date.now(),
  };
  return {
    ExponentImagePicker: {
      requestCameraPermissionsAsync: answer(allowed(mayUse(CAMERA))),
      requestMediaLibraryPermissionsAsync: answer(allowed(true)),
      launchImageLibraryAsync: photoFrom('gallery'),
      launchCameraAsync: photoFrom('camera'),
      getPendingResultAsync: answer(),
    },
    ExpoDocumentPicker: { getDocumentAsync: asked('document', { canceled: false, assets: [report] }) },
    ExpoSharing: { shareAsync: asked('shareFile') },
    FileSystem: {
      ...places,
      downloadFileAsync: async (url: string, to: { uri: string }, options?: Props) => {
        const { status, bytes } = await device.requests.load(url, { headers: { ...options?.headers } });
        // As the package words it.
        if (status >= 400) throw app.error(`Unable to download a file: response has status: ${status}`);
        return storage.write(to.uri, bytes);
      },
      cancelDownloadAsync: silent,
    },
    ExponentFileSystem: { ...places, getInfoAsync: answer({ exists: false, isDirectory: false }) },
  };
}
