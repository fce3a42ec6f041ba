import { useState } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import type { CommunityUser, FollowState } from '@/api/records/community';
import { useSession } from '@/api/sessionStore';
import { useAccent } from '@/ui/accent';
import { useSingleTap } from '@/ui/doubleTap';
import { haptic } from '@/ui/kit/haptic';
import { colors, radius, textOn } from '@/ui/theme';
import { Wheel } from '@/ui/Wheel';
import { confirmUnfollow, followUser, unfollowUser } from './peopleActions';

/** `followedBy`: the other person follows the user. */
export function followLabel(state: FollowState, followedBy = false): string {
  if (state === 'active') return 'Takiptesin';
  if (state === 'pending') return 'İstek gönderildi';
  return followedBy ? 'Geri takip et' : 'Takip et';
}

export interface SmallFollowButtonProps {
  state: FollowState;
  onPress: () => void;
  busy?: boolean;
  followedBy?: boolean;
}

export function SmallFollowButton({ state, onPress, busy = false, followedBy }: SmallFollowButtonProps) {
  const accent = useAccent();
  const isNew = state === 'none';
  const color = isNew ? textOn(accent) : colors.white;
  const label = followLabel(state, followedBy);
  const press = useSingleTap(() => {
    haptic.light();
    onPress();
  });
  return (
    <Pressable
      disabled={busy}
      onPress={press}
      hitSlop={5}
      role="button"
      aria-label={label}
      aria-busy={busy}
      style={({ pressed }) => [
        styles.button,
        isNew ? { backgroundColor: accent, borderColor: accent } : styles.quiet,
        pressed && styles.pressed,
      ]}
    >
      {busy ? <Wheel size="small" color={color} /> : <Text style={[styles.label, { color }]}>{label}</Text>}
    </Pressable>
  );
}

/** The follow button of a person's row. The user's own row has none. */
export function RowFollow({ u }: { u: CommunityUser }) {
  const isSelf = useSession(({ me }) => me?.user.id === u.id);
  if (isSelf || u.following === undefined) return null;
  // A recycled row starts anew for its next person.
  return <FollowToggle key={u.id} u={u} />;
}

function FollowToggle({ u }: { u: CommunityUser }) {
  const { following = 'none' } = u;
  const [listed, setListed] = useState(following);
  const [state, setState] = useState(following);
  const [busy, setBusy] = useState(false);
  // They may have been followed on their own page meanwhile.
  if (listed !== following) {
    setListed(following);
    setState(following);
  }

  const run = async (change: (user: CommunityUser) => Promise<FollowState | null>) => {
    setBusy(true);
    const next = await change(u);
    if (next) setState(next);
    setBusy(false);
  };

  const press = () => {
    if (state === 'none') void run(followUser);
    else confirmUnfollow(u, state, () => void run(unfollowUser));
  };
  return <SmallFollowButton state={state} busy={busy} onPress={press} />;
}

const styles = StyleSheet.create({
  button: {
    minWidth: 104,
    minHeight: 34,
    paddingHorizontal: 12,
    paddingVertical: 6,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.sm,
    borderWidth: 1,
  },
  quiet: { backgroundColor: colors.surface3, borderColor: colors.borderStrong },
  pressed: { opacity: 0.8 },
  label: { fontSize: 13.5, fontWeight: '700', textAlign: 'center' },
});
