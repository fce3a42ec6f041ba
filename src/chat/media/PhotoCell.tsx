import { Image } from 'expo-image';
import { router } from 'expo-router';
import { Pressable, StyleSheet } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { formatDate } from '@/api/formatters';
import type { Attachment, Message } from '@/api/records/chat';
import { openMessage } from '@/chat/shared/openMessage';
import { noBrowserMenu } from '@/platform/browserTouch';
import { colors } from '@/ui/theme';

interface PhotoCellProps {
  conversationId: number;
  message: Message;
  photo: Attachment;
  size: number;
}

/** A photo of the grid: a tap shows it whole, a long press where it was shared. */
export function PhotoCell({ conversationId, message, photo, size }: PhotoCellProps) {
  const address = photo.thumb || photo.url;
  return (
    <Pressable
      {...noBrowserMenu}
      onPress={() => openViewer(conversationId, photo)}
      onLongPress={() => openMessage(conversationId, message.id)}
      role="button"
      aria-label={`Fotoğraf, ${formatDate(message.created_at)}`}
      style={({ pressed }) => [styles.cell, { width: size, height: size }, pressed && styles.pressed]}
    >
      <Image
        source={getApi().fileSource(address)}
        recyclingKey={address}
        cachePolicy="memory-disk"
        contentFit="cover"
        transition={120}
        draggable={false}
        style={StyleSheet.absoluteFill}
      />
    </Pressable>
  );
}

const openViewer = (conversationId: number, { url, thumb, id, mime, width, height }: Attachment): void =>
  router.push({
    pathname: '/gorsel',
    params: {
      conv: String(conversationId),
      url,
      thumb: thumb ?? '',
      local: '',
      id: String(id),
      mime,
      w: width == null ? '' : String(width),
      h: height == null ? '' : String(height),
    },
  });

const styles = StyleSheet.create({
  cell: { backgroundColor: colors.surface2, overflow: 'hidden', userSelect: 'none' },
  pressed: { opacity: 0.8 },
});
