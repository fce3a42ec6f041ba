/*
 * Shows a bar under the chat header while the conversation has a watch session, and opens the
 * watch screen when tapped. The session and the mini player's conversation come from the shared
 * watch store, so the bar follows them without any state of its own. The config and the kind of
 * conversation decide whether it may appear at all.
 */
import { Image } from 'expo-image';
import { router } from 'expo-router';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { ConversationKind } from '@/api/records/chat';
import { MonitorPlay } from '@/ui/icons';
import { alpha, colors, layout, radius, textOn, type } from '@/ui/theme';
import { useWatchConfig } from '@/watch/core/watchAvailability';
import { watchAllowedKind } from '@/watch/core/watchRules';
import { useWatch } from '@/watch/core/watchStore';

interface WatchBannerProps {
  conversationId: number;
  kind: ConversationKind;
  accent: string;
}

/** Opens what the conversation is watching together. */
export function WatchBanner({ conversationId, kind, accent }: WatchBannerProps) {
  const config = useWatchConfig();
  // An unknown conversation and one without a session both end up as null, so a single check below
  // covers them.
  const session = useWatch(({ convs }) => convs[conversationId]?.session ?? null);
  // Reduced to a boolean, because only this conversation matters here, not which other one is in
  // the mini player.
  const isInMini = useWatch(({ mini }) => mini === conversationId);
  // This return has to stay below the hooks, since React needs the same hooks in the same order at
  // each render.
  if (!config || !session || !watchAllowedKind(kind)) return null;

  // Used in the headline and again in the pill, so the two agree.
  const action = isInMini ? 'Aç' : 'Katıl';
  const watching = session.viewers.length;
  // The route parameter is text, hence the String call. The accent background rises from 0.18 to
  // 0.3 opacity while pressed. Without a thumbnail, an icon fills a box of the same size, so the
  // layout does not shift. With no viewers the count is left out of the second line.
  return (
    <Pressable
      onPress={() => router.push({ pathname: '/izle/[id]', params: { id: String(conversationId) } })}
      role="button"
      aria-label={`Birlikte İzle sürüyor: ${session.title}. Katılmak için dokunun`}
      style={({ pressed }) => [
        styles.bar,
        { backgroundColor: alpha(accent, pressed ? 0.3 : 0.18), borderColor: alpha(accent, 0.4) },
      ]}
    >
      {session.thumb ? (
        <Image accessibilityLabel="" source={{ uri: session.thumb }} contentFit="cover" style={styles.thumb} />
      ) : (
        <View style={[styles.thumb, { backgroundColor: alpha(accent, 0.2) }]}>
          <MonitorPlay size={20} color={accent} />
        </View>
      )}
      <View style={layout.fill}>
        <Text numberOfLines={1} style={[styles.head, { color: accent }]}>
          Birlikte İzle sürüyor · {action}
        </Text>
        <Text numberOfLines={1} style={styles.title}>
          {session.title}
          {watching > 0 ? ` · ${watching} kişi izliyor` : ''}
        </Text>
      </View>
      <View style={[styles.pill, { backgroundColor: accent }]}>
        <Text style={[styles.pillText, { color: textOn(accent) }]}>{action}</Text>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bar: {
    ...layout.row,
    gap: 10,
    marginHorizontal: 10,
    marginTop: 6,
    padding: 8,
    borderRadius: radius.md,
    borderWidth: 1,
  },
  thumb: { ...layout.centred, width: 64, height: 36, borderRadius: radius.xs },
  head: { ...type.caption, fontWeight: '700' },
  title: { ...type.small, color: colors.text },
  pill: { paddingHorizontal: 12, paddingVertical: 6, borderRadius: radius.pill },
  pillText: { fontSize: 13, fontWeight: '700' },
});
