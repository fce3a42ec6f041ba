/*
 * Takes a person's name and hands it over on the save button or the keyboard's done key. Until
 * then the text lives only in the form, so closing it unsaved changes nothing outside. An empty
 * text is handed over like any other.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, type TextInputInstance, View } from 'react-native';
import { UserX } from '@/ui/icons';
import { colors, space } from '@/ui/theme';
import { Button, Field } from '@/ui/uiKit';
import { MAX_NAME } from './splitState';

/** The sheet has risen by then. */
const FOCUS_MS = 350;

interface NameFormProps {
  /**
   * Read once, when the form is mounted; a later change does not reach the field.
   */
  initial: string;
  /** The person's number, shown while there is no name. */
  number: number;
  onSave(name: string): void;
  /** Absent while there are too few people to lose one. */
  onRemove?: () => void;
}

export function NameForm({ initial, number, onSave, onRemove }: NameFormProps) {
  const [name, setName] = useState(initial);
  const field = useRef<TextInputInstance>(null);
  // Clearing the timer keeps a form that closes within the 350 ms from leaving a focus call
  // behind.
  useEffect(() => {
    const timer = setTimeout(() => field.current?.focus(), FOCUS_MS);
    return () => clearTimeout(timer);
  }, []);
  return (
    <View style={styles.form}>
      <Field
        ref={field}
        value={name}
        onChangeText={setName}
        placeholder={`Kişi ${number}`}
        aria-label="Kişinin adı"
        maxLength={MAX_NAME}
        returnKeyType="done"
        onSubmitEditing={() => onSave(name)}
      />
      <Button title="Kaydet" onPress={() => onSave(name)} />
      {onRemove && (
        <Button
          title="Kişiyi çıkar"
          variant="ghost"
          icon={<UserX size={18} color={colors.dangerText} />}
          onPress={onRemove}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ form: { gap: space.md } });
