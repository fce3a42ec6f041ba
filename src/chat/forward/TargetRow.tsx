/*
 * Draws one conversation as a checkbox row with its picture, title, optional subtitle and tick.
 * Whether it is chosen is decided by the caller, and a tap only reports back, so the row looks the
 * same after a tap that the limit refused.
 */
import { Pressable, Text, View } from 'react-native';
import type { ConversationSummary } from '@/api/records/chat';
import { conversationTitle } from '@/chat/engine/conversations/conversationRules';
import { rowLook } from '@/chat/shared/rowLook';
import { Tick } from '@/chat/shared/Tick';
import { Avatar, avatarKindFor } from '@/ui/avatars';
import { alpha, colors, type } from '@/ui/theme';

interface TargetRowProps {
  c: ConversationSummary;
  chosen: boolean;
  accent: string;
  onPress: () => void;
}

/** A conversation that messages can be sent on to. */
export function TargetRow({ c, chosen, accent, onPress }: TargetRowProps) {
  // The raw `title` goes only to the picture. The visible text and the label for screen readers
  // both use `conversationTitle`, so they cannot drift apart. The seed is the other person's id
  // where there is one, and otherwise the conversation's.
  const { id, kind, title, subtitle, avatar, peer_id } = c;
  return (
    <Pressable
      onPress={onPress}
      role="checkbox"
      aria-checked={chosen}
      aria-label={conversationTitle(c)}
      android_ripple={{ color: alpha(colors.white, 0.06) }}
      style={[rowLook.row, chosen && { backgroundColor: alpha(accent, 0.12) }]}
    >
      <Avatar uri={avatar} name={title} kind={avatarKindFor(kind)} size={46} seed={peer_id ?? id} />
      <View style={rowLook.texts}>
        <Text numberOfLines={1} style={type.bodyStrong}>
          {conversationTitle(c)}
        </Text>
        {subtitle ? (
          <Text numberOfLines={1} style={rowLook.caption}>
            {subtitle}
          </Text>
        ) : null}
      </View>
      <Tick on={chosen} accent={accent} />
    </Pressable>
  );
}
