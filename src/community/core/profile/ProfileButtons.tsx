/*
 * Offers editing and sharing on the viewer's own profile, and following and messaging on somebody
 * else's. Both pairs are built from one wide button, which handles the haptic tick, the busy state
 * and the layout for large letters.
 */
import { type Href, router, useNavigation } from 'expo-router';
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { CommunityProfile } from '@/api/records/community';
import { shareText } from '@/services/shareText';
import { useChange } from '@/services/useChange';
import { useSingleTap } from '@/ui/doubleTap';
import { ChevronDown } from '@/ui/icons';
import { haptic } from '@/ui/kit/haptic';
import { useLargeLetters } from '@/ui/largeLetters';
import { alpha, colors, layout, radius } from '@/ui/theme';
import { CommunityRoutes } from '../communityRoutes';
import { followLabel, useFollowing } from '../followButtons';
import { messageUser } from '../messageUser';

/** What the viewer can do with the profile. */
export function ProfileButtons({ profile }: { profile: CommunityProfile }) {
  // The two pairs are separate components, so the hooks for following and messaging run only for
  // other people's profiles.
  return (
    <View style={styles.row}>
      {profile.is_self ? <OwnButtons profile={profile} /> : <RelationButtons profile={profile} />}
    </View>
  );
}

/**
 * The handle in brackets is left out when the profile has no username. A failure ends here, so
 * callers can drop the promise.
 */
async function share({ name, username }: CommunityProfile): Promise<void> {
  try {
    await shareText(`${name} · Mirelo Topluluk${username ? ` (@${username})` : ''}`);
  } catch {
    // Nothing has been lost: the user sees that no sheet opens.
  }
}

const OwnButtons = ({ profile }: { profile: CommunityProfile }) => (
  <>
    <WideButton title="Profili düzenle" bright onPress={() => router.push(CommunityRoutes.settings as Href)} />
    <WideButton title="Paylaş" onPress={() => void share(profile)} />
  </>
);

function RelationButtons({ profile }: { profile: CommunityProfile }) {
  const { id, name, relation } = profile;
  // A missing relation counts as not following, which gives the bright follow button.
  const state = relation?.following ?? 'none';
  const navigation = useNavigation();
  // `messageUser` receives a function, not a value: asked later, it tells whether this screen is
  // still in front at that moment.
  const message = useChange({ send: () => messageUser(id, name, () => navigation.isFocused()) });
  // What `useFollowing` returns is spread after the title and brightness, so it would override
  // them; it also has to bring `onPress`, which the button requires. The arrow appears only while
  // the follow is active.
  return (
    <>
      <WideButton
        title={followLabel(state, relation?.followed_by)}
        bright={state === 'none'}
        {...useFollowing(profile, state)}
      >
        {state === 'active' && <ChevronDown size={17} color={colors.white} />}
      </WideButton>
      <WideButton title="Mesaj" busy={message.busy} onPress={message.run} />
    </>
  );
}

interface WideButtonProps {
  title: string;
  onPress: () => void;
  /** White, for what the viewer will most likely want. */
  bright?: boolean;
  /**
   * Disables the button and dims it until the work is done.
   */
  busy?: boolean;
  /** Stands after the title. */
  children?: ReactNode;
}

function WideButton({ title, onPress, bright = false, busy = false, children }: WideButtonProps) {
  const large = useLargeLetters();
  // The tick and the action share one guarded handler, so a tap that is held back gives no tick
  // either.
  const press = useSingleTap(() => {
    haptic.light();
    onPress();
  });
  // Busy wins over pressed in the opacity: 0.6 while busy, 0.85 under the finger, 1 otherwise.
  return (
    <Pressable
      disabled={busy}
      onPress={press}
      role="button"
      aria-label={title}
      aria-busy={busy}
      style={({ pressed }) => [
        styles.button,
        bright ? styles.bright : styles.quiet,
        large && styles.wholeLine,
        { opacity: busy ? 0.6 : pressed ? 0.85 : 1 },
      ]}
    >
      <Text style={[styles.title, bright && styles.dark]}>{title}</Text>
      {children}
    </Pressable>
  );
}

/**
 * Two buttons need 130 + 10 + 130 = 270 points to share a line, and then grow to fill it; in a
 * narrower row the second one wraps. With large letters the basis of 100% gives each its own line.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  button: {
    ...layout.row,
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 130,
    minHeight: 44,
    justifyContent: 'center',
    gap: 4,
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderRadius: radius.md,
  },
  wholeLine: { flexBasis: '100%' },
  bright: { backgroundColor: colors.white },
  quiet: { backgroundColor: alpha(colors.white, 0.12) },
  title: { flexShrink: 1, color: colors.white, fontSize: 15, fontWeight: '700', textAlign: 'center' },
  dark: { color: '#18181b' },
});
