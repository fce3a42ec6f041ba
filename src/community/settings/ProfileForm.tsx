/*
 * Edits the biography, the web address and the privacy switch, and sends only what differs from
 * the profile. `typed` is the working copy and `stored` the profile's version; their difference is
 * worked out on each render and drives the save button, the leave guard and the request. The
 * answer to a save goes into the own profile and back into the working copy, so the form ends up
 * with what the server holds.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { cut } from '@/api/cut';
import type { CommunityProfile } from '@/api/records/community';
import { toast } from '@/services/toastStore';
import { useSoleChange } from '@/services/useChange';
import { Lock } from '@/ui/icons';
import { colors, space, type } from '@/ui/theme';
import { Button, Field, haptic, Row, Section } from '@/ui/uiKit';
import { useLeaveGuard } from '@/ui/useLeaveGuard';
import { CK } from '../core/communityKeys';
import { useLimits } from '../core/communityQueries';
import { canWrite, refresh, reportWriteError } from '../core/communityWrites';
import { hasLink } from '../core/post/captionRules';
import { fieldsOf, type ProfileFields, profileChanges } from './settingsRules';
import { showInOwnProfile } from './showInOwnProfile';

interface ProfileFormProps {
  profile: CommunityProfile;
  /** New accounts may not add links yet. */
  isNew: boolean;
}

/** What the user says about themselves. It starts anew from the profile whenever that has other values. */
export function ProfileForm({ profile, isNew }: ProfileFormProps) {
  const limits = useLimits();
  const stored = fieldsOf(profile);
  // The profile is read into the state on mount only. A later profile does not overwrite what is
  // being typed; for that the form has to be mounted anew under another key.
  const [typed, setTyped] = useState(stored);
  // Merges into the latest state, so two changes before one render are both kept.
  const change = (fields: Partial<ProfileFields>) => setTyped((before) => ({ ...before, ...fields }));
  const { bio, website, isPrivate } = typed;
  // Holds the changed fields under the server's names, tidied: with 'Çay' stored, typing 'Kahve '
  // gives a `bio` of 'Kahve', and blanks alone give null. An empty object means that there is
  // nothing to save.
  const changes = profileChanges(stored, typed);

  const saving = useSoleChange('community profile', {
    repeatable: true,
    send: (sent: typeof changes) => getApi().community.updateProfile(sent),
    // `sent` is what this save carried, whatever the form holds now. Its `is_private` is missing
    // when the switch was left alone, hence the strict comparison with false: only a save that
    // opens the account refreshes the requests and the own record.
    done(saved, sent) {
      const { bio, website, is_private } = saved;
      showInOwnProfile({ bio, website, is_private });
      haptic.success();
      // The server may have shortened what was typed to what it held before.
      setTyped(fieldsOf(saved));
      // The server accepts those who wait when an account opens.
      if (sent.is_private === false) for (const key of [CK.requests, CK.me]) refresh(key);
      toast.success('Kaydedildi');
    },
    failed: (error) => reportWriteError(error, 'Kaydedilemedi'),
  });
  // Guards unsaved input, but not while the save that takes care of it is running.
  useLeaveGuard(Object.keys(changes).length > 0 && !saving.busy);
  // Links in the biography count as well as the address field. That field is locked for a new
  // account, yet an address that is already stored still stops the save here, before a request is
  // made.
  const save = () => {
    if (!canWrite()) return;
    if (isNew && (hasLink(bio) || website.trim()))
      toast.error('Henüz eklenemez', 'Yeni hesaplar ilk 24 saatte bağlantı ya da web adresi ekleyemez.');
    else saving.run(changes);
  };
  // The address is trimmed at each change, the biography is not: trimming there would swallow the
  // space before the next word. The note about waiting requests appears only when a private
  // account is being switched to public and this has not been saved yet.
  return (
    <View style={styles.form}>
      <View style={styles.inset}>
        <Field
          label="Biyografi"
          multiline
          value={bio}
          onChangeText={(text) => change({ bio: cut(text, limits.bio_max) })}
          maxLength={limits.bio_max}
          // What would be typed now would be lost.
          editable={!saving.busy}
          placeholder="Kendinden kısaca bahset"
          style={styles.bio}
        />
        <Text style={[type.caption, styles.count]}>
          {bio.length}/{limits.bio_max}
        </Text>
        <View style={isNew && styles.closed}>
          <Field
            label="Web adresi"
            value={website}
            onChangeText={(text) => change({ website: cut(text, limits.website_max).trim() })}
            editable={!isNew && !saving.busy}
            keyboardType="url"
            autoCapitalize="none"
            autoCorrect={false}
            placeholder="ör. https://www.sahilkahvesi.example"
          />
        </View>
        {isNew && <Text style={type.caption}>Yeni hesaplar ilk 24 saatte bağlantı ekleyemez.</Text>}
      </View>
      <Section style={styles.private}>
        <Row
          icon={<Lock size={18} color={colors.text} />}
          title="Gizli hesap"
          subtitle={
            stored.isPrivate && !isPrivate
              ? 'Herkese açık yapınca bekleyen istekler kendiliğinden onaylanır.'
              : 'Gönderilerini yalnızca onayladığın takipçiler görür.'
          }
          on={isPrivate}
          disabled={saving.busy}
          onPress={() => change({ isPrivate: !isPrivate })}
          last
        />
      </Section>
      <Button
        title="Kaydet"
        loading={saving.busy}
        disabled={Object.keys(changes).length === 0}
        onPress={save}
        style={styles.save}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: space.lg },
  inset: { gap: 6, paddingHorizontal: space.lg },
  bio: { minHeight: 84, textAlignVertical: 'top' },
  count: { textAlign: 'right' },
  closed: { opacity: 0.5 },
  private: { marginTop: 0 },
  save: { marginHorizontal: space.lg },
});
