import { useIsFocused } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { useConversations } from '@/chat/engine/conversations/conversationList';
import { useRouteTexts } from '@/chat/shared/useRouteTexts';
import { safeBack } from '@/services/backNavigation';
import { useKeepAwakeWhen } from '@/services/useKeepAwakeWhen';
import { groupBusy, useGroupCall, useGroupLive } from './core/groupCallStore';
import { groupCalls } from './group/groupCallEngine';
import { GroupLayout } from './group/screen/GroupLayout';
import { JoinOffer } from './group/screen/JoinOffer';

/** How long the screen says why the call is over. */
const LEAVE_MS = 1400;

/** The group call of one conversation, or of one voice room. Leaving the screen does not end it. */
export default function GroupCallScreen() {
  const { conv } = useRouteTexts<'conv'>();
  const key = Number(conv) || 0;
  const phase = useGroupCall((call) => (call.conversationId === key ? call.phase : 'idle'));
  const title = useCallTitle(key);
  const isFocused = useIsFocused();

  const leave = useEffectEvent(() => {
    // A one-to-one call, for which the group was left, may lie over this screen.
    if (isFocused) safeBack();
    else groupCalls.clear();
  });
  useEffect(() => {
    if (phase !== 'ended') return;
    const timer = setTimeout(() => leave(), LEAVE_MS);
    return () => clearTimeout(timer);
  }, [phase]);

  // Not earlier: the offer to join would show while the screen leaves.
  useEffect(() => () => groupCalls.clear(), []);

  useKeepAwakeWhen(groupBusy(phase), 'mirelo-grup-arama');
  return (
    <View style={styles.screen}>
      <StatusBar style="light" />
      {phase === 'idle' ? <JoinOffer conversation={key} title={title} /> : <GroupLayout title={title} />}
    </View>
  );
}

function useCallTitle(key: number): string {
  const joined = useGroupCall((call) => (call.conversationId === key ? call.title : ''));
  const live = useGroupLive(({ byConv }) => byConv[String(key)]?.title);
  const listed = useConversations().data?.list.find(({ id }) => id === key)?.title;
  return joined || live || listed || (key < 0 ? 'Ses kanalı' : 'Grup araması');
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: '#0b0816' } });
