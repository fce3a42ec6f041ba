/*
 * Draws the card of a community post that was shared into a chat. An available post becomes a
 * button that pushes the post's route, built from ref_id, with picture, title, subtitle and a line
 * of figures where the card has them. An unavailable one becomes a notice that leads nowhere. Both
 * forms pass on the same long press, so the holder's menu works either way.
 */
import { Image } from 'expo-image';
import { type Href, router } from 'expo-router';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { trLower } from '@/api/formatters';
import type { MessageCard } from '@/api/records/chat';
import { CommunityRoutes } from '@/community/core/communityUtils';
import { imageSource } from '@/community/core/imageSource';
import { ChevronRight, ImageOff, Sparkles } from '@/ui/icons';
import { colors, layout, radius } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { barColor, insetColor, LONG_PRESS_MS, softText, useLeastWidth } from './messageLook';

/**
 * A missing card gives undefined for the kind and therefore false, so callers need no check of
 * their own. Just the kind is asked for, so a partial card will do.
 */
export const isPostCard = (card: Pick<MessageCard, 'kind'> | null | undefined): boolean => card?.kind === 'post';

export interface PostShareCardProps {
  card: MessageCard;
  mine: boolean;
  onLongPress?: () => void;
}

/** A community post shared into a chat. */
export function PostShareCard({ card, mine, onLongPress }: PostShareCardProps) {
  // Hooks have to stay above the early return below: a post can become unavailable between two
  // renders, and React needs the same hooks in each.
  const minWidth = useLeastWidth(236);
  // The fields are written value first and joined with a dot, so a value of 12 gives "12" followed
  // by its lowered label. With missing or empty fields the line is left out.
  const { available, ref_id, title, subtitle, thumb, fields } = card;
  const soft = { color: softText(mine) };
  const menu = { onLongPress, delayLongPress: LONG_PRESS_MS };
  // Ends before the route and the picture are touched, so nothing else on the card is used for a
  // post that cannot be shown.
  if (!available) {
    return (
      <Pressable {...menu} aria-label="Gönderi kullanılamıyor" style={[styles.row, { minWidth }]}>
        <View style={[styles.gone, { backgroundColor: insetColor(mine) }]}>
          <ImageOff size={22} {...soft} />
        </View>
        <View style={styles.texts}>
          <Text style={styles.title}>Gönderi kullanılamıyor</Text>
          <Text style={[styles.subtitle, soft]}>Silinmiş, gizli ya da artık sana görünmüyor.</Text>
        </View>
      </Pressable>
    );
  }

  // Without a usable source the picture is left out altogether and the texts take its room. The
  // address also serves as recycling key, so a reused image view does not keep showing the
  // previous picture.
  const source = imageSource(thumb);
  return (
    <PlainButton
      {...menu}
      onPress={() => router.push(CommunityRoutes.post(ref_id) as Href)}
      aria-label={`Topluluk gönderisi: ${title}${subtitle ? `, ${subtitle}` : ''}. Açmak için dokun`}
      style={[styles.row, { minWidth }]}
      fade={0.85}
    >
      {source ? (
        <Image
          accessibilityLabel=""
          source={source}
          recyclingKey={source.uri}
          draggable={false}
          cachePolicy="memory-disk"
          contentFit="cover"
          accessible={false}
          style={styles.picture}
        />
      ) : null}
      <View style={styles.texts}>
        <View style={styles.kind}>
          <Sparkles size={12} color={barColor(mine)} />
          <Text numberOfLines={1} style={[styles.kindName, { color: barColor(mine) }]}>
            Topluluk gönderisi
          </Text>
        </View>
        <Text numberOfLines={1} style={styles.title}>
          {title}
        </Text>
        {subtitle ? (
          <Text numberOfLines={2} style={[styles.subtitle, soft]}>
            {subtitle}
          </Text>
        ) : null}
        {fields?.length ? (
          <Text numberOfLines={1} style={[styles.fields, soft]}>
            {fields.map(({ label, value }) => `${value} ${trLower(label)}`).join(' · ')}
          </Text>
        ) : null}
      </View>
      <ChevronRight size={17} {...soft} />
    </PlainButton>
  );
}

/**
 * Has to stand above the styles, which read it while the module loads.
 */
const PICTURE = 76;

/**
 * At the full width of 300, the picture of 76, the arrow of 17 and two gaps of 10 leave at most
 * 187 for the texts.
 */
const styles = StyleSheet.create({
  row: { ...layout.row, gap: 10, maxWidth: 300, paddingVertical: 2 },
  picture: { width: PICTURE, height: PICTURE, borderRadius: radius.sm, backgroundColor: colors.surface3 },
  gone: { ...layout.centred, width: 44, height: 44, borderRadius: radius.sm },
  texts: { flex: 1, gap: 2 },
  kind: { ...layout.row, gap: 4 },
  kindName: { flexShrink: 1, fontSize: 11.5, lineHeight: 15, fontWeight: '700' },
  title: { color: colors.text, fontSize: 14.5, lineHeight: 19, fontWeight: '700' },
  subtitle: { fontSize: 12.5, lineHeight: 16 },
  fields: { fontSize: 11.5, lineHeight: 15 },
});
