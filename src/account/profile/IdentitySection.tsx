/*
 * Lets the user edit, remove or hide the display name and previews the result. The field shows a
 * draft over the stored name, and both buttons and the switch send their change through one shared
 * change object. A saved profile goes to the parent through onSaved and returns as a prop, after
 * which the draft is dropped. The local check blocks saving, while a reason from the server stands
 * at the field until the next edit, attempt or cancel.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { chatNameOf, DISPLAY_NAME_MAX, normalizeDisplayName, validateDisplayName } from '@/api/displayNames';
import { ApiError, errorMessage } from '@/api/errors';
import type { ChatProfile, ProfileChanges } from '@/api/records/people';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { TapShield } from '@/ui/TapShield';
import { space, type } from '@/ui/theme';
import { Button, Field, haptic, Row, Section } from '@/ui/uiKit';
import { useLeaveGuard } from '@/ui/useLeaveGuard';
import { PROFILE_ORDER } from './useProfileChange';

/** A name that is too long can be typed, so that the reason shows. */
const TYPED_BEYOND = 10;
const FREE_NAME = 'İstediğin adı yaz; gerçek adın gerekmez.';

/**
 * The server's first reason for this very field comes before the general message. A missing or
 * empty reason falls through to errorMessage.
 */
const problemOf = (error: unknown): string =>
  (error instanceof ApiError && error.fields?.display_name?.[0]) || errorMessage(error);

interface IdentitySectionProps {
  p: ChatProfile;
  onSaved: (profile: ChatProfile) => unknown;
  /**
   * The length that passes the check. The field itself takes ten more characters, so a max of 30
   * lets 40 be typed.
   */
  max?: number;
}

/** The name that others see in chats. What is typed stays until it has been saved, whatever another phone changes. */
export function IdentitySection({ p, onSaved, max = DISPLAY_NAME_MAX }: IdentitySectionProps) {
  const stored = p.display_name ?? '';
  const onlyUsername = p.nick_only === true;
  const left = p.display_name_changes_left;
  // Null means that nothing was typed and the field follows the stored name. An empty string is a
  // draft of its own: it asks for the name to be removed.
  const [typed, setTyped] = useState<string | null>(null);
  const [error, setError] = useState('');

  // While only the username is shown, a draft is passed over but not cleared.
  const text = onlyUsername ? stored : (typed ?? stored);
  const name = normalizeDisplayName(text);
  // The normalized form is compared, so typing that normalizes to the stored name offers no
  // buttons and holds nobody back.
  const isChanged = name !== stored;
  const problem = validateDisplayName(text, { max, platform: p.platform });

  const change = useChange({
    order: PROFILE_ORDER,
    repeatable: true,
    send: (changes: ProfileChanges) => getApi().updateProfile(changes),
    // The profile is handed over before the toast. A change of the switch carries no display_name
    // and gets no toast, while null or an empty name is reported as removed.
    async done(profile, { display_name }) {
      await onSaved(profile);
      haptic.success();
      if (display_name !== undefined) toast.success(display_name ? 'Görünen ad kaydedildi' : 'Görünen ad kaldırıldı');
    },
    // The updater looks at the newest draft: text that differs from the one this function knows is
    // kept.
    onScreen: () => setTyped((now) => (now === typed ? null : now)),
    failed(error, { nick_only }) {
      haptic.error();
      // The reason shows at the name's field, which may be out of sight above the switch.
      if (nick_only !== undefined) toast.error('Kaydedilemedi', problemOf(error));
    },
    failure: (_, error) => setError(problemOf(error)),
  });
  // A name that is already on its way needs no warning. It is compared in the form in which it is
  // sent, so an emptied field matches the null in the request.
  useLeaveGuard(isChanged && change.input?.display_name !== (name || null));
  const save = (changes: ProfileChanges) => {
    if (change.busy) return;
    setError('');
    change.run(changes);
  };

  return (
    <Section title="Sohbette görünen ad">
      <View style={styles.part}>
        <Field
          label="Görünen ad"
          value={text}
          onChangeText={(next) => {
            // A reason from the server hides the local one, so it has to go as soon as the text is
            // different.
            setTyped(next);
            setError('');
          }}
          maxLength={max + TYPED_BEYOND}
          placeholder={p.username ? `@${p.username}` : undefined}
          autoCapitalize="words"
          editable={!onlyUsername}
          error={error || (isChanged ? problem : null)}
          hint={typeof left === 'number' ? `${FREE_NAME} 24 saatte ${left} değişiklik hakkın kaldı.` : FREE_NAME}
        />
        {isChanged && (
          <View style={styles.buttons}>
            <Button
              title="Kaydet"
              size="md"
              style={styles.button}
              loading={change.busy}
              disabled={problem !== null || left === 0}
              onPress={() => save({ display_name: name || null })}
            />
            <Button
              title="Vazgeç"
              size="md"
              variant="secondary"
              style={styles.button}
              onPress={() => {
                setTyped(null);
                setError('');
              }}
            />
          </View>
        )}
        {!isChanged && stored !== '' && !onlyUsername && (
          <Button
            title="Görünen adı kaldır"
            size="md"
            variant="ghost"
            style={styles.ghost}
            loading={change.busy}
            disabled={left === 0}
            onPress={() => save({ display_name: null })}
          />
        )}
        {/* This button stands where the two others were. */}
        {!isChanged && <TapShield />}
      </View>
      <Row
        title="Sadece kullanıcı adımı göster"
        subtitle={p.username ? `Sohbetlerde, gruplarda ve aramalarda yalnızca @${p.username} görünür` : undefined}
        on={onlyUsername}
        disabled={change.busy}
        onPress={() => save({ nick_only: !onlyUsername })}
      />
      <Preview p={p} displayName={isChanged ? name : p.display_name} />
    </Section>
  );
}

/** How others will see the user, before anything is saved. */
function Preview({ p, displayName }: { p: ChatProfile; displayName: string | null | undefined }) {
  // An empty real_name counts as missing too, hence no nullish operator.
  const accountName = p.real_name || p.name;
  const shown = chatNameOf({ ...p, name: accountName, display_name: displayName });
  // The note appears only when the account name differs from what chats show. With the account
  // name "Deniz Ak" and "Deniz" shown it appears; with equal names, an empty one, one that starts
  // with "@", or a platform profile it does not.
  const isApart = !p.platform && accountName !== '' && accountName !== shown && !accountName.startsWith('@');
  return (
    <View style={styles.part}>
      <Text style={type.caption}>Başkaları seni böyle görür</Text>
      <Text numberOfLines={1} style={type.bodyStrong}>
        {shown}
      </Text>
      {isApart && (
        <Text style={type.caption}>
          Hesap adın ({accountName}) yalnızca işletme işlemlerinde kullanılır; sohbette gösterilmez.
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  part: { gap: space.sm, padding: space.lg },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  button: { flexGrow: 1 },
  // The button has no visible edge: without this its title would stand too far from what follows.
  ghost: { marginBottom: -space.md },
});
