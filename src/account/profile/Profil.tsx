/*
 * Puts the user's own profile on one screen: portrait, warning, texts, chat name, privacy, badges
 * and blocked people. One query feeds them all, and the sections write their answers back to it
 * instead of keeping copies. When an answer adds or removes parts, the key of the tap shield
 * changes and React mounts a new shield, so that a tap meant for one button does not land on
 * another that has moved there.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { errorMessage, getApi } from '@/api/apiFactory';
import { showcaseOf } from '@/api/badgeRules';
import { DISPLAY_NAME_MAX, handleLine } from '@/api/displayNames';
import { formatLongDate, inOneLine } from '@/api/formatters';
import type { Badge, BlockedPerson, ChatProfile } from '@/api/records/people';
import { useSession } from '@/api/sessionStore';
import { useChatConfig } from '@/chat/engine/config/chatConfigQuery';
import { showBlocked } from '@/chat/engine/threads/blocking';
import { KeyboardScroll } from '@/platform/keyboardScroll';
import { removal } from '@/services/repeated';
import { useChange } from '@/services/useChange';
import { useAccent } from '@/ui/accent';
import { Avatar } from '@/ui/avatars';
import { BadgeIcon, BadgeRow, badgeLabel } from '@/ui/badges/badgeGlyphs';
import { Award, Camera, ChevronRight } from '@/ui/icons';
import { useLargeLetters } from '@/ui/largeLetters';
import { TapShield } from '@/ui/TapShield';
import { colors, layout, radius, space, textOn, type } from '@/ui/theme';
import { Button, ErrorBanner, Header, ListSkeleton, PlainButton, Row, Section } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import { changeAvatar } from '../core/avatarActions';
import { applyMyProfile, readProfileAgain, useMyProfile } from '../core/ownProfile';
import { IdentitySection } from './IdentitySection';
import { PrivacySection } from './PrivacySection';
import { ProfileTexts } from './ProfileTexts';

/** Who the user is in chats, and what others may see and do. */
export default function Profil() {
  // Data is looked at before the error, so a profile that has been loaded stays on screen when a
  // later fetch fails. The banner appears only with nothing to show.
  const { data: profile, error, refetch } = useMyProfile();
  return (
    <View style={layout.screen}>
      <Header title="Profil ve gizlilik" />
      {profile ? (
        <>
          <Body profile={profile} />
          <TapShield key={whatMoves(profile)} />
        </>
      ) : error ? (
        <ErrorBanner text={errorMessage(error)} onRetry={() => void refetch()} />
      ) : (
        <ListSkeleton rows={4} />
      )}
    </View>
  );
}

/** When one of these changes, buttons come and go, and others take their places. */
const whatMoves = ({ username, bio, display_name, nick_only, blocked }: ChatProfile): string =>
  JSON.stringify([username, bio, display_name, nick_only, blocked.length]);

function Body({ profile }: { profile: ChatProfile }) {
  const { bottom } = useSafeAreaInsets();
  const email = useSession(({ me }) => me?.user.email);
  // The limit from the chat config wins. Until it is loaded, or when it names none, the built-in
  // one holds.
  const longest = useChatConfig().data?.identity?.display_name_max ?? DISPLAY_NAME_MAX;
  // An undefined nick_only leaves the name section out altogether; false still shows it, with the
  // switch off.
  const { warning, nick_only, blocked } = profile;
  // Worked out once for both the portrait and the badge section, so that the count of badges in
  // the showcase agrees with the icons under the photo. Missing lists count as empty.
  const shown = showcaseOf(profile.badges, profile.showcase ?? [], profile.hidden_badges ?? []);
  return (
    <KeyboardScroll contentContainerStyle={{ paddingBottom: bottom + space.xxl }}>
      <Portrait profile={profile} badges={shown} />
      {warning && (
        <View role="alert" accessibilityLiveRegion="polite" style={styles.warning}>
          <Text style={type.bodyStrong}>Uyarı</Text>
          <Text style={type.small}>{warning.note || 'Hesabınız hakkında bir uyarı var.'}</Text>
        </View>
      )}
      <ProfileTexts profile={profile} />
      {nick_only !== undefined && <IdentitySection p={profile} onSaved={applyMyProfile} max={longest} />}
      <PrivacySection profile={profile} />
      <Badges profile={profile} shown={shown} />
      {blocked.length > 0 && (
        <Section title="Engellediklerim">
          {blocked.map((person) => (
            <BlockedRow key={person.id} person={person} />
          ))}
        </Section>
      )}
      {email ? <Text style={styles.email}>{email}</Text> : null}
    </KeyboardScroll>
  );
}

function Portrait({ profile, badges }: { profile: ChatProfile; badges: Badge[] }) {
  const accent = useAccent();
  const { id, avatar, chat_name, display_name, name, business } = profile;
  // The two operators differ on purpose: chat_name gives way only when it is null or undefined,
  // while an empty display_name also falls back to the account name.
  const shownName = chat_name ?? (display_name || name);
  // Driven by changeAvatar, which receives the setter. While it is true, the button is disabled
  // and the wheel replaces the camera.
  const [isSending, setSending] = useState(false);
  return (
    <View style={styles.portrait}>
      <PlainButton
        aria-label="Profil fotoğrafını değiştir"
        aria-busy={isSending}
        disabled={isSending}
        // The photo's answer may hold other fields as they were before a later change.
        onPress={() => changeAvatar(profile, () => void readProfileAgain(), setSending)}
      >
        <Avatar uri={avatar} name={shownName} size={96} seed={id} />
        <View style={[styles.camera, { backgroundColor: accent }]}>
          {isSending ? <Wheel size="small" color={textOn(accent)} /> : <Camera size={16} color={textOn(accent)} />}
        </View>
      </PlainButton>
      <Text style={[type.title, styles.centred]}>{shownName}</Text>
      <BadgeRow badges={badges} size={18} interactive />
      {business ? <Text style={[type.small, styles.centred]}>{business}</Text> : null}
    </View>
  );
}

/** Servers without a showcase only list what has been earned. */
function Badges({ profile: { badges, showcase }, shown }: { profile: ChatProfile; shown: Badge[] }) {
  // Both hooks stand above the branches, because their order must not depend on whether the
  // profile has a showcase.
  const accent = useAccent();
  const large = useLargeLetters();
  // An empty showcase is still a showcase: the row then appears with zero in the showcase. Only a
  // missing one leads to the plain list below.
  if (showcase) {
    return (
      <Section title="Rozetler">
        <Row
          last
          icon={<Award size={18} color={accent} />}
          title="Rozetlerim"
          subtitle={
            badges.length
              ? `${badges.length} rozet · vitrinde ${shown.length}`
              : 'Henüz rozetin yok — nasıl kazanılacağına bak'
          }
          right={
            <View style={styles.end}>
              {!large && <BadgeRow badges={shown} size={18} />}
              <ChevronRight size={18} color={colors.textFaint} />
            </View>
          }
          onPress={() => router.push('/rozetlerim')}
        />
      </Section>
    );
  }
  // Without a showcase there is no page to open, so an empty list shows no section. The row above
  // stays even without badges, since it leads to how they are earned.
  if (!badges.length) return null;
  return (
    <Section title="Rozetlerim">
      {badges.map((badge) => (
        <Row
          key={badge.key}
          icon={<BadgeIcon badge={badge} size={24} />}
          title={badgeLabel(badge)}
          subtitle={inOneLine(badge.desc, badge.since && formatLongDate(badge.since))}
        />
      ))}
    </Section>
  );
}

/**
 * Each row has its own change, so several people can be unblocked independently. The row does not
 * hide itself: it goes when the profile's blocked list no longer holds the person.
 */
function BlockedRow({ person: { id, name, handle, avatar } }: { person: BlockedPerson }) {
  const unblock = useChange({ ...removal<void>(() => getApi().unblock(id)), done: () => showBlocked(id) });
  return (
    <Row
      icon={<Avatar uri={avatar} name={name} size={32} seed={id} />}
      title={name}
      subtitle={handleLine(name, handle)}
      right={<Button title="Kaldır" size="md" variant="secondary" onPress={() => unblock.run()} />}
    />
  );
}

/**
 * The camera's radius is half of its 32 points, which makes it a circle, and its border in the
 * background colour sets it off from the photo that it overlaps.
 */
const styles = StyleSheet.create({
  portrait: { alignItems: 'center', gap: space.sm, paddingHorizontal: space.lg, paddingTop: space.md },
  camera: {
    ...layout.centred,
    position: 'absolute',
    right: -2,
    bottom: -2,
    width: 32,
    height: 32,
    borderRadius: 16,
    borderWidth: 3,
    borderColor: colors.bg,
  },
  centred: { textAlign: 'center' },
  warning: {
    gap: 4,
    marginTop: space.lg,
    marginHorizontal: space.lg,
    padding: space.lg,
    borderRadius: radius.lg,
    backgroundColor: colors.warningSoft,
  },
  end: { ...layout.row, gap: space.sm },
  email: { ...type.caption, textAlign: 'center', marginTop: space.xl, marginHorizontal: space.lg },
});
