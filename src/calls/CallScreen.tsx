import { useIsFocused } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import { useEffect, useEffectEvent, useState } from 'react';
import { useChatConfig } from '@/chat/engine/config/chatConfigQuery';
import { useRouteTexts } from '@/chat/shared/useRouteTexts';
import { MireloNative } from '@/platform/mireloNative';
import { safeBack } from '@/services/backNavigation';
import { toast } from '@/services/toastStore';
import { useKeepAwakeWhen } from '@/services/useKeepAwakeWhen';
import { useCall } from './core/callStore';
import { calls } from './direct/callManager';
import { CallGround, CallLayout } from './screen/CallLayout';
import { isInCall, isViewing } from './screen/callScreenRules';
import { useFullScreen } from './screen/useFullScreen';
import { ViewerLayout } from './screen/ViewerLayout';

/** Within this time a new call may take the place of the last one. */
const LEAVE_MS = 50;

/** The one-to-one call, whichever it is. Leaving the screen does not end it. */
export default function CallScreen() {
  const { ad } = useRouteTexts<'ad'>();
  const phase = useCall((call) => call.phase);
  const name = useCall((call) => call.peer?.name) || ad || 'Mirelo';
  const viewing = useCall(isViewing);
  const isFocused = useIsFocused();
  const full = useFullScreen(isFocused);
  const isLookingUp = useCallOfRoute();
  const isOver = phase === 'idle' && !isLookingUp;

  useEffect(() => {
    if (!isOver || !isFocused) return;
    const timer = setTimeout(safeBack, LEAVE_MS);
    return () => clearTimeout(timer);
  }, [isOver, isFocused]);

  // A call may be shown on a locked phone. What it leads to, such as a conversation, may not.
  useEffect(() => {
    if (isFocused) return () => void MireloNative.setShowWhenLocked(false);
  }, [isFocused]);

  useKeepAwakeWhen(phase === 'connecting' || isInCall(phase), 'mirelo-arama');
  useShareLimits();
  useShareNotices();

  return (
    <>
      <StatusBar style="light" hidden={full.on} />
      {viewing ? <ViewerLayout name={name} full={full} /> : isOver ? <CallGround /> : <CallLayout name={name} />}
    </>
  );
}

/** Opens the call that the address names. True while the server is asked about it. */
function useCallOfRoute(): boolean {
  const { id, cevapla, conv, kind, ad } = useRouteTexts<'id' | 'cevapla' | 'conv' | 'kind' | 'ad'>();
  const [isLookingUp, setIsLookingUp] = useState(() => Number(id) > 0 && useCall.getState().phase === 'idle');

  const openNamedCall = useEffectEvent(async () => {
    const call = useCall.getState();
    const wanted = Number(id);
    const answer = cevapla === '1';
    if (wanted > 0 && (call.id !== wanted || call.phase === 'idle')) {
      setIsLookingUp(true);
      await calls.openFromLink({
        id: wanted,
        conversationId: Number(conv) || undefined,
        kind: kind === 'video' ? 'video' : 'audio',
        name: ad,
        answer,
        // Opens this screen again for whoever has left it meanwhile.
        navigate: true,
      });
    } else if (answer) {
      calls.accept();
    }
    setIsLookingUp(false);
  });
  useEffect(() => {
    void openNamedCall();
  }, [id, cevapla]);
  return isLookingUp;
}

function useShareLimits(): void {
  const { max_kbps, base_kbps, stats } = useChatConfig().data?.calls?.share ?? {};
  useEffect(() => calls.setShareLimits(max_kbps, base_kbps, stats), [max_kbps, base_kbps, stats]);
}

function useShareNotices(): void {
  const { phase, error } = useCall((call) => call.share);
  useEffect(() => {
    if (phase === 'error' && error) {
      toast.error('Ekran paylaşılamadı', error);
      calls.dismissShareError();
    }
    if (phase === 'live')
      toast.success(
        'Ekranınız paylaşılıyor',
        'Başka bir uygulamaya geçebilirsiniz; durdurmak için bildirimdeki "Durdur"a dokunun.',
      );
  }, [phase, error]);
}
