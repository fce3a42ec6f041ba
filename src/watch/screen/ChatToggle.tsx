/*
 * A button that shows or hides the chat, with its state held by the caller: the accent colours the
 * icon while the chat is open.
 */
import { View } from 'react-native';
import { useAccent } from '@/ui/accent';
import { MessageCircle } from '@/ui/icons';
import { colors } from '@/ui/theme';
import { IconButton } from '@/ui/uiKit';
import { UnreadDot } from './UnreadDot';

interface ChatToggleProps {
  isShown: boolean;
  isUnread: boolean;
  onPress: () => void;
}

export function ChatToggle({ isShown, isUnread, onPress }: ChatToggleProps) {
  const accent = useAccent();
  // A screen reader gets no word of the dot itself, so the label tells of new messages, but only
  // while the chat is hidden.
  const label = isShown ? 'Sohbeti gizle' : isUnread ? 'Sohbeti göster, yeni mesaj var' : 'Sohbeti göster';
  return (
    <IconButton label={label} onPress={onPress}>
      <View>
        <MessageCircle size={20} color={isShown ? accent : colors.text} />
        <UnreadDot show={isUnread} color={accent} />
      </View>
    </IconButton>
  );
}
