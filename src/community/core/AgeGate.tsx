/*
 * Shows a form that asks for the year of birth before the community opens, and saves it after a
 * confirmation. What is typed is reduced to digits, checked on the device, confirmed in a sheet
 * and only then sent. A saved year replaces the own record in the cache and has the community
 * content loaded again. Problems found here and refusals by the server share one error text below
 * the field.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import { queryClient } from '@/api/serverCache';
import { KeyboardScroll } from '@/platform/keyboardScroll';
import { useChange } from '@/services/useChange';
import { useAccent } from '@/ui/accent';
import { actionSheet } from '@/ui/actionSheets';
import { CalendarDays, Sparkles } from '@/ui/icons';
import { alpha, colors, layout, space, type } from '@/ui/theme';
import { Button, Field, haptic } from '@/ui/uiKit';
import { communityErrorKind, communityErrorText } from './communityErrors';
import { CK } from './communityKeys';
import { putMe } from './communityQueries';
import { refresh } from './communityWrites';
import { birthYearProblem } from './draftRules';

/** Everything but the configuration and the own record depends on the age. */
const refreshContent = () =>
  void queryClient.invalidateQueries({
    queryKey: CK.all,
    // The second part of a key names what it holds. The own record has just been put in by done,
    // and loading it again would gain nothing.
    predicate: ({ queryKey }) => queryKey[1] !== 'me' && queryKey[1] !== 'config',
  });

/** Asks for the year of birth, once. */
export function AgeGate({ minAge }: { minAge: number }) {
  const accent = useAccent();
  const [year, setYear] = useState('');
  // Cleared by typing and by a confirmed attempt, so that an old message does not stand beside a
  // new year.
  const [error, setError] = useState<string | null>(null);
  const save = useChange({
    send: (value: number) => getApi().community.setAge(value),
    // Reads the own record to see whether the year has been saved. It gives the same shape as
    // setAge, so done can take either, or false as long as an age is still required.
    async find() {
      const me = await getApi().community.me();
      return !me.age.required && { me };
    },
    // The own record goes in before the content is marked as out of date.
    done({ me }) {
      haptic.success();
      putMe(me);
      refreshContent();
    },
    failed(reason) {
      haptic.error();
      // A 409 means here that the year is decided already, and age_restricted that the server
      // judged the age. In both cases the own record in the cache is behind, so it is read again
      // besides showing the error.
      const isDecided = reason instanceof ApiError && reason.status === 409;
      if (isDecided || communityErrorKind(reason) === 'age_restricted') refresh(CK.me);
      setError(communityErrorText(reason, 'Kaydedilemedi. Lütfen tekrar dene.'));
      return false;
    },
  });

  // The button is disabled until there are four digits, but the done key of the keyboard comes
  // here with fewer. The check therefore cannot be left to the button.
  const submit = () => {
    const problem = birthYearProblem(year);
    if (problem) {
      haptic.error();
      setError(problem);
      return;
    }
    // Uses the year of the render in which submit was pressed, the same one that the title of the
    // sheet shows.
    const confirm = () => {
      setError(null);
      save.run(Number(year));
    };
    // Nothing is sent until the option is tapped. Closing the sheet leaves the field as it was.
    actionSheet.show({
      title: `Doğum yılın ${year} olarak kaydedilsin mi?`,
      message: 'Doğum yılı sonradan değiştirilemez. Yanlış girersen Mirelo Destek’e yazman gerekir.',
      options: [{ label: 'Evet, kaydet', icon: CalendarDays, onPress: confirm }],
    });
  };

  return (
    <KeyboardScroll contentContainerStyle={styles.page}>
      <View style={[styles.tile, { backgroundColor: alpha(accent, 0.18) }]}>
        <Sparkles size={32} color={accent} />
      </View>
      <Text role="heading" style={[type.title, styles.centred]}>
        Topluluğa hoş geldin
      </Text>
      <Text style={[type.small, styles.centred]}>
        Topluluk {minAge} yaş ve üzeri içindir. Devam etmek için doğum yılını gir. Yalnızca yıl saklanır ve kimseyle
        paylaşılmaz.
      </Text>
      <View style={styles.field}>
        <Field
          label="Doğum yılı"
          value={year}
          onChangeText={(typed) => {
            // Pasted text passes through here too: "19a98" becomes "1998", and "199812" is cut to
            // "1998". The year stays a string, so an empty field is not taken for 0.
            setYear(typed.replace(/[^0-9]/g, '').slice(0, 4));
            setError(null);
          }}
          error={error}
          editable={!save.busy}
          inputMode="numeric"
          returnKeyType="done"
          onSubmitEditing={submit}
          placeholder="ör. 1998"
          style={styles.year}
        />
      </View>
      <Button title="Devam" loading={save.busy} disabled={year.length !== 4} onPress={submit} style={styles.field} />
      <Text style={[type.caption, styles.centred]}>
        Doğum yılı sonradan değiştirilemez. Yanlış girdiysen Mirelo Destek’e yaz.
      </Text>
    </KeyboardScroll>
  );
}

/**
 * flexGrow lets a short page fill the height, while a longer one can still scroll. The width is
 * full up to 460, then the column stays in the middle.
 */
const styles = StyleSheet.create({
  page: {
    ...layout.centred,
    flexGrow: 1,
    width: '100%',
    maxWidth: 460,
    alignSelf: 'center',
    gap: space.md,
    padding: space.xl,
  },
  tile: { ...layout.centred, width: 72, height: 72, borderRadius: 36 },
  centred: { textAlign: 'center' },
  field: { alignSelf: 'stretch' },
  year: { fontSize: 26, fontWeight: '700', letterSpacing: 6, textAlign: 'center', color: colors.text },
});
