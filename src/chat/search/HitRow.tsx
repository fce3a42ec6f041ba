/*
 * Draws one search result as a pressable row: the conversation's picture and title, the time, the
 * sender with what is attached, and the body with the searched words marked. A press opens the
 * conversation at that very message, so both ids are needed.
 */
import { StyleSheet, Text, View } from 'react-native';
import { formatListTime } from '@/api/formatters';
import type { MessageHit } from '@/api/records/chat';
import { conversationTitle } from '@/chat/engine/conversations/conversationRules';
import { openMessage } from '@/chat/shared/openMessage';
import { Avatar, avatarKindFor } from '@/ui/avatars';
import { alpha, colors, layout, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { Highlighted } from './Highlighted';

interface HitRowProps {
  hit: MessageHit;
  /**
   * The words as typed, which Highlighted looks for in the body.
   */
  q: string;
  accent: string;
}

/** A found message. */
export function HitRow({ hit, q, accent }: HitRowProps) {
  const { id, conversation_id, conversation, kind, user_name, body, created_at } = hit;
  // May differ from the stored name: a hit of kind 'self' is shown as 'Kendime not'.
  const title = conversationTitle({ kind, title: conversation });
  return (
    <PlainButton
      onPress={() => openMessage(conversation_id, id)}
      aria-label={`${title}, ${user_name}: ${body}`}
      android_ripple={{ color: alpha(colors.white, 0.06) }}
      style={styles.row}
      lit={alpha(colors.white, 0.04)}
    >
      <Avatar name={conversation} kind={avatarKindFor(kind)} size={42} seed={conversation_id} />
      <View style={styles.lines}>
        <View style={styles.head}>
          <Text numberOfLines={1} style={styles.title}>
            {title}
          </Text>
          <Text style={type.caption}>{formatListTime(created_at)}</Text>
        </View>
        <Text numberOfLines={1} style={styles.origin}>
          {originOf(hit)}
        </Text>
        {body ? <Highlighted text={body} q={q} accent={accent} /> : null}
      </View>
    </PlainButton>
  );
}

/** The sender and what is attached. */
function originOf({ user_name, type: kind, attachment, link }: MessageHit): string {
  // The sender always comes first, so a plain text without a link gives just the name.
  const parts = [user_name];
  if (kind === 'image') parts.push('📷 Fotoğraf');
  if (kind === 'voice') parts.push('🎤 Sesli mesaj');
  // With `||`, an empty name falls back too, not only a missing one.
  if (kind === 'file') parts.push(`📄 ${attachment?.name || 'Belge'}`);
  // Checked apart from the type, so a link is added to whatever came before: a nameless file from
  // Mert with a link without a site gives 'Mert · 📄 Belge · bağlantı'.
  if (link) parts.push(link.site || 'bağlantı');
  return parts.join(' · ');
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12, minHeight: 68, paddingHorizontal: 16, paddingVertical: 11 },
  lines: { flex: 1, minWidth: 0, gap: 2 },
  head: { ...layout.row, gap: 8 },
  title: { ...type.bodyStrong, flex: 1 },
  origin: { ...type.small, fontSize: 13, color: colors.textSubtle },
});
