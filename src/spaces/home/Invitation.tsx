/*
 * Draws the preview of an invitation from top to bottom: who invites, the space itself, friends,
 * what goes on inside, and the rules. It fetches nothing and keeps no state; all it shows comes
 * from the preview it is given. Sections without content are left out, so the shortest preview is
 * just the icon, the name and the number of members.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { SpaceInvitePreview } from '@/api/records/spaces';
import { colors, layout, type } from '@/ui/theme';
import { CARD, H2, LINE, MONO, SpaceIcon, Tint } from '../core/spaceKit';
import { num } from '../core/spaceRules';
import { friendsLine, insideColor } from './homeRules';

/** Who invites, and what there is in the space. */
export function Invitation({ preview }: { preview: SpaceInvitePreview }) {
  // The inviter may be missing and then its row is skipped. The friends are read twice: here for
  // the faces, and by friendsLine, which takes the whole preview.
  const { inviter, space, friends, inside } = preview;
  // The lists are tested with length > 0 and not by length alone: a bare 0 would be rendered, and
  // React Native refuses text outside a Text. here_count may be 0 because its ternary turns that
  // into null. Entries under inside are keyed by their index, which also goes to insideColor and
  // decides who gets a dividing line.
  return (
    <>
      {inviter ? (
        <View style={styles.inviter}>
          <Tint p={inviter} />
          <Text style={[type.small, styles.fill]}>
            <Text style={styles.strong}>{inviter.name}</Text> seni bir topluluğa çağırıyor
          </Text>
        </View>
      ) : null}
      <View style={styles.space}>
        <SpaceIcon initials={space.initials} size={64} style={{ borderRadius: 18 }} />
        <Text role="heading" style={styles.name}>
          {space.name}
        </Text>
        {space.about ? <Text style={styles.about}>{space.about}</Text> : null}
        <Text style={type.small}>
          <Text style={styles.number}>{num(space.members_count)}</Text> üye
          {space.here_count ? <Text style={styles.here}>{` · ${num(space.here_count)} şu an burada`}</Text> : null}
        </Text>
      </View>
      {friends.length > 0 && (
        <View style={styles.friends}>
          <View style={styles.faces}>
            {friends.map((friend, i) => (
              <View key={friend.id} style={i > 0 && styles.over}>
                <Tint p={friend} ring={CARD} />
              </View>
            ))}
          </View>
          <Text style={[styles.strong, styles.friendNames]}>{friendsLine(preview)}</Text>
        </View>
      )}
      {inside.length > 0 && (
        <View style={styles.inside}>
          <H2>İçeride neler oluyor</H2>
          {inside.map((entry, i) => (
            <View key={i} style={[styles.entry, i > 0 && styles.divided]}>
              <View style={[styles.dot, { backgroundColor: insideColor(entry.kind, i) }]} />
              <Text numberOfLines={1} style={styles.title}>
                {entry.title}
              </Text>
              <Text style={styles.sub}>{entry.sub}</Text>
            </View>
          ))}
        </View>
      )}
      {space.rules.length > 0 && (
        <View style={styles.rules}>
          <Text style={styles.strong}>Kurallar · {space.rules.length} madde</Text>
          <Text style={type.small}>{space.rules.join(' · ')}</Text>
        </View>
      )}
    </>
  );
}

/**
 * From the second face on, each is pulled 8 to the left over the one before, and a ring in the
 * card's own colour keeps them apart. The flexBasis values are the widths below which a text wraps
 * to a new line and stops shrinking beside its neighbour; the automatic left margin keeps an
 * entry's number at the right edge either way.
 */
const styles = StyleSheet.create({
  fill: { flex: 1, minWidth: 0 },
  strong: { fontSize: 13.5, lineHeight: 18, fontWeight: '600', color: colors.text },
  inviter: { ...layout.row, gap: 10 },
  space: { gap: 8 },
  name: { marginTop: 4, fontSize: 26, lineHeight: 33, fontWeight: '700', color: colors.text },
  about: { fontSize: 15, lineHeight: 21, color: '#d4d4d8' },
  number: { fontFamily: MONO, fontWeight: '700', color: colors.text },
  here: { color: '#4ade80' },
  friends: { ...layout.row, flexWrap: 'wrap', gap: 12, padding: 13, borderRadius: 16, backgroundColor: CARD },
  faces: { flexDirection: 'row' },
  over: { marginLeft: -8 },
  friendNames: { flexGrow: 1, flexBasis: 150, minWidth: 0 },
  inside: { gap: 4 },
  // With large letters the number moves to its own line.
  entry: { ...layout.row, flexWrap: 'wrap', columnGap: 10, paddingVertical: 10 },
  divided: { borderTopWidth: 1, borderTopColor: LINE },
  dot: { width: 8, height: 8, borderRadius: 4 },
  title: {
    flexGrow: 1,
    flexBasis: 130,
    minWidth: 0,
    fontSize: 14.5,
    lineHeight: 20,
    color: colors.text,
  },
  sub: { marginLeft: 'auto', fontFamily: MONO, fontSize: 12, lineHeight: 17, color: colors.textSubtle },
  rules: { gap: 5, padding: 13, borderRadius: 14, borderWidth: 1, borderColor: '#27272a' },
});
