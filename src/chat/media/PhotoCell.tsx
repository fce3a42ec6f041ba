/*
 * Draws one square of a photo grid and leads from there to the full-screen viewer or to the
 * message the photo came with. The viewer gets no object, only the attachment's details as texts
 * in the route.
 */
import { Image } from 'expo-image';
import { router } from 'expo-router';
import { StyleSheet } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { formatDate } from '@/api/formatters';
import type { Attachment, Message } from '@/api/records/chat';
import { openMessage } from '@/chat/shared/openMessage';
import { noBrowserMenu } from '@/platform/browserTouch';
import { colors } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';

interface PhotoCellProps {
  conversationId: number;
  message: Message;
  photo: Attachment;
  /**
   * Used for both width and height; `cover` crops the photo to that square.
   */
  size: number;
}

/** A photo of the grid: a tap shows it whole, a long press where it was shared. */
export function PhotoCell({ conversationId, message, photo, size }: PhotoCellProps) {
  // A photo without a thumbnail is loaded from its full address. The address is also the recycling
  // key, so a reused cell does not keep showing the previous photo.
  const address = photo.thumb || photo.url;
  return (
    <PlainButton
      {...noBrowserMenu}
      onPress={() => openViewer(conversationId, photo)}
      onLongPress={() => openMessage(conversationId, message.id)}
      aria-label={`Fotoğraf, ${formatDate(message.created_at)}`}
      style={[styles.cell, { width: size, height: size }]}
      fade={0.8}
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
    </PlainButton>
  );
}

/**
 * Numbers are written as texts, which the viewer reads back. `== null` catches undefined as well,
 * which `String` would otherwise turn into a word.
 */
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
});
