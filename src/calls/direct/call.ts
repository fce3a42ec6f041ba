import { Platform } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import type {
  CallRecord,
  CallSignal,
  CallStartAnswer,
  CallStateAnswer,
  HangupReason,
  IceAnswer,
  OutgoingCallSignal,
} from '@/api/records/calls';
import { askForHeadset } from '@/platform/callSound';
import { MireloNative } from '@/platform/mireloNative';
import { whenPageCloses } from '@/platform/pageClosing';
import type { MediaStream } from '@/platform/webrtc';
import { type CallPhase, type CallView, useCall } from '../core/callStore';
import { noteRunningCall } from '../core/lostCall';
import { shareReducer } from '../core/screenShareModel';
import { shareInfoOf } from '../share/peerShare';
import { ScreenShare } from '../share/screenShare';
import { ShareMeter } from '../share/shareMeter';
import { startCallAudio } from '../shared/callAudio';
import type { PathState } from '../shared/connection';
import { IceSupply } from '../shared/iceSupply';
import { Lifetime } from '../shared/lifetime';
import { mediaMessage } from '../shared/media';
import { RING_S, retryUntilReached, sendFarewell, sendFarewellsNow } from '../shared/retry';
import { playRingback, playRingtone } from '../shared/tones';
import type { CallContext } from './callContext';
import { CallLine } from './callLine';
import { END_TEXT, endTextFor, peerStateOf } from './callRules';
import { CallWire, NO_SIGNALS } from './callWire';
import { OwnMedia } from './ownMedia';
import { PeerMedia } from './peerMedia';

const FIRST_POLL_MS = { caller: 700, callee: 900 };

const RING_MIN_S = 5;
/** Usually the server ends the ringing. This is for a phone that cannot reach it. */
const RING_GRACE_S = 2;

const CONNECT_MS = 30_000;
const WEAK_MS = 2500;
const GIVE_UP_MS = 20_000;

/** How long the screen says why the call is over, in milliseconds. */
const LINGER = {
  declined: 900,
  hungUp: 1400,
  unanswered: 1500,
  gone: 1800,
  ended: 2000,
  refused: 2600,
  busy: 3000,
  failed: 3200,
} as const;

type LivePhase = Exclude<CallPhase, 'idle' | 'ended'>;

const hangUpOnServer = (id: number, reason: HangupReason): void => sendFarewell(() => getApi().hangupCall(id, reason));

/**
 * For a call that this phone has not taken. By the time the network is back, another one of the user may have. With
 * `isAnswering` it is this one's, if anybody's, but only at the first attempt.
 */
export function refuseOnServer(id: number, refuse = () => getApi().declineCall(id), isAnswering = false): void {
  let isOwn = isAnswering;
  sendFarewell(async () => {
    const { call } = isOwn ? {} : await getApi().callState(id, NO_SIGNALS, false);
    isOwn = false;
    if (call?.status !== 'accepted') await refuse();
  });
}

/**
 * One call, from the first tap or ring until it is over. What it opens belongs to its `life`, what only one phase needs
 * belongs to that phase, and `enter` is the one way from phase to phase.
 */
export class Call implements CallContext {
  readonly life = new Lifetime();
  line: CallLine | null = null;
  readonly own: OwnMedia;
  readonly share: ScreenShare;
  readonly meter: ShareMeter;
  private readonly wire: CallWire;
  private readonly ice: IceSupply;
  private peer: PeerMedia | null = null;
  /** This phone has asked for the call while it still rang. */
  private isAnswering = false;
  private phaseLife = this.life.part();
  private cancelRestart = () => {};

  /** `onEnd` is told how long the screen shall say why the call is over. */
  constructor(
    private readonly onEnd: (lingerMs: number) => void,
    stream: MediaStream | null = null,
  ) {
    this.own = new OwnMedia(this, stream);
    this.meter = new ShareMeter(this, () => this.share.measured() ?? this.peer?.measured() ?? null);
    this.share = new ScreenShare(this, this.meter);
    this.wire = new CallWire(this, {
      onRecord: (record) => this.follow(record),
      onSignal: (signal) => this.line?.receive(signal),
      onGone: () => this.end(END_TEXT.over, LINGER.gone),
      // A call that only rings here ends with its ring: another phone of the user may have a network.
      onLost: () => this.isUntaken || this.hangUp('network', END_TEXT.lineLost),
    });
    this.ice = new IceSupply(
      this.life,
      () => getApi().callIce(this.view().id!),
      (iceServers) => this.line?.connection.setConfiguration({ iceServers }),
    );
    this.life.own(() => MireloNative.setShowWhenLocked(false));
  }

  view = (): CallView => useCall.getState();

  show = (changes: Partial<CallView>): void => {
    if (!this.life.isOver) useCall.setState(changes);
  };

  send = (signal: OutgoingCallSignal): void => this.wire.out.send(signal);
  deliver = (signal: OutgoingCallSignal): Promise<void> => this.wire.out.deliver(signal);
  poll = (): void => this.wire.poll();

  /** It rings here, or the user has just chosen to answer. */
  private get isUntaken(): boolean {
    const { phase } = this.view();
    return phase === 'incoming' || phase === 'media';
  }

  // Phases ---------------------------------------------------------------------

  private enter(phase: LivePhase, changes: Partial<CallView> = {}): void {
    if (this.life.isOver) return;
    this.phaseLife.end();
    this.phaseLife = this.life.part();
    this.show({ ...changes, phase });
    if (phase === 'ringing') playRingback(this.phaseLife);
    if (phase === 'connecting') this.phaseLife.after(CONNECT_MS, () => this.hangUp('failed', END_TEXT.noPath));
    if (phase === 'reconnecting') this.phaseLife.after(GIVE_UP_MS, () => this.hangUp('network', END_TEXT.lineLost));
  }

  /** Closes everything, and says why on screen. */
  private end(endText: string, lingerMs: number): void {
    if (this.life.isOver) return;
    this.close();
    useCall.setState({ phase: 'ended', endText, netWarn: false });
    this.onEnd(lingerMs);
  }

  /** Closes everything and tells nobody, not even the server. */
  close(): void {
    this.life.end();
    useCall.setState(({ share }) => ({
      localUrl: null,
      remoteUrl: null,
      share: shareReducer(share, { type: 'call_ended' }),
      peerShare: null,
      screenUrl: null,
      quality: null,
      qualityText: null,
    }));
  }

  // Placing a call -------------------------------------------------------------

  /** If the other side is calling at the same moment, gives back its call, and the microphone that is open already. */
  async place(): Promise<{ record: CallRecord; stream: MediaStream | null } | undefined> {
    const { kind, conversationId, peer } = this.view();
    this.enter('media');
    try {
      await this.life.ifWanted(askForHeadset());
      await this.own.open(kind === 'video');
      this.enter('calling');
      await this.life.ifWanted(sendFarewellsNow());
      const starting = getApi().startCall(conversationId!, kind);
      this.life.own(() => this.view().id === null && endLateCall(starting));
      const answer = await this.life.ifWanted(starting);
      const { call: record, incoming } = answer;
      if (incoming) {
        const stream = this.own.handOver();
        this.close();
        return { record: { ...record, peer: record.peer ?? peer }, stream };
      }
      this.show({ id: record.id, peer: record.peer?.name ? record.peer : peer });
      if (record.status === 'busy') {
        this.end(END_TEXT.busy, LINGER.busy);
        return;
      }
      this.ice.take(answer);
      startCallAudio(this);
      this.enter('ringing');
      await this.life.ifWanted(this.openLine().offer());
      this.own.tellWhatIsOff();
      this.wire.pollAfter(FIRST_POLL_MS.caller);
    } catch (error) {
      this.tellServer('failed');
      this.end(error instanceof ApiError ? error.message : mediaMessage(error, kind === 'video'), LINGER.failed);
    }
  }

  // Answering a call -----------------------------------------------------------

  ring(): void {
    const seconds = this.view().ringLeft || RING_S;
    this.enter('incoming');
    const { phaseLife } = this;
    const ringSeconds = Math.max(RING_MIN_S, seconds);
    if (MireloNative.startRinging(ringSeconds)) phaseLife.own(() => MireloNative.stopRinging());
    else playRingtone(phaseLife, ringSeconds);
    this.life.after((seconds + RING_GRACE_S) * 1000, () => {
      if (this.isUntaken) this.end(END_TEXT.missed, LINGER.unanswered);
    });
    this.wire.pollAfter(FIRST_POLL_MS.callee);
  }

  async answer(video: boolean): Promise<void> {
    const { phase, kind } = this.view();
    const id = this.view().id!;
    if (phase !== 'incoming') return;
    const withCamera = kind === 'video' && video;
    this.enter('media', { camOff: kind === 'video' && !video });
    MireloNative.cancelIncomingCall(id);
    try {
      await this.own.open(withCamera);
    } catch (error) {
      refuseOnServer(id);
      this.end(mediaMessage(error, withCamera), LINGER.failed);
      return;
    }
    try {
      const answer = await retryUntilReached(() => this.accept(id), this.life);
      this.ice.take(answer ?? (await retryUntilReached(() => getApi().callIce(id), this.life)));
      startCallAudio(this);
      this.enter('connecting');
      this.openLine();
      this.own.tellWhatIsOff();
      this.wire.readFromStart();
    } catch (error) {
      const status = error instanceof ApiError ? error.status : 0;
      // Without a refusal the call may count as answered, and the caller would wait for a connection.
      if (status < 400 || status >= 500) this.tellServer('failed');
      const text = error instanceof ApiError ? error.message : mediaMessage(error, withCamera);
      this.end(status === 409 ? END_TEXT.answeredElsewhere : text, LINGER.refused);
    }
  }

  /**
   * Null when the reply got lost. Only a look right before the request and one right after it tell that it was this phone
   * that answered: over a longer time, another one may have.
   */
  private async accept(id: number): Promise<IceAnswer | null> {
    const before = await this.lookAgain(id);
    this.isAnswering = before?.status === 'ringing';
    try {
      const answer = await getApi().acceptCall(id);
      // The user has hung up meanwhile, and the other side would wait.
      if (this.life.isOver) hangUpOnServer(id, 'hangup');
      return answer;
    } catch (error) {
      const after = await this.lookAgain(id);
      const isRefused = error instanceof ApiError && error.status === 409;
      // When the line breaks, a browser repeats the request by itself, and the app gets only the second reply.
      const mayBeDone = !isRefused || Platform.OS === 'web';
      if (mayBeDone && before?.status !== 'accepted' && after?.status === 'accepted') return null;
      throw error;
    }
  }

  /** What has become of the call: its caller may have given up at this moment. */
  private async lookAgain(id: number): Promise<CallRecord | undefined> {
    const look = () => getApi().callState(id, NO_SIGNALS, false);
    const { call } = await retryUntilReached(look, this.life).catch((): CallStateAnswer => ({}));
    if (call) this.follow(call);
    return call;
  }

  decline(): void {
    const { id } = this.view();
    if (this.life.isOver) return;
    if (id !== null) {
      refuseOnServer(id);
      MireloNative.cancelIncomingCall(id);
    }
    this.end(END_TEXT.declined, LINGER.declined);
  }

  hangUp(reason: HangupReason = 'hangup', text?: string): void {
    if (this.life.isOver) return;
    this.tellServer(reason);
    const { connectedAt } = this.view();
    this.end(text ?? (connectedAt === null ? END_TEXT.cancelled : END_TEXT.over), LINGER.hungUp);
  }

  private tellServer(reason: HangupReason): void {
    const { id } = this.view();
    if (id === null) return;
    if (this.isUntaken) refuseOnServer(id, () => getApi().hangupCall(id, reason), this.isAnswering);
    else hangUpOnServer(id, reason);
  }

  async toggleCamera(): Promise<void> {
    await this.life.ifWanted(this.own.toggleCamera());
    // In the background a phone gives its camera only to an app whose notice mentions it.
    if (this.line) this.showNotice();
  }

  setShareVolume(shareVolume: number): void {
    this.show({ shareVolume });
    this.peer?.followVolume();
  }

  // What comes from the server ---------------------------------------------------

  private follow({ status, end_reason, ring_left, share }: CallRecord): void {
    const { phase, role } = this.view();
    if (status === 'accepted') {
      if (share !== undefined) this.peer?.setShare(shareInfoOf(share?.mine ? null : share));
      if (phase === 'ringing') this.enter('connecting');
      if (phase === 'incoming') this.end(END_TEXT.answeredElsewhere, LINGER.unanswered);
    } else if (status === 'ringing') {
      if (ring_left != null) this.show({ ringLeft: ring_left });
    } else {
      this.end(endTextFor(status, end_reason, role), status === 'busy' ? LINGER.busy : LINGER.ended);
    }
  }

  /** Signals about the other side's screen, camera and microphone. */
  private takePeerState({ type, payload }: CallSignal): void {
    if (type === 'share') this.peer?.setShare(shareInfoOf(payload));
    if (type === 'state') {
      const { cam, mic } = peerStateOf(payload);
      this.show({ peerCam: cam, peerMic: mic });
    }
  }

  // The connection -------------------------------------------------------------

  private openLine(): CallLine {
    const line = new CallLine(this.life, {
      isCaller: this.view().role === 'caller',
      iceServers: this.ice.servers,
      send: this.send,
      tune: (sdp) => this.share.tune(sdp),
      onTrack: (track, stream) => this.peer?.receive(track, stream),
      onPath: (state) => this.followPath(state),
      onAgreed: () => void this.share.applyProfile(),
      onOther: (signal) => this.takePeerState(signal),
    });
    this.line = line;
    this.peer = new PeerMedia(this, this.meter);
    this.own.join();
    this.life.own(whenPageCloses(() => this.hangUp()) ?? noteRunningCall(this.view().id!));
    this.showNotice();
    this.life.own(() => MireloNative.stopCallService());
    return line;
  }

  /** Shown while it still rings: without it, the phone would stop a caller's app in the background. */
  private showNotice(): void {
    const { id, kind, camOff, peer } = this.view();
    const isVideo = kind === 'video';
    MireloNative.startCallService(
      peer?.name || 'Mirelo araması',
      `${isVideo ? 'Görüntülü' : 'Sesli'} arama sürüyor`,
      `mirelo://arama/${id}`,
      isVideo && !camOff,
    );
  }

  private followPath(state: PathState): void {
    const { phase, connectedAt } = this.view();
    if (state === 'up') {
      if (phase === 'reconnecting') void this.share.recheckPath();
      if (phase !== 'active') this.enter('active', { netWarn: false });
      if (connectedAt !== null) return;
      this.show({ connectedAt: Date.now() });
      this.poll();
      return;
    }
    // Before the first connection `CONNECT_MS` decides.
    if (connectedAt === null) return;
    if (phase !== 'reconnecting') this.enter('reconnecting');
    this.cancelRestart();
    this.cancelRestart = this.phaseLife.after(state === 'lost' ? 0 : WEAK_MS, () => void this.restart());
  }

  /** Looks for another path between the two phones. Only the caller does, so that their offers do not cross. */
  private async restart(): Promise<void> {
    if (this.view().role !== 'caller') return;
    await this.phaseLife.ifWanted(this.ice.makeFresh());
    void this.line?.offer(true);
  }
}

/** The user gave the call up before the server had made it. It would go on ringing at the other side. */
function endLateCall(starting: Promise<CallStartAnswer>): void {
  sendFarewell(async () => {
    const answer = await starting.catch(() => null);
    if (answer && !answer.incoming) await getApi().hangupCall(answer.call.id);
  });
}
