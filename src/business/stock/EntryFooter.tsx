/*
 * Puts the save button at the foot of an entry sheet, with a line above it while another write of
 * the same item runs.
 */
import { StyleSheet, Text, View } from 'react-native';
import { space, type } from '@/ui/theme';
import { Button } from '@/ui/uiKit';

interface EntryFooterProps {
  /** Another write of the item is under way. */
  busy: boolean;
  /**
   * Kept apart from busy: this one is for an entry that cannot be saved, and it shows no text.
   */
  disabled: boolean;
  onSave: () => void;
}

export function EntryFooter({ busy, disabled, onSave }: EntryFooterProps) {
  return (
    <View style={styles.footer}>
      {busy && <Text style={styles.busy}>Bu ürün için kayıt sürüyor…</Text>}
      <Button title="Kaydet" loading={busy} disabled={disabled} onPress={onSave} />
    </View>
  );
}

const styles = StyleSheet.create({
  footer: { gap: space.sm, paddingHorizontal: space.lg, paddingTop: space.sm },
  busy: { ...type.caption, textAlign: 'center' },
});
