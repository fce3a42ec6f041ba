import { Image } from 'expo-image';
import { router } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { getApi } from '@/api/apiFactory';
import type { Attachment, Message } from '@/api/records/chat';
import { hasFailed } from '@/chat/engine/messages/messageDelivery';
import { pageAddress } from '@/platform/files';
import { usePhotoRetry } from '@/ui/remoteImage';
import { colors, layout, radius } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import { LONG_PRESS_MS } from './messageLook';
import { photoHeight } from './messageRules';

interface ImageContentProps {
  m: Message & { attachment: Attachment };
  width: number;
  corners: ViewStyle;
  onLongPress?: () => void;
}

/** The photo of a message. Own photos are shown from the phone's file. */
export function ImageContent({ m, width, corners, onLongPress }: ImageContentProps) {
  const { attachment, local_uri, pending, progress } = m;
  const [lostCopy, setLostCopy] = useState<string>();
  const retry = usePhotoRetry();
  const copy = local_uri && local_uri !== lostCopy ? local_uri : null;
  const remote = attachment.thumb || attachment.url;
  const source = copy ? { uri: pageAddress(copy) } : getApi().fileSource(remote);

  return (
    <PlainButton
      onPress={() => openViewer(m)}
      onLongPress={onLongPress}
      delayLongPress={LONG_PRESS_MS}
      aria-label="Fotoğraf"
      style={[styles.frame, corners, { width, height: photoHeight(attachment, width) }]}
    >
      <Image
        key={retry.key}
        accessibilityLabel=""
        source={source}
        recyclingKey={copy ?? remote}
        draggable={false}
        cachePolicy="memory-disk"
        contentFit="cover"
        transition={150}
        onError={() => {
          if (copy) setLostCopy(copy);
          else retry.onError();
        }}
        style={StyleSheet.absoluteFill}
      />
      {pending && !hasFailed(m) ? (
        <View style={styles.sending}>
          <Wheel color={colors.white} />
          {progress === undefined ? null : <Text style={styles.percent}>%{Math.round(progress * 100)}</Text>}
        </View>
      ) : null}
    </PlainButton>
  );
}

function openViewer({ conversation_id, attachment, local_uri }: ImageContentProps['m']): void {
  const { id, url, thumb, mime, width, height } = attachment;
  router.push({
    pathname: '/gorsel',
    params: {
      conv: String(conversation_id),
      url,
      thumb: thumb ?? '',
      local: local_uri ?? '',
      id: String(id),
      mime,
      w: width ? String(width) : '',
      h: height ? String(height) : '',
    },
  });
}

const styles = StyleSheet.create({
  // In selection mode there is less room.
  frame: { maxWidth: '100%', borderRadius: radius.md, overflow: 'hidden', backgroundColor: colors.surface3 },
  sending: { ...StyleSheet.absoluteFill, ...layout.centred, gap: 6, backgroundColor: 'rgba(0,0,0,0.35)' },
  percent: { color: colors.white, fontSize: 13, fontWeight: '700', fontVariant: ['tabular-nums'] },
});
