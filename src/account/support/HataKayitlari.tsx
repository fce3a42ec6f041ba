/*
 * Lists the errors logged on this phone and lets the user copy, share or delete them. readErrors
 * fills the state when the screen mounts, and the cards, the count and both exports work from that
 * one snapshot. EntryCard shortens a long stack for display, while asText passes the entries on
 * whole. Clearing empties the log and the snapshot, which brings up the empty state.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { appBuild, appVersion, deviceInfo } from '@/api/appConfig';
import { formatDate, formatTime } from '@/api/formatters';
import { clearErrors, type ErrorLogEntry, errorsAsText, readErrors } from '@/services/errorLog';
import { copyAndTell, shareText } from '@/services/shareText';
import { toast } from '@/services/toastStore';
import { Bug, Copy, Share2, Trash2 } from '@/ui/icons';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { Button, EmptyState, Header, IconButton } from '@/ui/uiKit';

/**
 * Used twice per card: the split keeps the first 6 lines of the stack, and numberOfLines caps what
 * they take up once wrapped. A stack of 40 lines gives 6, or fewer when a long one wraps.
 */
const SHOWN_STACK_LINES = 6;

/** An entry may come from an older app, with a kind that this one does not know. */
const KINDS: ReadonlyMap<string, { label: string; severe?: boolean }> = new Map([
  ['js', { label: 'Hata' }],
  ['fatal', { label: 'Ciddi hata', severe: true }],
  ['render', { label: 'Ekran hatası' }],
  ['native', { label: 'Yerel çökme', severe: true }],
  ['promise', { label: 'İşlem hatası' }],
  ['update', { label: 'Güncelleme' }],
]);

/**
 * The heading adds version, build and device, which the entries on the cards do not show.
 */
const asText = (entries: readonly ErrorLogEntry[]) =>
  errorsAsText(entries, `Mirelo ${appVersion} (${appBuild}) · ${deviceInfo().name}`);

/** What went wrong on this phone, for the user to hand to support. */
export default function HataKayitlari() {
  const { bottom } = useSafeAreaInsets();
  // readErrors is passed, not called, so React runs it for the first render alone. An error logged
  // while the screen is open appears the next time it is mounted.
  const [entries, setEntries] = useState(readErrors);
  const copy = () => copyAndTell(asText(entries));
  // Whoever closes the share sheet has changed their mind.
  const share = () => shareText(asText(entries), 'Mirelo hata kayıtları').catch(() => {});
  // Both steps are needed: without setEntries the old cards would stay on the screen, and without
  // clearErrors they would be back at the next visit.
  const clear = () => {
    clearErrors();
    setEntries([]);
    toast.success('Kayıtlar temizlendi');
  };

  // This return stands after the hooks, so their order is the same with and without entries. It
  // also leaves out copying and sharing when there is nothing to send.
  if (!entries.length) {
    return (
      <View style={layout.screen}>
        <Header title="Hata kayıtları" />
        <EmptyState
          icon={<Bug size={30} color={colors.textMuted} />}
          title="Kayıt yok"
          text="Uygulamada bir hata olursa burada görünür. Destek ekibine iletmek için paylaşabilirsiniz."
        />
      </View>
    );
  }
  // Two entries may carry the same time, so the card keys add the position. Positions are stable
  // here, because the list only ever goes from filled to empty.
  return (
    <View style={layout.screen}>
      <Header
        title="Hata kayıtları"
        subtitle={`${entries.length} kayıt`}
        right={
          <>
            <IconButton label="Kopyala" onPress={copy}>
              <Copy size={20} color={colors.text} />
            </IconButton>
            <IconButton label="Paylaş" onPress={share}>
              <Share2 size={20} color={colors.text} />
            </IconButton>
          </>
        }
      />
      <ScrollView contentContainerStyle={[styles.content, { paddingBottom: bottom + space.xxl }]}>
        {entries.map((entry, place) => (
          <EntryCard key={`${entry.at} ${place}`} entry={entry} />
        ))}
        <Button
          title="Kayıtları temizle"
          variant="secondary"
          icon={<Trash2 size={18} color={colors.text} />}
          onPress={clear}
        />
      </ScrollView>
    </View>
  );
}

/**
 * Route and stack are tested with a ternary because `&&` would leave an empty string as a bare
 * child of the View, which React Native does not accept outside a Text.
 */
function EntryCard({ entry: { kind, at, message, route, stack } }: { entry: ErrorLogEntry }) {
  // An unknown kind is shown under its raw name and in the warning colour, since `severe` defaults
  // to false.
  const { label, severe = false } = KINDS.get(kind) ?? { label: kind };
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <Text style={[styles.kind, { color: severe ? colors.dangerText : colors.warningText }]}>{label}</Text>
        <Text style={type.caption}>{`${formatDate(at)} ${formatTime(at)}`}</Text>
      </View>
      <Text selectable style={type.body}>
        {message}
      </Text>
      {route ? <Text style={type.caption}>{`Ekran: ${route}`}</Text> : null}
      {stack ? (
        <Text selectable numberOfLines={SHOWN_STACK_LINES} style={styles.stack}>
          {stack.split('\n').slice(0, SHOWN_STACK_LINES).join('\n')}
        </Text>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  content: { gap: space.md, padding: space.lg },
  card: { ...layout.card, gap: 6, padding: 14, borderRadius: radius.lg },
  head: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: 8 },
  kind: { ...type.small, fontWeight: '700' },
  stack: { fontFamily: 'monospace', fontSize: 11, lineHeight: 15, color: colors.textMuted },
});
