/*
 * Draws the header shown while messages are being selected: a close button, the count and the
 * actions that fit the selection. It holds no state. Which buttons appear is worked out at each
 * render from the loaded messages and the Pro flag, and taps go straight to the parent's
 * callbacks.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Message } from '@/api/records/chat';
import { canCopyAll, canForward } from '@/chat/message/messageMenuRules';
import { Copy, Forward, Trash2, X } from '@/ui/icons';
import { colors, layout, type } from '@/ui/theme';
import { Header, IconButton } from '@/ui/uiKit';
import { headerLook } from './ChatHeader';

interface SelectionHeaderProps {
  /** Number of selected messages, including those no longer loaded. */
  count: number;
  /**
   * The selected messages that are still loaded, so this can be shorter than count.
   */
  messages: readonly Message[];
  isPro: boolean;
  onClose(): void;
  onCopy(): void;
  onForward(): void;
  onDelete(): void;
}

export function SelectionHeader(props: SelectionHeaderProps) {
  const { count, messages, isPro, onClose, onCopy, onForward, onDelete } = props;
  // Copying is judged on the whole selection, but a single forwardable message is enough to offer
  // forwarding. Deleting is disabled when nothing selected is loaded, even if count is above zero.
  const actions = (
    <>
      {canCopyAll(messages) && (
        <IconButton label="Kopyala" onPress={onCopy}>
          <Copy size={20} color={colors.text} />
        </IconButton>
      )}
      {isPro && messages.some(canForward) && (
        <IconButton label="Seçilenleri ilet" onPress={onForward}>
          <Forward size={22} color={colors.text} />
        </IconButton>
      )}
      <IconButton label="Seçilenleri sil" disabled={messages.length === 0} onPress={onDelete}>
        <Trash2 size={20} color={colors.danger} />
      </IconButton>
    </>
  );
  return (
    <View style={headerLook}>
      <Header back={false} right={actions}>
        <View style={styles.row}>
          <IconButton label="Seçimi kapat" onPress={onClose}>
            <X size={23} color={colors.text} />
          </IconButton>
          <Text accessibilityLiveRegion="polite" style={type.heading}>
            {count} seçildi
          </Text>
        </View>
      </Header>
    </View>
  );
}

const styles = StyleSheet.create({ row: { ...layout.row, gap: 4, marginLeft: -6 } });
