import { shallow } from 'zustand/shallow';
import type {
  GroupCallParticipant,
  GroupCallSignal,
  GroupCallState,
  IceServer,
  OutgoingGroupSignal,
} from '@/api/records/calls';
import type { MediaStreamTrack } from '@/platform/webrtc';
import type { GroupCallPeer } from '../core/groupCallStore';
import type { Lifetime } from '../shared/lifetime';
import type { GroupContext } from './groupContext';
import type { GroupMedia } from './groupMedia';
import { PeerLink, type PeerSignal } from './peerLink';

interface Peer {
  info: GroupCallParticipant;
  link: PeerLink | null;
}

interface MeshOptions {
  own: GroupMedia;
  iceServers(): readonly IceServer[];
  /** Drops the signal when `until` is over before it has left. */
  send(signal: OutgoingGroupSignal, until: Lifetime): void;
}

/** Connects this phone with each participant directly. */
export class Mesh {
  private readonly peers = new Map<number, Peer>();
  private me = { id: 0, seq: 0 };
  /** The id of the last signal that was received. */
  cursor = 0;
  private screen: MediaStreamTrack | null = null;

  constructor(
    private readonly call: GroupContext,
    private readonly options: MeshOptions,
  ) {}

  take({ participants, signals = [] }: GroupCallState, me: { id: number; seq: number }): void {
    this.me = me;
    const others = participants.filter(({ id }) => id !== me.id);
    for (const { info, link } of this.peers.values()) {
      // Whoever joins again gets another number, and needs a new connection.
      if (others.some(({ id, seq }) => id === info.id && seq === info.seq)) continue;
      link?.life.end();
      this.peers.delete(info.id);
    }
    for (const info of others) {
      const peer = this.peers.get(info.id);
      if (peer) peer.info = info;
      else this.add(info);
    }
    for (const signal of signals) {
      if (signal.id <= this.cursor) continue;
      this.cursor = signal.id;
      this.receive(signal);
    }
    this.render();
  }

  private add(info: GroupCallParticipant): void {
    const peer: Peer = { info, link: null };
    this.peers.set(info.id, peer);
    if (this.isOfferer(peer)) this.open(peer).begin();
  }

  /** Whoever joins later makes the offers. */
  private isOfferer({ info }: Peer): boolean {
    return this.me.seq > info.seq;
  }

  /** Replaces an earlier connection. */
  private open(peer: Peer): PeerLink {
    peer.link?.life.end();
    peer.link = new PeerLink(this.call, {
      isOfferer: this.isOfferer(peer),
      iceServers: this.options.iceServers(),
      own: this.options.own,
      screen: () => this.screen,
      send: (signal, until) => this.send(peer, signal, until),
      onChange: () => this.render(),
      onBroken: () => this.open(peer).begin(),
    });
    return peer.link;
  }

  private send({ info }: Peer, signal: PeerSignal, until: Lifetime): void {
    const payload = { ...signal.payload, fs: this.me.seq, ts: info.seq };
    this.options.send({ to: info.id, type: signal.type, payload } as OutgoingGroupSignal, until);
  }

  private receive(signal: GroupCallSignal): void {
    const { type, from, payload } = signal;
    const peer = this.peers.get(from);
    // A signal from before one of the two has left and joined again is out of date.
    if (!peer || payload?.fs !== peer.info.seq || payload.ts !== this.me.seq) return;
    // An offer comes twice when its sender has got no reply from the server.
    if (type === 'offer' && payload.sdp === peer.link?.lastOffer) return;
    const isFirst = type === 'offer' && payload.fresh === true && !this.isOfferer(peer);
    const link = !peer.link || (isFirst && peer.link.lastOffer) ? this.open(peer) : peer.link;
    link.receive(signal);
  }

  /** Shows everybody the own screen, or ends that with null. */
  async showScreen(track: MediaStreamTrack | null): Promise<void> {
    this.screen = track;
    for (const { link } of this.peers.values()) {
      await link?.showScreen(track);
      // The share was stopped meanwhile: whoever joins next must not get its picture.
      if (this.screen !== track) return;
    }
  }

  followDeaf(): void {
    for (const { link } of this.peers.values()) link?.followDeaf();
  }

  private render(): void {
    const shown = this.call.view().peers;
    const peers = [...this.peers.values()].map(({ info, link }) => {
      const { id, name, avatar, mirelo = false, mic, cam } = info;
      const videoUrl = (cam && link?.videoUrl) || null;
      const peer: GroupCallPeer = { id, name, avatar, mirelo, mic, cam, connected: link?.isUp === true, videoUrl };
      const before = shown.find((one) => one.id === id);
      return before && shallow(before, peer) ? before : peer;
    });
    if (!shallow(shown, peers)) this.call.show({ peers });
  }
}
