/*
 * Draws one entry in a conversation's list of shared media: an icon, a title, its origin and, if
 * there is one, a comment. `mediaTexts` derives the wording from the tab and the message, and a
 * tap hands both ids to `openMessage`.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { MediaType, Message } from '@/api/records/chat';
import { openMessage } from '@/chat/shared/openMessage';
import { FileText, Globe, Images, type LucideIcon, Mic, Timer } from '@/ui/icons';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { mediaTexts } from './mediaRules';

/**
 * A media type added later will not compile until it has an icon here.
 */
const ICONS: Record<MediaType, LucideIcon> = { photo: Images, file: FileText, link: Globe, voice: Mic };

interface MediaRowProps {
  conversationId: number;
  tab: MediaType;
  message: Message;
  accent: string;
}

/** A shared file, link or voice message. A tap opens its message. */
export function MediaRow({ conversationId, tab, message, accent }: MediaRowProps) {
  const { title, origin, comment } = mediaTexts(tab, message);
  // Viewing once takes precedence over the tab: such a voice message shows the timer, not the
  // microphone.
  const Icon = message.view_once ? Timer : ICONS[tab];
  return (
    <PlainButton
      onPress={() => openMessage(conversationId, message.id)}
      aria-label={`${title}, sohbette göster`}
      android_ripple={{ color: alpha(colors.white, 0.06) }}
      style={styles.row}
      lit={alpha(colors.white, 0.04)}
    >
      <View style={[styles.tile, { backgroundColor: alpha(accent, 0.16) }]}>
        <Icon size={21} color={accent} />
      </View>
      <View style={styles.texts}>
        <Text numberOfLines={2} style={type.bodyStrong}>
          {title}
        </Text>
        <Text numberOfLines={1} style={styles.origin}>
          {origin}
        </Text>
        {comment ? (
          <Text numberOfLines={1} style={type.small}>
            {comment}
          </Text>
        ) : null}
      </View>
    </PlainButton>
  );
}

/**
 * A minimum height, not a fixed one, so that a title of two lines with a comment below can make
 * the row taller.
 */
const styles = StyleSheet.create({
  row: { ...layout.row, gap: 14, minHeight: 68, paddingHorizontal: 16, paddingVertical: 10 },
  tile: { ...layout.centred, width: 46, height: 46, borderRadius: radius.md },
  texts: { flex: 1, gap: 2 },
  origin: { ...type.small, color: colors.textSubtle },
});
