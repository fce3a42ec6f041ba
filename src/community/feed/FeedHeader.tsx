/*
 * Draws the large header of the community feed with its buttons on the right. Search is there for
 * everybody, while notifications and the own profile depend on the kind of account. Each button
 * pushes a route through `open`, and the unread number is read from a store inside its own
 * component.
 */
import { type Href, router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { usePersonal } from '@/api/accountHooks';
import { badgeCount } from '@/api/formatters';
import { Avatar } from '@/ui/avatars';
import { Heart, Search } from '@/ui/icons';
import { colors, layout, type } from '@/ui/theme';
import { Header, IconButton } from '@/ui/uiKit';
import { useCommunityMe } from '../core/communityQueries';
import { CommunityRoutes } from '../core/communityRoutes';
import { useCommunityUnread } from '../core/communityStores';

/**
 * The cast turns a plain string into the router's Href type, so the compiler does not check that
 * the route exists.
 */
const open = (route: string) => router.push(route as Href);

/** A private person has tabs for notifications and the own profile; the others have them here. */
export function FeedHeader() {
  const isPersonal = usePersonal();
  // The profile is undefined until the query has data, and its button is left out until then,
  // because the route needs the username.
  const profile = useCommunityMe().data?.profile;
  return (
    <Header
      large
      back={false}
      title="Topluluk"
      right={
        <>
          {!isPersonal && <Notifications />}
          {!isPersonal && profile && (
            <IconButton label="Topluluk profilim" onPress={() => open(CommunityRoutes.user(profile.username))}>
              <Avatar uri={profile.avatar} name={profile.name} size={30} seed={profile.id} />
            </IconButton>
          )}
          <IconButton label="Kişi ara" onPress={() => open(CommunityRoutes.search)}>
            <Search size={23} color={colors.text} />
          </IconButton>
        </>
      }
    />
  );
}

/**
 * As a component of its own it subscribes to the unread number only where it is shown, and a new
 * number renders this button again, not the whole header.
 */
function Notifications() {
  // The selector takes out `n` alone, so other changes in the store cause no render here.
  const unread = useCommunityUnread(({ n }) => n);
  return (
    <IconButton
      label={unread > 0 ? `Topluluk bildirimleri, ${unread} okunmamış` : 'Topluluk bildirimleri'}
      onPress={() => open(CommunityRoutes.notifications)}
    >
      <Heart size={23} color={colors.text} />
      {unread > 0 && (
        <View style={styles.badge}>
          <Text allowFontScaling={false} style={styles.count}>
            {badgeCount(unread)}
          </Text>
        </View>
      )}
    </IconButton>
  );
}

/**
 * The badge is a circle for one digit, 17 by 17, and grows sideways with longer text. Its height
 * is fixed, which is why the count does not follow the system's font scale.
 */
const styles = StyleSheet.create({
  badge: {
    ...layout.centred,
    position: 'absolute',
    top: 2,
    left: 20,
    minWidth: 17,
    height: 17,
    paddingHorizontal: 4,
    borderRadius: 9,
    backgroundColor: colors.danger,
  },
  count: { ...type.count, fontSize: 10 },
});
