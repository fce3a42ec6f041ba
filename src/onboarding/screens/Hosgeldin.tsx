/*
 * Lets a signed-in user complete a profile with an optional photo and a username. The outer
 * component shows a skeleton until the profile has loaded, and the form then seeds its state from
 * it. The username field reports a status back, that status decides whether saving is possible,
 * and a save stores the returned profile, marks onboarding done and leaves. Closing the page also
 * marks onboarding done, but sends nothing. The photo goes its own way through changeAvatar and
 * does not wait for the save button.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { changeAvatar } from '@/account/core/avatarActions';
import { markOnboardingDone } from '@/account/core/firstRunOnboarding';
import { applyMyProfile, takeUsername, useMyProfile } from '@/account/core/ownProfile';
import { IDLE, UsernameField, type UsernameStatus } from '@/account/core/UsernameField';
import { firstName } from '@/api/displayNames';
import { ApiError } from '@/api/errors';
import type { ChatProfile } from '@/api/records/people';
import { useSession } from '@/api/sessionStore';
import { KeyboardScroll } from '@/platform/keyboardScroll';
import { safeBack, useBackFromHere } from '@/services/backNavigation';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { X } from '@/ui/icons';
import { colors, layout, type } from '@/ui/theme';
import { Button, haptic, IconButton, ListSkeleton } from '@/ui/uiKit';
import { GlowBackdrop } from '../core/GlowBackdrop';
import { Enter, PhotoButton, StepChip, WavingPemmo } from '../welcomeParts';

/**
 * Skipping counts as finishing: both the X and "Sonra" set the flag before leaving, even when no
 * username was saved.
 */
function close(): void {
  markOnboardingDone();
  safeBack();
}

/**
 * The close button sits outside the profile check, so the page can be left while the skeleton is
 * still showing.
 */
export default function Hosgeldin() {
  const { top } = useSafeAreaInsets();
  const { data: profile } = useMyProfile();
  return (
    <View style={styles.page}>
      <GlowBackdrop focus="top" intensity={0.75} />
      <View style={[styles.bar, { paddingTop: top + 8 }]}>
        <IconButton label="Kapat" onPress={close} style={styles.close}>
          <X size={20} color={colors.text} />
        </IconButton>
      </View>
      {profile ? <Body profile={profile} /> : <ListSkeleton rows={3} />}
    </View>
  );
}

/**
 * Must be mounted with a loaded profile, because useState reads profile.username on the first
 * render alone. A profile that changes later, for example after a photo upload, therefore leaves
 * the typed name untouched.
 */
function Body({ profile }: { profile: ChatProfile }) {
  const { bottom } = useSafeAreaInsets();
  const goBack = useBackFromHere();
  const userName = useSession(({ me }) => me?.user.name);
  const [username, setUsername] = useState(profile.username ?? '');
  const [status, setStatus] = useState<UsernameStatus>(IDLE);
  const [error, setError] = useState<string | null>(null);
  const [uploading, setUploading] = useState(false);

  // A missing or null flag counts as unconfirmed.
  const confirmed = profile.confirmed === true;
  const changed = username !== (profile.username ?? '');
  // An untouched name needs no check result, while an edited one waits for the field to report ok.
  // With "ayse" in the profile, ready is true at once; typing "ayse1" makes it false until the
  // status is ok, and clearing the field makes it false whatever the status.
  const ready = username !== '' && (!changed || status.state === 'ok');
  // The inner fallbacks skip null and undefined alone; the outer || also catches an empty first
  // name, so the greeting never ends in a bare comma.
  const greeted = firstName(profile.chat_name ?? userName ?? profile.name) || 'Mirelo';

  const save = useChange({
    // An unconfirmed suggestion is sent even when the user left it as it was. A confirmed,
    // unchanged name resolves to null without a request, and done then has no profile to apply.
    send: async () => (changed || !confirmed ? takeUsername(username) : null),
    done(saved) {
      if (saved) applyMyProfile(saved);
      haptic.success();
      toast.success('Profilin hazır', `Arkadaşların seni @${username} ile bulabilir.`);
    },
    onScreen() {
      markOnboardingDone();
      goBack();
    },
    failure(reason, failed) {
      haptic.error();
      // The server's first message about the username wins over the general reason, since it names
      // what is wrong with this field. The || also passes over an empty message.
      setError((failed instanceof ApiError && failed.fields?.username?.[0]) || reason);
    },
  });
  // The keyboard's done key calls this as well and is not disabled like the button, so ready has
  // to be checked here too.
  const submit = () => {
    if (!ready) return;
    setError(null);
    save.run();
  };

  return (
    <KeyboardScroll contentContainerStyle={[styles.content, { paddingBottom: bottom + 24 }]}>
      <Enter delay={0}>
        <Text role="heading" style={styles.label}>
          PROFİLİNİ TAMAMLA
        </Text>
        <View style={styles.steps}>
          <StepChip n={1} label="Fotoğraf" done={Boolean(profile.avatar)} />
          <View style={styles.joint} />
          <StepChip n={2} label="Kullanıcı adı" done={ready} />
        </View>
      </Enter>

      <Enter delay={70}>
        <View style={styles.centred}>
          <WavingPemmo />
          <Text role="heading" style={styles.title}>
            Hoş geldin, {greeted}!
          </Text>
          <Text style={styles.text}>Profilini tamamla: arkadaşların seni fotoğrafın ve @kullanıcı adınla tanısın.</Text>
        </View>
      </Enter>

      <Enter delay={140}>
        <View style={styles.centred}>
          <PhotoButton
            profile={profile}
            name={userName ?? profile.name}
            uploading={uploading}
            onPress={() => changeAvatar(profile, applyMyProfile, setUploading)}
          />
          <Text style={styles.caption}>
            {profile.avatar ? 'Değiştirmek için dokun' : 'Fotoğraf eklemek için dokun (isteğe bağlı)'}
          </Text>
        </View>
      </Enter>

      <Enter delay={210}>
        <View style={styles.form}>
          <UsernameField
            live
            value={username}
            onChangeText={(text) => {
              setUsername(text);
              // The message was about the previous text, so it goes at the first edit.
              setError(null);
            }}
            onStatus={setStatus}
            unchanged={confirmed ? profile.username : null}
            error={error}
            hint={
              confirmed
                ? 'Başkaları seni @kullanıcı adınla bulur.'
                : 'Adından önerdik; istersen değiştir. Başkaları seni bununla bulur.'
            }
            returnKeyType="done"
            onSubmitEditing={submit}
          />
          <Button
            title={confirmed && !changed ? 'Başla' : 'Kaydet ve başla'}
            variant="brand"
            disabled={!ready}
            loading={save.busy}
            onPress={submit}
          />
          <Button title="Sonra" variant="ghost" size="md" onPress={close} />
        </View>
      </Enter>
    </KeyboardScroll>
  );
}

/**
 * The content takes the full width up to 480 and is centred beyond that: a 700 wide window leaves
 * 110 on either side.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.bg, overflow: 'hidden' },
  bar: { flexDirection: 'row', justifyContent: 'flex-end', paddingHorizontal: 16, paddingBottom: 4 },
  close: { backgroundColor: colors.surface2 },
  content: { width: '100%', maxWidth: 480, alignSelf: 'center', paddingHorizontal: 24, gap: 26 },
  label: { ...type.label, textAlign: 'center' },
  steps: { ...layout.row, flexWrap: 'wrap', justifyContent: 'center', gap: 8, marginTop: 10 },
  joint: { width: 18, height: 2, borderRadius: 1, backgroundColor: colors.borderStrong },
  centred: { alignItems: 'center' },
  title: { ...type.display, fontSize: 26, textAlign: 'center', marginTop: 8 },
  text: { ...type.body, color: colors.textMuted, textAlign: 'center', marginTop: 6, maxWidth: 320 },
  caption: { ...type.small, marginTop: 10, textAlign: 'center' },
  form: { gap: 12 },
});
