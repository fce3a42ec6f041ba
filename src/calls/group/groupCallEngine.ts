import type { CallKind, LiveGroupCall } from '@/api/records/calls';
import { whenSignedOut } from '@/api/sessionStore';
import { chooseSpeaker } from '@/platform/callSound';
import { MireloNative } from '@/platform/mireloNative';
import { hasRTC } from '@/platform/webrtc';
import { toast } from '@/services/toastStore';
import { isLive, useCall } from '../core/callStore';
import { groupBusy, idleGroupCall, useGroupCall, useGroupLive } from '../core/groupCallStore';
import { openGroupCall } from '../core/openCall';
import { calls } from '../direct/callManager';
import { registerCallHold } from '../shared/keepAlive';
import { GroupCall } from './groupCall';

/** Joins and leaves group calls, of which there is one at a time, and passes on what the user taps. */
class GroupCalls {
  private call: GroupCall | null = null;
  /** Each call is announced once, though it may ring again. */
  private readonly announced = new Set<number>();

  /** The key is a conversation's id, or minus the id of a space room. */
  join(key: number, kind: CallKind, title: string): void {
    const { phase, conversationId } = useGroupCall.getState();
    if (groupBusy(phase) && conversationId === key) {
      openGroupCall(key);
      return;
    }
    if (isLive(useCall.getState().phase)) {
      toast.info('Önce süren aramayı bitirin', 'Aynı anda tek arama yapılabilir.');
      return;
    }
    if (!hasRTC) {
      toast.info('Grup araması', 'Arama yalnızca telefon uygulamasında yapılabilir.');
      return;
    }
    // The server gets the leave before it gets the next join.
    this.leave(true);
    this.enter(key, kind, title);
  }

  private enter(key: number, wantedKind: CallKind, title: string): void {
    const space = key < 0;
    // A running call keeps its kind.
    const kind = space ? 'audio' : (useGroupLive.getState().byConv[String(key)]?.kind ?? wantedKind);
    const camOff = kind === 'audio' || wantedKind === 'audio';
    const call = { conversationId: key, title, kind, camOff, space, startedAt: Date.now() };
    useGroupCall.setState({ ...idleGroupCall, ...call, phase: 'joining' });
    this.call = new GroupCall();
    toast.hideFor(key);
    openGroupCall(key);
    void this.call.join();
  }

  leave(silent = false): void {
    const { phase, space } = useGroupCall.getState();
    if (!groupBusy(phase)) return;
    const endText = space ? 'Ses kanalından ayrıldınız' : 'Aramadan ayrıldınız';
    this.call?.leave(silent ? null : endText);
  }

  /** Takes a call that is over off the screen. */
  clear(): void {
    if (!groupBusy()) useGroupCall.setState(idleGroupCall);
  }

  /** Ends the call on this phone only. */
  close(): void {
    this.call?.end(null);
    this.clear();
  }

  // During the call ----------------------------------------------------------------

  toggleMute(): void {
    this.call?.own.toggleMute();
  }

  toggleCam(): void {
    this.call?.own.toggleCamera();
  }

  flipCam(): void {
    void this.call?.own.switchCamera();
  }

  toggleSpeaker(): void {
    const speaker = !useGroupCall.getState().speaker;
    chooseSpeaker(speaker);
    this.call?.show({ speaker });
  }

  toggleDeaf(): void {
    this.call?.toggleDeaf();
  }

  startShare(): void {
    void this.call?.screen.start();
  }

  stopShare(): void {
    this.call?.screen.stop();
  }

  // Calls of others ------------------------------------------------------------------

  /** The group calls that run in the user's conversations, as the server lists them with its news. */
  onLive(live?: readonly LiveGroupCall[]): void {
    if (!live) return;
    useGroupLive.setState({ byConv: Object.fromEntries(live.map((call) => [String(call.conversation_id), call])) });
    for (const call of live) {
      // Whoever has left it knows of it.
      if (call.joined) this.announced.add(call.id);
      if (call.ring_left <= 0 || this.announced.has(call.id) || groupBusy()) continue;
      this.announced.add(call.id);
      this.announce(call);
    }
  }

  private announce({ conversation_id: key, kind, title, started_by, people }: LiveGroupCall): void {
    const name = `${title || 'Grup'} · ${kind === 'video' ? 'görüntülü' : 'sesli'} grup araması`;
    toast.show({
      kind: 'message',
      title: name,
      body: `${started_by.name} başlattı. Katılmak için dokun.`,
      avatar: { uri: (started_by.id && people[0]?.avatar) || null, name, kind: 'group' },
      conversationId: key,
      onPress: () => this.join(key, kind, title),
    });
  }
}

export const groupCalls = new GroupCalls();

registerCallHold({ busy: () => groupBusy(), subscribe: useGroupCall.subscribe });
// The notice of a shared screen has a button of its own.
MireloNative.onCallAction(({ action }) => action === 'stopShare' && groupCalls.stopShare());
calls.beforeStart = () => groupCalls.leave(true);
whenSignedOut(() => groupCalls.close());
