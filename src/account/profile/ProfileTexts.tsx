/*
 * Edits the username and the bio as one draft with one save button. Only the fields that differ
 * from the profile are sent, one request after the other, in the same order as the other profile
 * changes. The answer replaces the stored profile, and a failure reads the profile again, since
 * the first half may have succeeded.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { formatLongDate } from '@/api/formatters';
import type { ChatProfile } from '@/api/records/people';
import { repeated } from '@/services/repeated';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { space } from '@/ui/theme';
import { Button, Field } from '@/ui/uiKit';
import { useLeaveGuard } from '@/ui/useLeaveGuard';
import { applyMyProfile, readProfileAgain, takeUsername } from '../core/ownProfile';
import { IDLE, UsernameField, type UsernameStatus } from '../core/UsernameField';
import { PROFILE_ORDER } from './useProfileChange';

const BIO_MAX = 120;

/**
 * In the draft, undefined means untouched; in a save, it means not to be sent. An empty string is
 * a real value in the draft.
 */
interface Typed {
  username?: string;
  bio?: string;
}

/** The username and what the user says of themselves. What is typed stays until it has been saved. */
export function ProfileTexts({ profile }: { profile: ChatProfile }) {
  const stored = { username: profile.username ?? '', bio: profile.bio ?? '' };
  const [typed, setTyped] = useState<Typed>({});
  const [status, setStatus] = useState<UsernameStatus>(IDLE);
  // The defaults step in only for undefined, so a field that the user has emptied stays empty and
  // does not jump back to the stored text.
  const { username = stored.username, bio = stored.bio } = typed;
  const isRenamed = username !== stored.username;
  const isChanged = isRenamed || bio !== stored.bio;

  const save = useChange({
    order: PROFILE_ORDER,
    // The username goes first, and if it fails the bio is not sent. With both changed, the second
    // answer is the one applied, as it is the later state of the whole record.
    async send(next: Typed) {
      let saved: ChatProfile | null = null;
      if (next.username) saved = await takeUsername(next.username);
      if (next.bio !== undefined) saved = await repeated(() => getApi().updateProfile({ bio: next.bio }));
      return saved;
    },
    done(saved) {
      if (saved) applyMyProfile(saved);
      toast.success('Profil kaydedildi');
    },
    // Each field is dropped from the draft only if it still equals what was sent. If "a" was sent
    // as the bio and "ab" stands there now, "ab" stays.
    onScreen: (_, sent) =>
      setTyped((now) => ({
        username: now.username === sent.username ? undefined : now.username,
        bio: now.bio === sent.bio ? undefined : now.bio,
      })),
    // The username may have been taken before the text failed.
    failed: () => void readProfileAgain(),
    failure: 'Kaydedilemedi',
  });
  // Measured against what is being sent, or else against what is stored: leaving asks only about
  // text that no request carries.
  useLeaveGuard(username !== (save.input?.username ?? stored.username) || bio !== (save.input?.bio ?? stored.bio));
  const submit = () => {
    if (save.busy) return;
    save.run({ username: isRenamed ? username : undefined, bio: bio === stored.bio ? undefined : bio });
  };

  return (
    <View style={styles.block}>
      <UsernameField
        live
        value={username}
        unchanged={stored.username}
        onChangeText={(text) => setTyped({ ...typed, username: text })}
        onStatus={setStatus}
        hint={
          profile.next_rename
            ? `Bir sonraki değişiklik: ${formatLongDate(profile.next_rename)}`
            : 'Başkaları sizi @kullanıcı adınızla bulur.'
        }
      />
      <Field
        label="Hakkımda"
        multiline
        maxLength={BIO_MAX}
        placeholder={`Kısa bir tanıtım (en fazla ${BIO_MAX} karakter)`}
        value={bio}
        onChangeText={(text) => setTyped({ ...typed, bio: text })}
      />
      {isChanged && (
        <Button title="Kaydet" loading={save.busy} disabled={isRenamed && status.state !== 'ok'} onPress={submit} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ block: { gap: space.md, marginTop: space.lg, paddingHorizontal: space.lg } });
