import { StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { openConversationById } from '@/chat/inbox/rowActions';
import { useChange } from '@/services/useChange';
import { ChevronRight, NotebookPen } from '@/ui/icons';
import { alpha, colors, layout, radius, textOn, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';

interface SelfCardProps {
  accent: string;
  /** Whether the screen is still the one in front. */
  isInFront(): boolean;
}

/** Opens the user's conversation with themselves. */
export function SelfCard({ accent, isInFront }: SelfCardProps) {
  const open = useChange({
    send: () => getApi().selfChat(),
    done({ id }) {
      if (isInFront()) openConversationById(id);
    },
    failure: 'Açılamadı',
  });
  return (
    <PlainButton
      onPress={() => open.run()}
      aria-label="Kendime not sohbetini aç"
      aria-busy={open.busy}
      style={[styles.card, { backgroundColor: alpha(accent, 0.12), borderColor: alpha(accent, 0.4) }]}
      fade={0.85}
    >
      <View style={[styles.tile, { backgroundColor: accent }]}>
        <NotebookPen size={22} color={textOn(accent)} />
      </View>
      <View style={styles.texts}>
        <Text style={type.bodyStrong}>Kendime not</Text>
        <Text style={type.small}>Notlar, bağlantılar ve dosyalar — yalnızca sen görürsün</Text>
      </View>
      {open.busy ? <Wheel color={accent} /> : <ChevronRight size={20} color={colors.textSubtle} />}
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  card: {
    ...layout.row,
    gap: 14,
    marginHorizontal: 16,
    marginTop: 8,
    marginBottom: 8,
    padding: 14,
    borderRadius: radius.lg,
    borderWidth: 1,
  },
  tile: { ...layout.centred, width: 46, height: 46, borderRadius: radius.md },
  texts: { flex: 1, gap: 2 },
});
