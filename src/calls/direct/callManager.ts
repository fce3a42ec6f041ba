import { getApi } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import type { CallKind, CallPeer, CallRecord, HangupReason } from '@/api/records/calls';
import { whenSignedOut } from '@/api/sessionStore';
import { kv } from '@/api/storage';
import { chooseSpeaker } from '@/platform/callSound';
import { type CallAction, MireloNative } from '@/platform/mireloNative';
import type { MediaStream } from '@/platform/webrtc';
import { type CallView, idleCall, isLive, useCall } from '../core/callStore';
import { openCall } from '../core/openCall';
import type { ShareMode } from '../core/screenShareModel';
import { registerCallHold } from '../shared/keepAlive';
import { Call, refuseOnServer } from './call';
import { END_TEXT } from './callRules';
import { NO_SIGNALS } from './callWire';

const SHARE_VOLUME_KEY = 'call.share.volume';

const GONE_MS = 1500;
const NOT_RINGING_MS = 1800;
/** For a ringing call of which the server does not say how long it will ring. */
const RING_S = 30;

const volumeIn = (value: number) => Math.min(100, Math.max(0, Math.round(value)));

/** None when they cannot be asked for. */
const ringingCalls = (): Promise<CallRecord[]> =>
  getApi()
    .ringing()
    .catch(() => []);

/** The view without a call. */
function clearedView(): CallView {
  const volume = Number.parseFloat(kv.getString(SHARE_VOLUME_KEY) ?? '');
  return Number.isNaN(volume) ? idleCall : { ...idleCall, shareVolume: volumeIn(volume) };
}

/** A request to open a call, from a push, a notice or an address. */
export interface CallLink {
  id: number;
  conversationId?: number;
  kind?: CallKind;
  /** For a call whose other side the server does not name. */
  name?: string;
  /** Answer it at once. */
  answer?: boolean;
  /** Open its screen. */
  navigate?: boolean;
}

/** Places and rings one-to-one calls, of which there is one at a time, and passes on what the user taps. */
class CallManager {
  /** Runs before a call is placed or answered: a group call ends itself here. */
  beforeStart: (() => void) | null = null;
  private call: Call | null = null;
  private closing: ReturnType<typeof setTimeout> | undefined;
  /** Calls that have rung here, or were passed over during another one. They never ring again. */
  private readonly seen = new Set<number>();
  private shareLimits: Parameters<CallManager['setShareLimits']> = [];

  // Placing, ringing, ending -----------------------------------------------------

  start(conversationId: number, kind: CallKind, peer: CallPeer): void {
    const { phase, id } = useCall.getState();
    if (isLive(phase)) {
      openCall(id);
      return;
    }
    this.beforeStart?.();
    const call = this.open({ role: 'caller', kind, conversationId, peer, speaker: kind === 'video' });
    const placing = call.place();
    openCall(null);
    void placing.then((crossed) => crossed && this.ring(crossed.record, true, crossed.stream));
  }

  private ring(record: CallRecord, navigate = true, stream: MediaStream | null = null): void {
    const { id, kind, conversation_id: conversationId, peer, ring_left: ringLeft = null } = record;
    this.seen.add(id);
    const speaker = kind === 'video';
    this.open({ id, kind, conversationId, peer, ringLeft, speaker, role: 'callee' }, stream).ring();
    if (navigate) openCall(id);
  }

  private open(view: Partial<CallView>, stream: MediaStream | null = null): Call {
    clearTimeout(this.closing);
    this.call?.close();
    useCall.setState({ ...clearedView(), ...view });
    this.call = new Call((lingerMs) => this.closeAfter(lingerMs), stream);
    this.setShareLimits(...this.shareLimits);
    return this.call;
  }

  private closeAfter(ms: number): void {
    clearTimeout(this.closing);
    this.closing = setTimeout(() => this.clear(), ms);
  }

  accept(video = true): void {
    if (useCall.getState().phase !== 'incoming') return;
    this.beforeStart?.();
    void this.call?.answer(video);
  }

  decline(): void {
    this.call?.decline();
  }

  hangup(reason: HangupReason = 'hangup', text?: string): void {
    const { phase } = useCall.getState();
    if (phase === 'ended') this.clear();
    else if (phase === 'incoming') this.decline();
    else this.call?.hangUp(reason, text);
  }

  /** Clears the screen. A call that still runs is closed, and the server is not told. */
  clear(): void {
    clearTimeout(this.closing);
    this.call?.close();
    this.call = null;
    useCall.setState(clearedView());
  }

  // During the call ----------------------------------------------------------------

  toggleMute(): void {
    this.call?.own.toggleMute();
  }

  toggleSpeaker(): void {
    const speaker = !useCall.getState().speaker;
    chooseSpeaker(speaker);
    this.call?.show({ speaker });
  }

  toggleCamera(): void {
    void this.call?.toggleCamera();
  }

  switchCamera(): void {
    void this.call?.own.switchCamera();
  }

  startShare(mode?: ShareMode): void {
    void this.call?.share.start(mode);
  }

  stopShare(): void {
    void this.call?.share.stop();
  }

  setShareMode(mode: ShareMode): void {
    this.call?.share.setMode(mode);
  }

  dismissShareError(): void {
    this.call?.share.dismissError();
  }

  /** How loud the other side's shared screen is, in this call and the next ones. */
  setShareVolume(volume: number): void {
    const shareVolume = volumeIn(volume);
    kv.set(SHARE_VOLUME_KEY, String(shareVolume));
    this.call?.setShareVolume(shareVolume);
  }

  /** What the server allows, in kbit/s, and whether it wants to know how the share went. */
  setShareLimits(maxKbps?: number | null, baseKbps?: number | null, stats?: boolean): void {
    this.shareLimits = [maxKbps, baseKbps, stats];
    if (!this.call) return;
    this.call.share.limits = { maxKbps, baseKbps };
    this.call.meter.isUploadWanted = stats === true;
  }

  // Calls from outside ---------------------------------------------------------------

  /** Calls that ring for the user, as the server lists them with its news. */
  onRing(records: readonly CallRecord[]): void {
    for (const record of records) {
      if (this.seen.has(record.id)) continue;
      if (!isLive(useCall.getState().phase) || this.isCalledAgain(record.id, record.conversation_id)) {
        this.ring(record);
        return;
      }
      this.seen.add(record.id);
    }
  }

  /** Whoever calls again has ended the last call, though this phone may not know it yet. An older ring only comes late. */
  private isCalledAgain(id: number, conversationId: number | undefined): boolean {
    const view = useCall.getState();
    return view.id !== null && view.id < id && view.conversationId === conversationId;
  }

  /** Settles when it is clear what became of the call. */
  async openFromLink(link: CallLink): Promise<void> {
    if (this.isTaken(link)) return;
    try {
      const { call: record } = await getApi().callState(link.id, NO_SIGNALS, false);
      if (!record || this.isTaken(link)) return;
      if (record.status !== 'ringing' || record.role !== 'callee') {
        const endText = record.status === 'accepted' ? END_TEXT.answeredElsewhere : END_TEXT.over;
        const peer = record.peer ?? { id: 0, name: link.name ?? '' };
        this.showEnd(link.id, { id: link.id, kind: record.kind, peer, endText }, NOT_RINGING_MS);
        return;
      }
      const ringing = await ringingCalls();
      if (this.isTaken(link)) return;
      const peer = record.peer?.name ? record.peer : { id: record.peer?.id ?? 0, name: link.name ?? '' };
      const listed = ringing.find(({ id }) => id === link.id);
      this.ring(
        listed ?? { ...record, id: link.id, peer, ring_left: record.ring_left ?? RING_S },
        link.navigate === true,
      );
      if (link.answer) this.accept();
    } catch (error) {
      const isGone = error instanceof ApiError && (error.status === 404 || error.status === 403);
      if (isGone && !this.isTaken(link)) this.showEnd(link.id, { endText: END_TEXT.over }, GONE_MS);
    }
  }

  /** During a call no link changes anything, unless it answers that very call. */
  private isTaken(link: CallLink): boolean {
    const { id, answer, conversationId } = link;
    const view = useCall.getState();
    if (!isLive(view.phase)) return false;
    if (view.id !== id) {
      if (this.isCalledAgain(id, conversationId)) void this.askForRings(link);
      else this.seen.add(id);
    } else if (answer) this.accept();
    return true;
  }

  /** In the background, nothing else asks which calls ring. */
  private async askForRings({ id, answer }: CallLink): Promise<void> {
    this.onRing(await ringingCalls());
    if (answer && useCall.getState().id === id) this.accept();
  }

  private showEnd(id: number, view: Partial<CallView>, ms: number): void {
    MireloNative.cancelIncomingCall(id);
    this.call = null;
    useCall.setState({ ...clearedView(), ...view, phase: 'ended' });
    this.closeAfter(ms);
  }

  onCallEndedPush(id: number): void {
    MireloNative.cancelIncomingCall(id);
    const view = useCall.getState();
    if (view.id === id && view.phase === 'incoming') this.call?.poll();
  }

  /** A button of one of the phone's notices was pressed. */
  onNativeAction({ action, call }: CallAction): void {
    const { id, phase } = useCall.getState();
    if (action === 'stopShare') {
      this.stopShare();
    } else if (action === 'ended') {
      if (call === undefined || call === id) this.call?.poll();
    } else if (action === 'hangup') {
      // Both kinds of call have the same notice.
      if (!isLive(phase)) this.beforeStart?.();
      this.hangup();
    } else if (action === 'decline' && call) {
      if (call === id && phase === 'incoming') this.decline();
      else refuseOnServer(call);
    }
  }

  /** Events of a system's own call screen. Android sends none. */
  onCallKit(_event: unknown): void {}
}

export const calls = new CallManager();

registerCallHold({ busy: () => isLive(useCall.getState().phase), subscribe: useCall.subscribe });
whenSignedOut(() => calls.clear());
