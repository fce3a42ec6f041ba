import type { CallKind, CallPeer, CallRecord } from '@/api/records/calls';
import type { CallAction } from '@/platform/mireloNative';
import { toast } from '@/services/toastStore';
import { idleCall, useCall } from './core/callStore';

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
