/*
 * Shows whether a group call is running in a conversation and lets the user join it, start one or
 * go back. Both joining and starting go through `groupCalls.join`; the live entry only decides the
 * texts and the kind of call that is passed along.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { safeBack } from '@/services/backNavigation';
import { UsersRound } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { Button } from '@/ui/uiKit';
import { useGroupLive } from '../../core/groupCallStore';
import { groupCalls } from '../groupCallEngine';

/** Offers the call to somebody who is not in it. */
export function JoinOffer({ conversation, title }: { conversation: number; title: string }) {
  const { top, bottom } = useSafeAreaInsets();
  // The keys of `byConv` are strings. Without a running call there is no entry, and `live` is
  // undefined.
  const live = useGroupLive(({ byConv }) => byConv[String(conversation)]);
  // A negative number stands for a voice room. Its own texts then win over `question` and `join`,
  // so the number of people is not shown there.
  const isRoom = conversation < 0;
  const question = live ? `${live.count} kişi görüşmede` : 'Bu grupta şu an süren arama yok';
  const join = live ? 'Katıl' : 'Sesli grup araması başlat';
  // A running call is joined with its own kind, so a video call stays one. Without a call the kind
  // is 'audio', as the button's text promises.
  return (
    <ScrollView contentContainerStyle={[styles.page, { paddingTop: top + 24, paddingBottom: bottom + 24 }]}>
      <View style={styles.medal}>
        <UsersRound size={38} color={colors.white} />
      </View>
      <Text style={styles.title}>{title}</Text>
      <Text style={styles.text}>{isRoom ? 'Ses kanalına katılmak ister misin?' : question}</Text>
      <View style={styles.buttons}>
        <Button
          title={isRoom ? 'Sese katıl' : join}
          onPress={() => groupCalls.join(conversation, live?.kind ?? 'audio', title)}
          variant="secondary"
          style={styles.join}
        />
        <Button title="Kapat" variant="ghost" onPress={safeBack} />
      </View>
    </ScrollView>
  );
}

/**
 * `flexGrow` centres the page while there is room, and a long title or a low window still scrolls.
 */
const styles = StyleSheet.create({
  page: { ...layout.centred, flexGrow: 1, gap: 10, paddingHorizontal: 28 },
  medal: {
    ...layout.centred,
    width: 84,
    height: 84,
    borderRadius: 42,
    marginBottom: 8,
    backgroundColor: 'rgba(255,255,255,0.1)',
  },
  title: { maxWidth: '100%', color: colors.white, fontSize: 22, fontWeight: '700', textAlign: 'center' },
  text: { color: 'rgba(255,255,255,0.75)', fontSize: 15, textAlign: 'center' },
  buttons: { alignSelf: 'stretch', maxWidth: 360, gap: 8, marginTop: 18 },
  join: { backgroundColor: colors.success, borderWidth: 0 },
});
