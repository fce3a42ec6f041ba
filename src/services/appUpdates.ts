import { AppState } from 'react-native';
import { create } from 'zustand';
import { apiFor, errorMessage } from '@/api/apiFactory';
import { appBuild } from '@/api/appConfig';
import { useSession } from '@/api/sessionStore';
import { getJSON, setJSON } from '@/api/storage';
import { openAddress } from '@/platform/links';
import { type ApkFile, MireloNative } from '@/platform/mireloNative';
import { bundleUpdates } from '@/platform/updates';
import { logError } from './errorLog';
import { availableUpdate, dueForCheck, otaExtra, parseBuild, type UpdateInfo } from './updateRules';
import { whenBack } from './whenBack';

// Milliseconds
const CHECK_PERIOD_MS = 3 * 3_600_000;
const SNOOZE_MS = 20 * 3_600_000;
const FIRST_CHECK_MS = 4000;
const TICK_MS = 600_000;
const ERROR_STAYS_MS = 1000;

const SNOOZE_KEY = 'mirelo.apkSnooze';
const PACKAGE = 'com.mirelo.app';

/** Keeps the failure for the error-log screen, in the phone's own words, and gives the text to show. */
function logged(what: string, error: unknown): string {
  const text = errorMessage(error);
  logError('update', what, { stack: error instanceof Error ? error.message : text });
  return text;
}

const codeOf = (error: unknown): unknown => (error as { code?: unknown } | null | undefined)?.code;

// Over the air: a new script bundle inside the installed app --------------------

/** An update that is ready to be applied. */
export interface OtaInfo {
  id: string | null;
  message: string;
  mandatory: boolean;
  /** The way back to the bundle that was installed with the app. */
  rollback: boolean;
}

interface OtaState {
  phase: 'idle' | 'checking' | 'downloading' | 'ready' | 'error';
  info: OtaInfo | null;
  /** The prompt is open. */
  sheet: boolean;
  /** Milliseconds since 1970; 0 for never. */
  lastCheck: number;
  error: string | null;
}

export const useOta = create<OtaState>()(() => ({
  phase: 'idle',
  info: null,
  sheet: false,
  lastCheck: 0,
  error: null,
}));

export const otaEnabled = (): boolean => bundleUpdates.enabled();

export interface RunningUpdate {
  embedded: boolean;
  id: string | null;
  createdAt: Date | null;
  runtime: string | null;
  channel: string | null;
  message: string | null;
}

/** The script bundle that runs now. */
export function runningUpdate(): RunningUpdate {
  if (!otaEnabled()) {
    return { embedded: true, id: null, createdAt: null, runtime: null, channel: null, message: null };
  }
  const { manifest, ...bundle } = bundleUpdates.running();
  return { ...bundle, message: bundle.embedded ? null : otaExtra(manifest).message };
}

/** Asks the service, and fetches what it has; null when the app is up to date. */
async function fetchOta(): Promise<OtaInfo | null> {
  const answer = await bundleUpdates.check();
  if (answer.kind === 'none') return null;
  if (answer.kind === 'rollback') {
    await bundleUpdates.fetch();
    if (bundleUpdates.running().embedded) return null;
    const message = 'Son güncelleme geri alındı; uygulama önceki kararlı sürüme dönüyor.';
    return { id: null, message, mandatory: false, rollback: true };
  }
  const { message, mandatory } = otaExtra(answer.manifest);
  useOta.setState({ phase: 'downloading' });
  const fetched = await bundleUpdates.fetch();
  return fetched.isNew ? { id: fetched.id ?? answer.id, message, mandatory, rollback: false } : null;
}

/** With `open`, an update that is ready already shows its prompt again. */
export async function checkOta(open = false): Promise<'disabled' | 'busy' | 'ready' | 'none' | 'error'> {
  if (!otaEnabled()) return 'disabled';
  const { phase } = useOta.getState();
  if (phase === 'checking' || phase === 'downloading') return 'busy';
  if (phase === 'ready') {
    if (open) useOta.setState({ sheet: true });
    return 'ready';
  }
  useOta.setState({ phase: 'checking', error: null, lastCheck: Date.now() });
  try {
    const info = await fetchOta();
    if (!info) {
      useOta.setState({ phase: 'idle' });
      return 'none';
    }
    useOta.setState({ phase: 'ready', info, sheet: true });
    return 'ready';
  } catch (error) {
    useOta.setState({ phase: 'error', error: logged('Güncelleme denetlenemedi', error) });
    setTimeout(() => useOta.setState((ota) => (ota.phase === 'error' ? { phase: 'idle' } : ota)), ERROR_STAYS_MS);
    return 'error';
  }
}

/** Restarts the app with the fetched bundle. */
export async function applyOta(): Promise<void> {
  try {
    await bundleUpdates.restart();
  } catch (error) {
    logged('Güncelleme uygulanamadı', error);
    useOta.setState({ sheet: false });
  }
}

export function laterOta(): void {
  if (!useOta.getState().info?.mandatory) useOta.setState({ sheet: false });
}

// A new build of the whole app ---------------------------------------------------

interface ApkState {
  info: UpdateInfo | null;
  phase: 'idle' | 'downloading' | 'ready' | 'installing' | 'permission' | 'error';
  /** Bytes. */
  received: number;
  /** Bytes. */
  total: number;
  /** Downloaded and verified. */
  file: ApkFile | null;
  error: string | null;
  /** The prompt is open. */
  sheet: boolean;
  /** Milliseconds since 1970; 0 for never. */
  lastCheck: number;
  /** The last check got no answer. */
  unanswered: boolean;
}

export const useApk = create<ApkState>()(() => ({
  info: null,
  phase: 'idle',
  received: 0,
  total: 0,
  file: null,
  error: null,
  sheet: false,
  lastCheck: 0,
  unanswered: false,
}));

function isSnoozed(code: number): boolean {
  const snooze = getJSON<{ code?: unknown; at?: unknown } | null>(SNOOZE_KEY, null);
  return snooze?.code === code && typeof snooze.at === 'number' && Date.now() - snooze.at < SNOOZE_MS;
}

/** Asks the server for a newer build. The prompt opens unless the user has put this one off; with `force`, always. */
export async function checkApk(force = false): Promise<UpdateInfo | null> {
  const { demo, server } = useSession.getState();
  if (demo) return null;
  useApk.setState({ lastCheck: Date.now() });
  let info: UpdateInfo | null;
  try {
    info = availableUpdate((await apiFor(server).config())?.app, appBuild, server);
    // The site may not have the new version yet: nobody is shut out for that.
    if (info && bundleUpdates.isPage) info = { ...info, apk: null, mandatory: false };
  } catch {
    // Keep the known update.
    useApk.setState({ unanswered: true });
    return null;
  }
  useApk.setState({ unanswered: false });
  const { phase, sheet } = useApk.getState();
  if (!info) {
    // An open but empty prompt would block the other one.
    if (phase === 'idle') useApk.setState({ info: null, sheet: false });
    return null;
  }
  const opens = force || info.mandatory || (!sheet && phase === 'idle' && !isSnoozed(info.code));
  useApk.setState(opens ? { info, sheet: true } : { info });
  return info;
}

const failApk = (error: string) => useApk.setState({ phase: 'error', error });

function verify({ packageName, sameSigner, versionCode }: ApkFile): void {
  if (packageName !== PACKAGE || !sameSigner) {
    throw new Error('İndirilen dosya Mirelo uygulamasının imzasını taşımıyor; kurulmadı.');
  }
  if (!(versionCode > (parseBuild(appBuild) ?? 0))) {
    throw new Error('Sunucudaki uygulama bu telefondakinden yeni değil.');
  }
}

/** Fetches the offered build and goes on to install it. */
export async function startApk(): Promise<void> {
  const { info, phase, file } = useApk.getState();
  if (!info) return;
  if (bundleUpdates.isPage) {
    laterApk();
    return bundleUpdates.restart();
  }
  if (!info.apk || !MireloNative.apkUpdatesAvailable) {
    if (phase === 'error') useApk.setState({ phase: 'idle', error: null });
    await openAddress(info.url).catch((error) => failApk(errorMessage(error)));
    return;
  }
  if (phase === 'downloading' || phase === 'installing') return;
  if (file && (phase === 'ready' || phase === 'permission')) return installApk();

  const { url, sha256, size } = info.apk;
  useApk.setState({ phase: 'downloading', received: 0, total: size, error: null });
  const progress = MireloNative.onApkProgress(({ received, total }) =>
    useApk.setState({ received, total: total > 0 ? total : size }),
  );
  try {
    const fetched = await MireloNative.downloadApk(url, sha256, size);
    verify(fetched);
    useApk.setState({ file: fetched, phase: 'ready' });
    await installApk();
  } catch (error) {
    if (codeOf(error) === 'CANCELLED') useApk.setState({ phase: 'idle', received: 0 });
    else failApk(logged('Uygulama güncellemesi indirilemedi', error));
  } finally {
    progress.remove();
  }
}

/** Hands the verified build to the system's installer. */
export async function installApk(): Promise<void> {
  const { file } = useApk.getState();
  if (!file) return;
  if (!MireloNative.canInstallApks()) {
    useApk.setState({ phase: 'permission' });
    return;
  }
  useApk.setState({ phase: 'installing', error: null });
  try {
    await MireloNative.installApk(file.path);
  } catch (error) {
    if (codeOf(error) === 'NEEDS_PERMISSION') useApk.setState({ phase: 'permission' });
    else failApk(logged('Kurulum başlatılamadı', error));
  }
}

export function laterApk(): void {
  const { info, phase } = useApk.getState();
  if (info?.mandatory) return;
  if (info) setJSON(SNOOZE_KEY, { code: info.code, at: Date.now() });
  if (phase === 'downloading') MireloNative.cancelApkDownload();
  useApk.setState({ sheet: false });
}

/** Opens the system's page on which the user allows installs from this app. */
export function openInstallPermission(): void {
  if (MireloNative.openInstallPermissionSettings()) return;
  failApk('Ayarlar açılamadı. Ayarlar → Uygulamalar → Mirelo → "Bilinmeyen uygulamaları yükle"yi açın.');
}

// The schedule ---------------------------------------------------------------------

async function checkAll(): Promise<void> {
  // A newer build contains its own bundle.
  if (!(await checkApk())) await checkOta();
}

function checkWhenDue(): void {
  const { currentState } = AppState;
  if (currentState === 'background' || currentState === 'inactive') return;
  const last = Math.max(useApk.getState().lastCheck, useOta.getState().lastCheck);
  if (dueForCheck(last, Date.now(), CHECK_PERIOD_MS)) void checkAll();
}

/** The user comes back, perhaps from the system's permission page or its installer. */
function onReturn(): void {
  checkWhenDue();
  if (useApk.getState().phase === 'permission' && MireloNative.canInstallApks()) void installApk();
  // The system does not report a declined installation. Offer it again.
  if (useApk.getState().phase === 'installing') useApk.setState({ phase: 'ready' });
}

let wired = false;

/** Checks for updates while the app runs. Returns the function that stops it. */
export function wireUpdateChecks(): () => void {
  if (wired) return () => {};
  wired = true;
  const first = setTimeout(() => void checkAll(), FIRST_CHECK_MS);
  const tick = setInterval(checkWhenDue, TICK_MS);
  const stopLooking = whenBack(onReturn);
  return () => {
    clearTimeout(first);
    clearInterval(tick);
    stopLooking();
    wired = false;
  };
}
