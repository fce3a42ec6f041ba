import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Message } from '@/api/records/chat';
import { Eye, EyeOff } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { Wheel } from '@/ui/Wheel';
import { LONG_PRESS_MS, softText, useLeastWidth } from './messageLook';
import { canOpenOnce, openOnce, useViewOnce } from './viewOnce';

interface ViewOnceBubbleProps {
  m: Message;
  mine: boolean;
  accent: string;
  onLongPress?: () => void;
}

/** Placeholder of a photo that its receiver can open once. The thread never shows the photo itself. */
export function ViewOnceBubble({ m, mine, accent, onLongPress }: ViewOnceBubbleProps) {
  // Compares inside the selector, so the result changes just for the bubble whose photo starts or
  // stops opening.
  const isOpening = useViewOnce(({ opening }) => opening === m.id);
  const minWidth = useLeastWidth(210);
  const openable = canOpenOnce(m, mine);
  const { title, detail, label } = textsOf(m, mine);
  // In own messages the ring and the eye are white whatever this says, and the wheel alone uses
  // it. In received ones it colours all three: accent while the photo can be opened, soft
  // afterwards.
  const ringColor = openable ? accent : softText(mine);
  const Icon = openable ? Eye : EyeOff;
  return (
    <Pressable
      onPress={openable ? () => void openOnce(m) : undefined}
      onLongPress={onLongPress}
      delayLongPress={LONG_PRESS_MS}
      // A disabled button would keep the long press from the message.
      role={openable ? 'button' : 'img'}
      aria-label={label}
      aria-busy={isOpening}
      style={[styles.row, { minWidth }]}
    >
      <View style={[styles.ring, { borderColor: mine ? colors.white : ringColor }]}>
        {isOpening ? (
          <Wheel size="small" color={ringColor} />
        ) : (
          <Icon size={19} color={mine ? colors.white : ringColor} />
        )}
      </View>
      <View style={styles.texts}>
        <Text style={[styles.title, !openable && { color: mine ? colors.white : colors.textMuted }]}>{title}</Text>
        <Text style={[styles.detail, { color: softText(mine) }]}>{detail}</Text>
      </View>
    </Pressable>
  );
}

/**
 * Own messages are handled first, so the sender's text stays the same after the receiver has
 * looked. Sending changes the spoken label but not the visible text.
 */
function textsOf({ view_once, pending }: Message, mine: boolean): { title: string; detail: string; label: string } {
  if (mine) {
    return {
      title: 'Fotoğraf',
      detail: 'Tek seferlik · alıcı bir kez görebilir',
      label: pending ? 'Tek seferlik fotoğraf gönderiliyor' : 'Tek seferlik fotoğraf',
    };
  }
  // A message without view_once data counts as not yet opened.
  if (view_once?.opened) return { title: 'Açıldı', detail: 'Tek seferlik fotoğraf görüldü', label: 'Açıldı' };
  return {
    title: 'Fotoğraf',
    detail: 'Tek seferlik · bir kez açılır',
    label: 'Tek seferlik fotoğraf · açmak için dokun',
  };
}

const styles = StyleSheet.create({
  row: { ...layout.row, gap: 11, paddingVertical: 2 },
  ring: { ...layout.centred, width: 40, height: 40, borderRadius: 20, borderWidth: 2, borderStyle: 'dashed' },
  texts: { flexShrink: 1, gap: 1 },
  title: { color: colors.text, fontSize: 15, lineHeight: 20, fontWeight: '700' },
  detail: { fontSize: 12, lineHeight: 16 },
});
