/*
 * Draws one conversation as a checkbox row with avatar, title and tick. It holds no state: the
 * parent says whether the row is chosen, gets the conversation's id on a press and decides whether
 * the choice changes.
 */
import { StyleSheet, Text } from 'react-native';
import type { ConversationSummary } from '@/api/records/chat';
import { conversationTitle } from '@/chat/engine/conversations/conversationRules';
import { Tick } from '@/chat/shared/Tick';
import { Avatar, avatarKindFor } from '@/ui/avatars';
import { colors, layout, radius, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';

interface ConversationChoiceProps {
  c: ConversationSummary;
  chosen: boolean;
  /**
   * Gets the id, so one function can serve all rows.
   */
  onPress(id: number): void;
  accent: string;
  /** The rows form one card with rounded ends. */
  first: boolean;
  last: boolean;
}

export function ConversationChoice({ c, chosen, onPress, accent, first, last }: ConversationChoiceProps) {
  const title = conversationTitle(c);
  return (
    <PlainButton
      onPress={() => onPress(c.id)}
      role="checkbox"
      aria-checked={chosen}
      aria-label={title}
      style={[styles.row, first && styles.first, last && styles.last]}
      lit={colors.surface2}
    >
      <Avatar uri={c.avatar} name={title} kind={avatarKindFor(c.kind)} seed={c.peer_id ?? c.id} size={38} />
      <Text numberOfLines={1} style={styles.title}>
        {title}
      </Text>
      <Tick on={chosen} accent={accent} />
    </PlainButton>
  );
}

/**
 * A row draws its sides and its lower edge, and only the first adds an upper one, so neighbours
 * share a single line. A row that is both first and last gets a full border with four round
 * corners.
 */
const styles = StyleSheet.create({
  row: {
    ...layout.row,
    gap: 12,
    minHeight: 58,
    marginHorizontal: 16,
    paddingHorizontal: 14,
    borderLeftWidth: 1,
    borderRightWidth: 1,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  first: { borderTopWidth: 1, borderTopLeftRadius: radius.lg, borderTopRightRadius: radius.lg },
  last: { borderBottomWidth: 1, borderBottomLeftRadius: radius.lg, borderBottomRightRadius: radius.lg },
  title: { ...type.body, flex: 1 },
});
