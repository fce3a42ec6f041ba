import { Image } from 'expo-image';
import { StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import type { LinkPreview } from '@/api/records/chat';
import { linkHref } from '@/chat/engine/messages/richText';
import { openWebPage } from '@/services/openWebPage';
import { Globe } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { barColor, insetColor, LONG_PRESS_MS, softText, useLeastWidth } from './messageLook';
import { linkHost } from './messageRules';

interface LinkCardProps {
  link: LinkPreview;
  mine: boolean;
  onLongPress?: () => void;
}

/** The preview of a link in a message, as the server prepared it. */
export function LinkCard({ link, mine, onLongPress }: LinkCardProps) {
  const minWidth = useLeastWidth(220);
  const { url, site, title, description, image, status } = link;
  if (status === 'failed') return null;
  const isPending = status === 'pending';
  const soft = { color: softText(mine) };
  return (
    <PlainButton
      onPress={() => void openWebPage(linkHref(url))}
      onLongPress={onLongPress}
      delayLongPress={LONG_PRESS_MS}
      role="link"
      aria-label={`Bağlantı: ${title || site || url}`}
      style={[styles.card, { minWidth, borderLeftColor: barColor(mine), backgroundColor: insetColor(mine) }]}
      fade={0.85}
    >
      {image && !isPending ? (
        <Image
          accessibilityLabel=""
          source={getApi().fileSource(image)}
          recyclingKey={image || url}
          draggable={false}
          cachePolicy="memory-disk"
          contentFit="cover"
          transition={150}
          style={styles.picture}
        />
      ) : null}
      <View style={styles.texts}>
        <View style={styles.site}>
          <Globe size={12} {...soft} />
          <Text numberOfLines={1} style={[styles.siteName, soft]}>
            {site || linkHost(url)}
          </Text>
        </View>
        {isPending ? (
          <>
            <View style={[styles.placeholder, { width: '80%' }]} />
            <View style={[styles.placeholder, { width: '55%' }]} />
          </>
        ) : (
          <>
            {title ? (
              <Text numberOfLines={2} style={styles.title}>
                {title}
              </Text>
            ) : null}
            {description ? (
              <Text numberOfLines={2} style={[styles.description, soft]}>
                {description}
              </Text>
            ) : null}
          </>
        )}
      </View>
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  card: { marginTop: 7, borderLeftWidth: 3, borderRadius: 10, overflow: 'hidden' },
  picture: { width: '100%', aspectRatio: 1.91, backgroundColor: colors.surface3 },
  texts: { gap: 3, paddingHorizontal: 10, paddingVertical: 8 },
  site: { ...layout.row, gap: 5 },
  siteName: { flexShrink: 1, fontSize: 12, lineHeight: 16 },
  title: { color: colors.text, fontSize: 14, lineHeight: 18, fontWeight: '700' },
  description: { fontSize: 12.5, lineHeight: 17 },
  placeholder: { height: 9, marginVertical: 4, borderRadius: 4, backgroundColor: 'rgba(255,255,255,0.14)' },
});
