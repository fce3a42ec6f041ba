/*
 * Offers two ways into a group's call: a bar that shows while one is running, and a hook for links
 * that ask for it. Both look up the conversation in the live calls of `useGroupLive` and join
 * through `withGroupCalls`. The hook joins a running call at once, but without news of one it
 * waits and then asks through an action sheet.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { groupBusy, useGroupCall, useGroupLive } from '@/calls/core/groupCallStore';
import { withGroupCalls } from '@/calls/core/loadCalls';
import { openGroupCall } from '@/calls/core/openCall';
import { actionSheet } from '@/ui/actionSheets';
import { Phone } from '@/ui/icons';
import { colors, layout, radius, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';

/** The letters may grow as long as how many talk can still be read. */
const LARGEST = 1.5;

interface GroupCallPlace {
  conversationId: number;
  name: string;
}

/** The group's running call. A tap joins it. */
export function GroupCallBar({ conversationId, name }: GroupCallPlace) {
  const live = useGroupLive(({ byConv }) => byConv[String(conversationId)]);
  // Being in a call elsewhere does not count: the conversation has to match too, otherwise the bar
  // would offer a return to the wrong call.
  const isInCall = useGroupCall((call) => call.conversationId === conversationId && groupBusy(call.phase));
  if (!live) return null;
  const enter = () => {
    // Someone already in the call only gets its screen opened again. Others join with the kind of
    // the running call, not one of their own choice.
    if (isInCall) openGroupCall(conversationId);
    else withGroupCalls((groupCalls) => groupCalls.join(conversationId, live.kind, name));
  };
  return (
    <PlainButton
      onPress={enter}
      aria-label={isInCall ? 'Grup aramasına dön' : 'Grup aramasına katıl'}
      style={styles.bar}
      fade={0.85}
    >
      <Phone size={17} color={colors.white} fill={colors.white} strokeWidth={0} />
      <Text numberOfLines={2} maxFontSizeMultiplier={LARGEST} style={styles.text}>
        {live.kind === 'video' ? 'Görüntülü' : 'Sesli'} grup araması · {`${live.count}\u00a0kişi`}
      </Text>
      <View style={styles.action}>
        <Text maxFontSizeMultiplier={LARGEST} style={styles.actionText}>
          {isInCall ? 'Dön' : 'Katıl'}
        </Text>
      </View>
    </PlainButton>
  );
}

/** After this time, the realtime engine has reported a running call. */
const NEWS_MS = 2500;

interface JoinByLink extends GroupCallPlace {
  /** The link asks for the call, and the group may have one. */
  wanted: boolean;
}

/** Joins the group's call from a link, once. Asks before it starts a call, because that rings every member. */
export function useJoinByLink({ conversationId, name, wanted }: JoinByLink): void {
  const live = useGroupLive(({ byConv }) => byConv[String(conversationId)]);
  // A ref, because it must survive renders without causing one. Once set, neither a new name nor
  // the end of the call makes the link act again.
  const done = useRef(false);
  // The name is part of the join and of the question, so an empty one holds everything back.
  const isReady = wanted && name !== '';
  const isLive = live !== undefined;

  // An effect event sees the values of the latest render without being a dependency. So `audio`
  // applies only if no call is known by the time it runs.
  const join = useEffectEvent(() =>
    withGroupCalls((groupCalls) => groupCalls.join(conversationId, live?.kind ?? 'audio', name)),
  );
  const ask = useEffectEvent(() =>
    actionSheet.show({
      title: 'Grup araması başlatılsın mı?',
      message: `Şu anda süren bir arama yok. Başlatırsanız “${name}” grubundaki herkes aranır.`,
      options: [{ label: 'Sesli arama başlat', icon: Phone, onPress: join }],
    }),
  );

  // With no call known, the timer starts. If one is reported after 1000 ms, `isLive` changes, the
  // cleanup clears the timer and the new run joins without asking. If none comes, the question
  // appears after 2500 ms. The dependencies are booleans, so a changed name or number of
  // participants does not restart the wait.
  useEffect(() => {
    if (!isReady || done.current) return;
    if (isLive) {
      done.current = true;
      join();
      return;
    }
    // `done` is set when the timer fires, not when it starts. Set earlier, it would block the join
    // for a call reported during the wait.
    const timer = setTimeout(() => {
      done.current = true;
      ask();
    }, NEWS_MS);
    return () => clearTimeout(timer);
  }, [isReady, isLive]);
}

const styles = StyleSheet.create({
  bar: {
    ...layout.row,
    gap: 10,
    marginHorizontal: 10,
    marginTop: 6,
    paddingLeft: 16,
    paddingRight: 6,
    paddingVertical: 4,
    minHeight: 44,
    borderRadius: radius.pill,
    backgroundColor: colors.success,
  },
  text: { ...type.bodyStrong, flex: 1, fontSize: 14, color: colors.white },
  action: {
    paddingHorizontal: 14,
    paddingVertical: 7,
    borderRadius: radius.pill,
    backgroundColor: 'rgba(255,255,255,0.22)',
  },
  actionText: { color: colors.white, fontSize: 13.5, fontWeight: '700' },
});
