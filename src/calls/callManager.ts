import type { CallKind, CallPeer, CallRecord } from '@/api/records/calls';
import type { CallAction } from '@/platform/mireloNative';
import { toast } from '@/services/toastStore';
import { idleCall, isLive, useCall } from './core/callStore';
import { registerCallHold } from './shared/keepAlive';

export interface CallLink {
  id: number;
  conversationId?: number;
  kind?: CallKind;
  name?: string;
  answer?: boolean;
  navigate?: boolean;
}

/** One-to-one calls. None starts or rings yet. */
class CallManager {
  /** Runs before a call is placed or answered: a group call ends itself here. */
  beforeStart: (() => void) | null = null;

  start(_conversationId: number, _kind: CallKind, _peer: CallPeer): void {
    toast.info('Arama başlatılamadı', 'Aramalar hazırlanıyor.');
  }
  clear(): void {
    useCall.setState(idleCall);
  }
  onRing(_records: readonly CallRecord[]): void {}
  openFromLink(_link: CallLink): void {}
  onCallEndedPush(_callId: number): void {}
  onNativeAction(_action: CallAction): void {}
  onCallKit(_event: unknown): void {}
}

export const calls = new CallManager();

registerCallHold({ busy: () => isLive(useCall.getState().phase), subscribe: useCall.subscribe });
