/*
 * Shows a profile's picture as one button whose behaviour depends on how many usable photos there
 * are. With fewer than two it shows `avatar` and both kinds of press open the viewer; with more it
 * walks through the photos and draws a dot for each. The position is local state, and the label,
 * the picture, the dots and the viewer's start all read the `shown` that is derived from it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { CommunityProfile } from '@/api/records/community';
import { menuWithoutTouch, noBrowserMenu } from '@/platform/browserTouch';
import { Avatar } from '@/ui/avatars';
import { PlainButton } from '@/ui/uiKit';
import { openAvatar } from '../avatarViewer';

const SIZE = 84;
const CORNERS = 28;
const LONG_PRESS_MS = 350;

type Profile = Pick<CommunityProfile, 'id' | 'name' | 'avatar' | 'photos'>;

/** The profile's photos, one at a time: a tap shows the next one, a long press enlarges it. */
export function ProfilePhotos({ profile }: { profile: Profile }) {
  const { id, name, avatar } = profile;
  // Empty entries go first, so that the count, the dots and the viewer's start refer to the same
  // list.
  const photos = profile.photos.filter(Boolean);
  const [index, setIndex] = useState(0);
  const count = photos.length;
  // The remainder keeps the position valid when the list gets shorter while this is mounted: index
  // 4 with 3 photos gives 1. With no photos the divisor is 1, as a remainder by 0 would be NaN.
  const shown = index % Math.max(1, count);
  const enlarge = () => openAvatar({ photos, name, start: shown });

  // Without photos the button is disabled, so the viewer does not open on an empty list.
  if (count < 2) {
    return (
      <PlainButton
        {...noBrowserMenu}
        disabled={count === 0}
        onPress={enlarge}
        onLongPress={enlarge}
        delayLongPress={LONG_PRESS_MS}
        aria-label="Profil fotoğrafını büyüt"
      >
        <Avatar uri={avatar} name={name} seed={id} size={SIZE} rounded={CORNERS} />
      </PlainButton>
    );
  }
  return (
    <PlainButton
      {...menuWithoutTouch(enlarge)}
      onPress={() => setIndex((shown + 1) % count)}
      onLongPress={enlarge}
      delayLongPress={LONG_PRESS_MS}
      aria-label={`Profil fotoğrafı ${shown + 1}/${count}. Sıradakine geç`}
      accessibilityHint="Basılı tutunca büyür"
    >
      <Avatar uri={photos[shown]} name={name} seed={id} size={SIZE} rounded={CORNERS} />
      <View style={styles.dots}>
        {photos.map((_, one) => (
          <View key={one} style={[styles.dot, one === shown && styles.shown]} />
        ))}
      </View>
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  dots: {
    position: 'absolute',
    left: 6,
    right: 6,
    bottom: 6,
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    gap: 4,
    pointerEvents: 'none',
  },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: 'rgba(255,255,255,0.75)' },
  shown: { backgroundColor: '#8b5cf6' },
});
