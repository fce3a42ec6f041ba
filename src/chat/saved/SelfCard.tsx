import { useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import { errorMessage, getApi } from '@/api/apiFactory';
import { openConversationById } from '@/chat/inbox/rowActions';
import { toast } from '@/services/toastStore';
import { ChevronRight, NotebookPen } from '@/ui/icons';
import { alpha, colors, radius, textOn, type } from '@/ui/theme';

interface SelfCardProps {
  accent: string;
  /** Whether the screen is still the one in front. */
  isInFront(): boolean;
}

/** Leads to the conversation that the user has with nobody else. */
export function SelfCard({ accent, isInFront }: SelfCardProps) {
  const [opening, setOpening] = useState(false);
  const open = async () => {
    if (opening) return;
    setOpening(true);
    try {
      const { id } = await getApi().selfChat();
      if (isInFront()) openConversationById(id);
    } catch (error) {
      toast.error('Açılamadı', errorMessage(error));
    }
    setOpening(false);
  };
  return (
    <Pressable
      onPress={() => void open()}
      role="button"
      aria-label="Kendime not sohbetini aç"
      aria-busy={opening}
      style={({ pressed }) => [
        styles.card,
        { backgroundColor: alpha(accent, 0.12), borderColor: alpha(accent, 0.4) },
        pressed && styles.pressed,
      ]}
    >
      <View style={[styles.tile, { backgroundColor: accent }]}>
        <NotebookPen size={22} color={textOn(accent)} />
      </View>
      <View style={styles.texts}>
        <Text style={type.bodyStrong}>Kendime not</Text>
        <Text style={type.small}>Notlar, bağlantılar ve dosyalar — yalnızca sen görürsün</Text>
      </View>
      {opening ? <ActivityIndicator color={accent} /> : <ChevronRight size={20} color={colors.textSubtle} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    marginHorizontal: 16,
    marginTop: 8,
    marginBottom: 8,
    padding: 14,
    borderRadius: radius.lg,
    borderWidth: 1,
  },
  pressed: { opacity: 0.85 },
  tile: { width: 46, height: 46, borderRadius: radius.md, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, gap: 2 },
});
