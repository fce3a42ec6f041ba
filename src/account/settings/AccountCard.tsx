/*
 * Draws the card at the top of the settings with avatar, name, badges, role and workplace. It
 * joins two sources: the session, without which there is no card, and the user's own profile,
 * which may come later and then adds picture, handle and badges.
 */
import { StyleSheet, Text, View } from 'react-native';
import { showcaseOf } from '@/api/badgeRules';
import { handleLine } from '@/api/displayNames';
import { inOneLine } from '@/api/formatters';
import { useSession } from '@/api/sessionStore';
import { Avatar } from '@/ui/avatars';
import { BadgeRow } from '@/ui/badges/badgeGlyphs';
import { layout, radius, type } from '@/ui/theme';
import { useMyProfile } from '../core/ownProfile';

/** Who is signed in, and where they work. */
export function AccountCard() {
  const me = useSession((session) => session.me);
  const { data: profile } = useMyProfile();
  // Has to stay below the hooks, which must run in the same order on each render.
  if (!me) return null;
  // An empty chat_name falls back to the account's name too, which ?? would not do.
  const name = profile?.chat_name || me.user.name;
  const owner = me.user.platform_owner ? 'Mirelo platform sahibi' : null;
  const about = inOneLine(handleLine(name, profile?.username), me.user.role_label);
  // The tenant's name wins, and the owner text fills in where there is none. With neither these
  // nor a branch, the line is left out.
  const place = inOneLine(me.tenant?.name ?? owner, me.branch?.name);
  return (
    <View style={styles.card}>
      <Avatar uri={profile?.avatar} name={name} size={60} seed={me.user.id} />
      <View style={styles.person}>
        <View style={styles.nameLine}>
          <Text numberOfLines={1} style={[type.heading, styles.name]}>
            {name}
          </Text>
          {profile && (
            <BadgeRow
              badges={showcaseOf(profile.badges, profile.showcase ?? [], profile.hidden_badges ?? [])}
              interactive
            />
          )}
        </View>
        <Text numberOfLines={1} style={type.small}>
          {about}
        </Text>
        {place ? (
          <Text numberOfLines={1} style={type.caption}>
            {place}
          </Text>
        ) : null}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    ...layout.row,
    ...layout.card,
    gap: 14,
    marginHorizontal: 16,
    marginTop: 8,
    padding: 16,
    borderRadius: radius.lg,
  },
  person: { flex: 1, gap: 2 },
  nameLine: { ...layout.row, gap: 8 },
  name: { flexShrink: 1 },
});
