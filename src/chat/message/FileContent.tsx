import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { formatBytes } from '@/api/formatters';
import type { Attachment, Message } from '@/api/records/chat';
import { openAttachment, saveAttachment } from '@/chat/engine/files/attachmentFiles';
import { hasFailed } from '@/chat/engine/messages/messageDelivery';
import { orToast } from '@/services/orToast';
import { toast } from '@/services/toastStore';
import { Download, File } from '@/ui/icons';
import { innerButton } from '@/ui/innerTaps';
import { colors, layout, radius } from '@/ui/theme';
import { haptic } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import { insetColor, LONG_PRESS_MS, softText, useLeastWidth } from './messageLook';

interface FileContentProps {
  m: Message & { attachment: Attachment };
  mine: boolean;
  onLongPress?: () => void;
}

type Action = 'open' | 'save';

/** The PDF file of a message: a tap opens it in another app. */
export function FileContent({ m, mine, onLongPress }: FileContentProps) {
  const { attachment, conversation_id, pending, progress } = m;
  const [running, setRunning] = useState<{ action: Action; percent: number } | null>(null);
  const minWidth = useLeastWidth(230);
  const name = attachment.name || 'Belge';

  const run = async (action: Action) => {
    if (pending || running) return;
    setRunning({ action, percent: 0 });
    const ref = { conversationId: conversation_id, attachment };
    const follow = (fraction: number) => setRunning({ action, percent: Math.round(fraction * 100) });
    if (action === 'open') await orToast('Belge açılamadı', openAttachment(ref, follow));
    else {
      const saved = await orToast('İndirilemedi', saveAttachment(ref, follow));
      if (saved?.value) {
        haptic.success();
        toast.success('Kaydedildi', `${name} → ${saved.value}`);
      }
    }
    setRunning(null);
  };

  const press = (action: Action) => ({
    ...innerButton,
    // A tap anywhere on a failed message sends it again; a disabled button would swallow it.
    disabled: Boolean(pending),
    onPress: () => void run(action),
    onLongPress,
    delayLongPress: LONG_PRESS_MS,
    role: pending ? undefined : ('button' as const),
  });
  const actionText = { color: mine ? colors.white : colors.brandText };

  return (
    <View style={[styles.card, { minWidth, backgroundColor: insetColor(mine) }]}>
      <Pressable {...press('open')} aria-label={pending ? undefined : `${name} aç`} style={styles.row}>
        <View style={styles.tile}>
          <File size={16} color={colors.white} />
          <Text maxFontSizeMultiplier={1.2} style={styles.tileText}>
            PDF
          </Text>
        </View>
        <View style={styles.texts}>
          <Text numberOfLines={2} style={styles.name}>
            {name}
          </Text>
          <Text numberOfLines={1} style={[styles.detail, { color: softText(mine) }]}>
            {running ? runningText(running) : `${formatBytes(attachment.size)} · PDF`}
          </Text>
        </View>
        {running ? <Wheel size="small" color={colors.white} /> : null}
      </Pressable>
      {pending ? (
        hasFailed(m) || progress === undefined ? null : (
          <View style={styles.track}>
            <View style={[styles.filled, { width: `${Math.round(progress * 100)}%` }]} />
          </View>
        )
      ) : (
        <View style={[styles.actions, { borderTopColor: insetColor(mine) }]}>
          <Pressable {...press('open')} hitSlop={6} style={styles.action}>
            <Text style={[styles.actionText, actionText]}>Aç</Text>
          </Pressable>
          <Pressable {...press('save')} hitSlop={6} style={styles.action}>
            <Download size={14} {...actionText} />
            <Text style={[styles.actionText, actionText]}>Kaydet</Text>
          </Pressable>
        </View>
      )}
    </View>
  );
}

function runningText({ action, percent }: { action: Action; percent: number }): string {
  const doing = action === 'open' ? 'Açılıyor' : 'İndiriliyor';
  return percent > 0 ? `${doing} · %${percent}` : `${doing}…`;
}

const styles = StyleSheet.create({
  card: { borderRadius: radius.md, overflow: 'hidden' },
  row: { ...layout.row, gap: 10, padding: 10 },
  tile: { ...layout.centred, width: 40, height: 46, borderRadius: 9, gap: 2, backgroundColor: '#dc2626' },
  tileText: { color: colors.white, fontSize: 9.5, fontWeight: '800', letterSpacing: 0.4 },
  texts: { flex: 1, gap: 2 },
  name: { color: colors.text, fontSize: 14.5, lineHeight: 19, fontWeight: '600' },
  detail: { fontSize: 12, lineHeight: 16, fontVariant: ['tabular-nums'] },
  track: { height: 3, backgroundColor: 'rgba(255,255,255,0.18)' },
  filled: { height: 3, backgroundColor: colors.white },
  actions: { flexDirection: 'row', borderTopWidth: 1 },
  action: { ...layout.row, flex: 1, justifyContent: 'center', gap: 6, minHeight: 38 },
  actionText: { fontSize: 13.5, fontWeight: '700' },
});
