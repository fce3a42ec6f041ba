import { useQuery } from '@tanstack/react-query';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import type { Person } from '@/api/records/people';
import { chatKeys } from '@/chat/engine/chatKeys';
import { Avatar } from '@/ui/avatars';
import { AtSign } from '@/ui/icons';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { Field, PlainButton } from '@/ui/uiKit';
import { useDebounced } from '@/ui/useDebounced';
import { Wheel } from '@/ui/Wheel';
import { FieldError, type StepProps } from './parts';
import { validateImpersonating } from './reportRules';

const SEARCH_AFTER_MS = 300;
const SEARCHED_FROM = 3;
const SHOWN = 5;
const FRESH_MS = 60_000;
/** A tap on a suggestion takes the focus from the field first. */
const FOCUS_LINGERS_MS = 150;

const searchText = (text: string) => text.trim().replace(/^@+/, '').replaceAll('İ', 'i').toLowerCase();

/** Whom somebody pretends to be: a name, or one of the people found while typing. */
export function ImpersonatingField({ state, dispatch }: StepProps) {
  const { category, impersonating: text, limits, error } = state;
  const [isFocused, setFocused] = useState(false);
  const [taken, setTaken] = useState('');
  const leaving = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(leaving.current), []);

  const wanted = useDebounced(searchText(text), SEARCH_AFTER_MS);
  const searches = isFocused && wanted.length >= SEARCHED_FROM && text !== taken;
  const found = useQuery({
    queryKey: chatKeys.people(wanted),
    queryFn: () => getApi().searchPeople(wanted),
    staleTime: FRESH_MS,
    enabled: searches,
  });
  const people = searches ? (found.data?.results.slice(0, SHOWN) ?? []) : [];

  const take = ({ handle, name }: Person) => {
    const value = handle ? `@${handle}` : name;
    setTaken(value);
    dispatch({ type: 'impersonating', value });
  };

  return (
    <View style={styles.block}>
      <Field
        label="Kimi taklit ediyor? (isteğe bağlı)"
        aria-label="Kimi taklit ediyor"
        placeholder="@kullaniciadi ya da ad (ör. Mirelo Destek)"
        autoCapitalize="none"
        autoCorrect={false}
        maxLength={limits.impersonatingMax}
        value={text}
        onChangeText={(value) => dispatch({ type: 'impersonating', value })}
        onFocus={() => {
          clearTimeout(leaving.current);
          setFocused(true);
        }}
        onBlur={() => {
          leaving.current = setTimeout(() => setFocused(false), FOCUS_LINGERS_MS);
        }}
        right={<AtSign size={18} color={colors.textSubtle} />}
      />
      {searches && found.isLoading && <Wheel color={colors.textMuted} />}
      {people.length > 0 && (
        <View style={styles.people}>
          {people.map((person) => (
            <PlainButton
              key={person.id}
              aria-label={`${person.name}${person.handle ? `, @${person.handle}` : ''} seç`}
              onPress={() => take(person)}
              style={styles.person}
            >
              <Avatar uri={person.avatar} name={person.name} size={28} seed={person.id} />
              <View style={layout.fill}>
                <Text numberOfLines={1} style={type.small}>
                  {person.name}
                </Text>
                {person.handle ? <Text style={type.caption}>@{person.handle}</Text> : null}
              </View>
            </PlainButton>
          ))}
        </View>
      )}
      <FieldError text={error?.fields.impersonating ?? validateImpersonating(category, text, limits)} />
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: space.sm },
  people: { borderRadius: radius.md, backgroundColor: colors.surface2, overflow: 'hidden' },
  person: { ...layout.row, gap: 10, minHeight: 48, paddingHorizontal: 12 },
});
