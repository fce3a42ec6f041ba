/*
 * Draws the top of a profile: the chosen cover or a glow, a shade over it, and a bar with the
 * handle and buttons. The profile decides between settings and the menu of options, and `asTab`
 * decides whether there is a way back and which settings open.
 */
import { type Href, router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { CommunityProfile } from '@/api/records/community';
import { safeBack, useBackFromHere } from '@/services/backNavigation';
import { ChevronLeft, Ellipsis, Settings } from '@/ui/icons';
import { colors, layout, radius } from '@/ui/theme';
import { IconButton } from '@/ui/uiKit';
import { openProfileMenu } from '../communityMenus';
import { CommunityRoutes } from '../communityRoutes';
import { imageSource } from '../imageSource';
import { Photo } from '../Photo';
import { CoverGlow } from './CoverGlow';

/**
 * Height below the status bar; the inset is added when drawing, so an inset of 47 gives 170 + 47 =
 * 217.
 */
export const COVER_HEIGHT = 170;
/** Dark enough for white symbols on any picture. */
const DARK = 'rgba(8,8,10,0.55)';

interface ProfileCoverProps {
  profile: CommunityProfile;
  /**
   * Set when the profile is a tab of its own: there is no back button, and the settings button
   * leads to the account, not to the community settings.
   */
  asTab: boolean;
}

/** The cover picture with the buttons that stand on it. */
export function ProfileCover({ profile, asTab }: ProfileCoverProps) {
  const { name, username, is_self } = profile;
  const { top } = useSafeAreaInsets();
  // Without a usable source the glow takes the picture's place.
  const cover = imageSource(profile.cover);
  // Taken while rendering because it is a hook; the menu calls the result once the person has been
  // blocked, to leave their profile.
  const goBack = useBackFromHere();
  // Later siblings lie on top, so the order is picture, shade, bar. The picture runs up behind the
  // status bar, while the bar starts 14 points below the inset.
  return (
    <View style={{ height: COVER_HEIGHT + top }}>
      {cover ? (
        <Photo source={cover} label={`${name} kapak fotoğrafı`} style={[StyleSheet.absoluteFill, styles.ground]} />
      ) : (
        <CoverGlow />
      )}
      <View style={styles.shade} />
      <View style={[styles.bar, { top: top + 14 }]}>
        {!asTab && (
          <IconButton label="Geri" tint={DARK} onPress={safeBack}>
            <ChevronLeft size={24} color={colors.white} />
          </IconButton>
        )}
        <View style={styles.middle}>
          {username ? (
            <Text numberOfLines={1} style={styles.handle}>
              @{username}
            </Text>
          ) : null}
        </View>
        {is_self ? (
          <IconButton
            label={asTab ? 'Ayarlar' : 'Topluluk ayarları'}
            tint={DARK}
            onPress={() => router.push((asTab ? '/hesap' : CommunityRoutes.settings) as Href)}
          >
            <Settings size={20} color={colors.white} />
          </IconButton>
        ) : (
          <IconButton
            label="Diğer seçenekler"
            tint={DARK}
            onPress={() => openProfileMenu(profile, { onBlocked: goBack })}
          >
            <Ellipsis size={22} color={colors.white} />
          </IconButton>
        )}
      </View>
    </View>
  );
}

/**
 * The shade lets touches through to the picture; at a height of 217 it starts to darken about 98
 * points down. `middle` takes the free width even without a handle, which keeps the last button at
 * the right edge.
 */
const styles = StyleSheet.create({
  ground: { backgroundColor: colors.surface2 },
  // It ends in the colour of the screen.
  shade: {
    ...StyleSheet.absoluteFill,
    pointerEvents: 'none',
    backgroundImage: 'linear-gradient(to bottom, rgba(8,8,10,0) 45%, rgba(8,8,10,1) 100%)',
  },
  bar: { ...layout.row, position: 'absolute', left: 12, right: 12, gap: 10 },
  middle: { flex: 1, alignItems: 'flex-start' },
  handle: {
    maxWidth: '100%',
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: radius.pill,
    overflow: 'hidden',
    backgroundColor: DARK,
    color: colors.white,
    fontSize: 13.5,
    fontWeight: '600',
  },
});
