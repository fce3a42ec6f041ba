/*
 * Lets the user follow and unfollow people, from the Turkish label over the press action to the
 * small button in a person's row. A press in state `none` sends the follow straight away, while
 * other states ask for confirmation before the unfollow is sent. The row's button keeps its own
 * copy of the state: a change made here updates it through the callback, and a new value in the
 * person's record replaces it.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import type { CommunityUser, FollowState } from '@/api/records/community';
import { useSession } from '@/api/sessionStore';
import { useChange } from '@/services/useChange';
import { useAccent } from '@/ui/accent';
import { useSingleTap } from '@/ui/doubleTap';
import { haptic } from '@/ui/kit/haptic';
import { colors, layout, radius, textOn } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import { confirmUnfollow, followUser, type Person, unfollowUser } from './peopleActions';

/** `followedBy`: the other person follows the user. */
export function followLabel(state: FollowState, followedBy = false): string {
  if (state === 'active') return 'Takiptesin';
  if (state === 'pending') return 'İstek gönderildi';
  // Being followed alters only this last case: with `active` the label stays "Takiptesin",
  // whatever `followedBy` says.
  return followedBy ? 'Geri takip et' : 'Takip et';
}

/** Follows somebody, or asks whether to end it. */
export function useFollowing(user: Person, state: FollowState, onChanged?: (state: FollowState) => void) {
  const change = useChange({
    send: (follow: boolean) => (follow ? followUser(user) : unfollowUser(user)),
    // Without a value there is nothing to report, and the caller keeps the state it has.
    onScreen: (next) => next && onChanged?.(next),
  });
  return {
    busy: change.busy,
    onPress() {
      // A pending request takes the second way too, so withdrawing it is confirmed just like
      // ending an active follow.
      if (state === 'none') change.run(true);
      else confirmUnfollow(user, state, () => change.run(false));
    },
  };
}

interface SmallFollowButtonProps {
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
    <PlainButton
      disabled={busy}
      onPress={press}
      hitSlop={5}
      aria-label={label}
      aria-busy={busy}
      style={[styles.button, isNew ? { backgroundColor: accent, borderColor: accent } : styles.quiet]}
      fade={0.8}
    >
      {busy ? <Wheel size="small" color={color} /> : <Text style={[styles.label, { color }]}>{label}</Text>}
    </PlainButton>
  );
}

/** The follow button of a person's row. The user's own row has none. */
export function RowFollow({ u }: { u: CommunityUser }) {
  const isSelf = useSession(({ me }) => me?.user.id === u.id);
  // A record that leaves `following` out gets no button. Taking it for `none` would offer to
  // follow somebody who may be followed already.
  if (isSelf || u.following === undefined) return null;
  // A recycled row starts anew for its next person.
  return <FollowToggle key={u.id} u={u} />;
}

function FollowToggle({ u }: { u: CommunityUser }) {
  const { following = 'none' } = u;
  // `listed` remembers what the record said last, and `state` is what the button shows. After a
  // press `state` may run ahead: the record still says `none` while the button says `active`.
  const [listed, setListed] = useState(following);
  const [state, setState] = useState(following);
  // They may have been followed on their own page meanwhile.
  if (listed !== following) {
    // Setting state during rendering makes React render again at once, so the old label is not
    // painted first. `listed` has to be set as well, or the condition would stay true and the
    // rendering would never settle.
    setListed(following);
    setState(following);
  }

  return <SmallFollowButton state={state} {...useFollowing(u, state, setState)} />;
}

const styles = StyleSheet.create({
  button: {
    ...layout.centred,
    minWidth: 104,
    minHeight: 34,
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: radius.sm,
    borderWidth: 1,
  },
  quiet: { backgroundColor: colors.surface3, borderColor: colors.borderStrong },
  label: { fontSize: 13.5, fontWeight: '700', textAlign: 'center' },
});
