/*
 * Puts one object with a fixed set of operations in front of a native module that may be absent or
 * older. The module is looked up once on import, and the availability flags are worked out then
 * too. A call goes through one of three wrappers, which decide whether to reach the module and
 * what becomes of a missing method, an empty answer or an exception. A few operations also convert
 * their arguments or narrow the answer. Events go around the wrappers: they subscribe on the
 * module directly, or give a subscription that does nothing.
 */
import { findNativeModule } from './nativeModule';

export interface Subscription {
  remove(): void;
}

/** An action that the user took on a call's notice. */
export interface CallAction {
  action: 'stopShare' | 'ended' | 'decline' | 'hangup';
  call?: number;
}

export interface ApkProgress {
  /** Bytes. */
  received: number;
  /** Bytes; 0 or less while the size is unknown. */
  total: number;
}

export interface ApkFile {
  path: string;
  packageName: string;
  /** Signed with the same certificate as the running app. */
  sameSigner: boolean;
  versionCode: number;
}

export interface NativeCrash {
  /** Several lines; those that begin with "thread=" name a thread. */
  text: string;
}

export type SoundChannel = 'mesajlar' | 'aramalar' | 'garson' | 'isletme';
/** The app's own sound, the phone's, or vibration only. */
export type SoundChoice = 'mirelo' | 'sistem' | 'sessiz';
/**
 * A channel may be absent; the fallback is an object without any.
 */
export type SoundChoices = Partial<Record<SoundChannel, SoundChoice>>;

/**
 * 'undetermined' also stands for a status that could not be read or is not one of the other three.
 */
export type NotificationStatus = 'granted' | 'provisional' | 'denied' | 'undetermined';

/** What the native side offers. An installed app may be older than this list. */
interface NativeOperations {
  /**
   * With `never` as the payload, a listener for any payload type fits here. Nothing checks at run
   * time that the event carries that type.
   */
  addListener(event: string, listener: (payload: never) => void): Subscription;

  isPushAvailable(): boolean;
  getPushToken(): Promise<string>;
  deletePushToken(): Promise<boolean>;
  areNotificationsEnabled(): boolean;
  canUseFullScreenIntent(): boolean;
  /**
   * Null has to be given outright here; the exported function fills it in when the caller names no
   * channel.
   */
  openNotificationSettings(channel: string | null): boolean;
  openFullScreenIntentSettings(): boolean;
  setForegroundConversation(conversationId: number): void;
  clearConversationNotifications(conversationId: number): void;
  clearAllNotifications(): void;
  configureSession(token: string | null, declineUrl: string | null): void;

  showIncomingCall(call: Record<string, unknown>): void;
  cancelIncomingCall(callId: number): void;
  startRinging(seconds: number): boolean;
  stopRinging(): void;
  startCallService(title: string, text: string, link: string, camera: boolean): boolean;
  stopCallService(): void;
  setShowWhenLocked(on: boolean): boolean;

  screenShareSupported(): boolean;
  prepareScreenShare(): boolean;
  showScreenShareNotification(title: string, text: string, link: string): boolean;
  cancelScreenShareNotification(): void;
  setOrientation(orientation: 'landscape' | 'portrait'): boolean;
  setImmersive(on: boolean): boolean;

  openFile(uri: string, mime: string): Promise<void>;
  saveToDownloads(uri: string, name: string, mime: string, flag: boolean): Promise<void>;
  openDownloads(): boolean;
  saveToPhotos(uri: string): Promise<void>;

  getSoundChoices(): SoundChoices;
  setSoundChoice(channel: SoundChannel, choice: SoundChoice): boolean;
  previewSound(channel: SoundChannel, choice: SoundChoice): boolean;
  stopSoundPreview(): void;

  canInstallApks(): boolean;
  openInstallPermissionSettings(): boolean;
  downloadApk(url: string, sha256: string, size: number): Promise<ApkFile>;
  cancelApkDownload(): void;
  installApk(path: string): Promise<void>;
  clearApkCache(): void;

  moveTaskToBack(): boolean;
  takeLastCrash(): NativeCrash | null;

  getVoipToken(): string | null;
  /**
   * A plain string, since the module may answer anything; the export narrows it to two values.
   */
  getApnsEnvironment(): string;
  getBundleId(): string;
  getNotificationStatus(): Promise<string>;
  requestNotificationPermission(): Promise<boolean>;
  openAppSettings(): boolean;
  setBadgeCount(count: number): void;
  /**
   * The arguments are handed on as they come, so the compiler checks neither their number nor
   * their types.
   */
  reportIncomingCall(...call: unknown[]): boolean;
  isCallKitCall(callId: number): boolean;
  isCallKitAnswered(callId: number): boolean;
  answerCall(callId: number): Promise<boolean>;
  startOutgoingCall(...call: unknown[]): boolean;
  reportCallConnecting(callId: number): void;
  reportCallConnected(callId: number): void;
  endCall(callId: number, ...reason: unknown[]): void;
  setCallMuted(callId: number, muted: boolean): void;
}

/**
 * These four types tie an operation's name to its arguments and answer, so a misspelt name or a
 * fallback of the wrong type does not compile.
 */
type Name = keyof NativeOperations;
type Args<K extends Name> = Parameters<NativeOperations[K]>;
type Answer<K extends Name> = ReturnType<NativeOperations[K]>;
type Call<K extends Name> = (...args: Args<K>) => Answer<K>;

/**
 * A lookup that throws counts as no module. Otherwise the exception would escape while this file
 * loads, and everything that imports it would fail too.
 */
function findNative(): Partial<NativeOperations> | null {
  try {
    // The cast is a promise to the compiler only. `Partial` makes the code below reckon with
    // missing methods.
    return findNativeModule('MireloNative') as Partial<NativeOperations> | null;
  } catch {
    return null;
  }
}

/**
 * Settled for as long as this file stays loaded: a module that appears later is not noticed.
 */
const native = findNative();
/**
 * False both without a module and for a method that the module lacks.
 */
const has = (name: Name): boolean => typeof native?.[name] === 'function';

/** Calls the method on the module, because native objects may refuse detached functions. */
function invoke<K extends Name>(name: K, args: Args<K>): Answer<K> {
  // The cast hides that the module or the method may be missing, so the caller must have made sure
  // of it. `direct` checks the module alone and is therefore only for operations that every module
  // has; the other two wrappers ask `has` first.
  return (native as Record<Name, (...given: unknown[]) => unknown>)[name](...args) as Answer<K>;
}

/**
 * Gives a function, so that the rejected promise arises only when somebody calls. One made on
 * import would be reported as an unhandled rejection.
 */
const unavailable = (text: string) => (): Promise<never> => Promise.reject(new Error(text));

// Three kinds of operation. Callers branch on the failures of the first two
// ("NO_APP", "CANCELLED", "NEEDS_PERMISSION"), so these pass through untouched.

/** In every installed app that has the module. */
const direct =
  <K extends Name>(name: K, fallback: () => Answer<K>): Call<K> =>
  (...args) =>
    native ? (invoke(name, args) ?? fallback()) : fallback();

/** Came later: an older installed app lacks it. */
const lookedUp =
  <K extends Name>(name: K, fallback: () => Answer<K>): Call<K> =>
  (...args) =>
    has(name) ? invoke(name, args) : fallback();

/** Came later, and its failure means the same as its absence. */
const guarded =
  <K extends Name>(name: K, fallback: () => Answer<K>): Call<K> =>
  (...args) => {
    // Catches only what is thrown during the call itself. A promise that rejects later passes
    // through, which is why operations answering with a promise are also wrapped in `orFalse`.
    try {
      // Null and undefined give way to the fallback, while false, 0 and an empty string are kept
      // as real answers. For example, `isPushAvailable` giving undefined under this rule becomes
      // false.
      return has(name) ? (invoke(name, args) ?? fallback()) : fallback();
    } catch {
      return fallback();
    }
  };

const no = () => false;
const yes = () => true;
const nothing = () => {};

/**
 * One object serves all callers; its `remove` does nothing and may be called repeatedly.
 */
const NO_SUBSCRIPTION: Subscription = { remove: nothing };
/**
 * For events that this module is never asked for: the listener is dropped, even when a module is
 * there.
 */
const noEvents = (_listener: (payload: never) => void): Subscription => NO_SUBSCRIPTION;

/**
 * The module is checked at each subscription. `addListener` is called on the module itself, for
 * the same reason as in `invoke`. The caller keeps the subscription and has to remove it.
 */
const events =
  <Payload>(event: string) =>
  (listener: (payload: Payload) => void): Subscription =>
    native?.addListener ? native.addListener(event, listener) : NO_SUBSCRIPTION;

/** A promise that answers false in place of failing. */
const orFalse =
  <A extends unknown[]>(call: (...args: A) => Promise<boolean>) =>
  async (...args: A): Promise<boolean> => {
    try {
      // The `await` must stand inside the `try`: if the promise were returned as it is, its
      // rejection would reach the caller. Anything but true, such as undefined, becomes false.
      return (await call(...args)) === true;
    } catch {
      return false;
    }
  };

/**
 * These five are wrapped here and not in the exported object, because the exported functions still
 * adjust what goes in or comes out.
 */
const openSettings = direct('openNotificationSettings', no);
const ring = guarded('startRinging', no);
const save = direct('saveToDownloads', unavailable('Yalnızca telefon uygulamasında'));
const voipToken = guarded('getVoipToken', () => null);
const apnsEnvironment = guarded('getApnsEnvironment', () => 'production');

async function notificationStatus(): Promise<NotificationStatus> {
  try {
    // An older module can only say yes or no. Yes becomes 'granted', but no becomes
    // 'undetermined', since it does not tell a refusal from a question never asked. The module is
    // asked directly because the exported `areNotificationsEnabled` answers true without one.
    if (!has('getNotificationStatus')) {
      return has('areNotificationsEnabled') && invoke('areNotificationsEnabled', []) ? 'granted' : 'undetermined';
    }
    // Awaited here so that a rejection also ends in the `catch` below.
    const status = await invoke('getNotificationStatus', []);
    // A word outside the known ones is not passed on, so callers can rely on the four values of
    // the type.
    return status === 'granted' || status === 'provisional' || status === 'denied' ? status : 'undetermined';
  } catch {
    return 'undetermined';
  }
}

/**
 * The installed app's own module. Every operation can be called at any time:
 * without the module, or with an older one, it answers with its fallback.
 */
export const MireloNative = {
  available: native !== null,
  soundsAvailable: has('setSoundChoice'),
  apkUpdatesAvailable: has('downloadApk'),
  orientationAvailable: has('setOrientation'),
  screenShareAvailable: has('prepareScreenShare') && guarded('screenShareSupported', no)() === true,
  ios: false,
  callKitAvailable: false,

  // Push and notifications
  isPushAvailable: direct('isPushAvailable', no),
  getPushToken: direct('getPushToken', unavailable('Bildirim yalnızca telefon uygulamasında')),
  deletePushToken: direct('deletePushToken', async () => false),
  areNotificationsEnabled: direct('areNotificationsEnabled', yes),
  canUseFullScreenIntent: direct('canUseFullScreenIntent', yes),
  /** Without a channel, the app's own page of the system's notification settings. */
  openNotificationSettings: (channel: string | null = null) => openSettings(channel),
  openFullScreenIntentSettings: direct('openFullScreenIntentSettings', no),
  /** 0 means that no conversation is on screen. */
  setForegroundConversation: direct('setForegroundConversation', nothing),
  clearConversationNotifications: direct('clearConversationNotifications', nothing),
  clearAllNotifications: direct('clearAllNotifications', nothing),
  configureSession: direct('configureSession', nothing),
  onPushToken: events<unknown>('onPushToken'),
  onPush: events<Record<string, string>>('onPush'),

  // Calls
  showIncomingCall: direct('showIncomingCall', nothing),
  cancelIncomingCall: direct('cancelIncomingCall', nothing),
  // The module gets whole seconds: 12.6 becomes 13, and 12.4 becomes 12.
  startRinging: (seconds: number) => ring(Math.round(seconds)),
  stopRinging: guarded('stopRinging', nothing),
  startCallService: direct('startCallService', no),
  stopCallService: direct('stopCallService', nothing),
  setShowWhenLocked: direct('setShowWhenLocked', no),
  onCallAction: events<CallAction>('onCallAction'),

  // Screen share, orientation and immersive mode
  prepareScreenShare: guarded('prepareScreenShare', no),
  showScreenShareNotification: guarded('showScreenShareNotification', no),
  cancelScreenShareNotification: guarded('cancelScreenShareNotification', nothing),
  setOrientation: guarded('setOrientation', no),
  setImmersive: guarded('setImmersive', no),

  // Files
  openFile: direct('openFile', unavailable('Dosya açma yalnızca telefon uygulamasında')),
  // The module's method takes four arguments; `flag` is true when the caller leaves it out.
  saveToDownloads: (uri: string, name: string, mime: string, flag = true) => save(uri, name, mime, flag),
  openDownloads: direct('openDownloads', no),
  saveToPhotos: lookedUp('saveToPhotos', unavailable('Fotoğraflara kaydetme bu cihazda yok')),

  // Notification sounds
  getSoundChoices: guarded('getSoundChoices', () => ({})),
  setSoundChoice: guarded('setSoundChoice', no),
  previewSound: guarded('previewSound', no),
  stopSoundPreview: guarded('stopSoundPreview', nothing),

  // Updates inside the app
  canInstallApks: guarded('canInstallApks', no),
  openInstallPermissionSettings: guarded('openInstallPermissionSettings', no),
  downloadApk: lookedUp('downloadApk', unavailable('Uygulama içi güncelleme bu sürümde yok')),
  cancelApkDownload: guarded('cancelApkDownload', nothing),
  installApk: lookedUp('installApk', unavailable('Uygulama içi güncelleme bu sürümde yok')),
  clearApkCache: guarded('clearApkCache', nothing),
  onApkProgress: events<ApkProgress>('onApkProgress'),

  // Process
  moveTaskToBack: guarded('moveTaskToBack', no),
  takeLastCrash: guarded('takeLastCrash', () => null),

  // A system call screen, and the facts that only another phone platform knows
  getVoipToken: () => voipToken() || null,
  // Only an exact 'sandbox' is kept. Any other answer, such as 'beta', and a failure or a missing
  // method give 'production'.
  getApnsEnvironment: () => (apnsEnvironment() === 'sandbox' ? 'sandbox' : 'production'),
  getBundleId: guarded('getBundleId', () => ''),
  getNotificationStatus: notificationStatus,
  requestNotificationPermission: orFalse(guarded('requestNotificationPermission', async () => false)),
  openAppSettings: guarded('openAppSettings', no),
  setBadgeCount: guarded('setBadgeCount', nothing),
  reportIncomingCall: guarded('reportIncomingCall', no),
  isCallKitCall: guarded('isCallKitCall', no),
  isCallKitAnswered: guarded('isCallKitAnswered', no),
  answerCall: orFalse(guarded('answerCall', async () => false)),
  startOutgoingCall: guarded('startOutgoingCall', no),
  reportCallConnecting: guarded('reportCallConnecting', nothing),
  reportCallConnected: guarded('reportCallConnected', nothing),
  endCall: guarded('endCall', nothing),
  setCallMuted: guarded('setCallMuted', nothing),
  onVoipToken: noEvents,
  onCallKit: noEvents,
  onNotificationResponse: noEvents,
};
