import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { getApi } from '@/api/apiFactory';
import type { TableGuest } from '@/api/records/restaurant';
import { Sheet } from '@/business/core/biz';
import { useChange } from '@/services/useChange';
import { space } from '@/ui/theme';
import { Button, Field, haptic } from '@/ui/uiKit';

const MAX_NOTE = 300;

interface GuestNoteSheetProps {
  visible: boolean;
  onClose(): void;
  guest: TableGuest | null | undefined;
  code: string;
  branch: number | null;
  onSaved(guest: TableGuest): unknown;
}

export function GuestNoteSheet({ visible, onClose, guest, code, branch, onSaved }: GuestNoteSheetProps) {
  const saved = guest?.note ?? '';
  // An edit belongs to the note that it began with: another guest, or a colleague's newer note, ends it.
  const edited = `${guest?.id}|${saved}`;
  const [edit, setEdit] = useState({ of: '', text: '' });
  const text = edit.of === edited ? edit.text : saved;

  const close = () => {
    setEdit({ of: '', text: '' });
    onClose();
  };
  const save = useChange({
    send: () => getApi().waiterGuestNote(code, text.trim(), branch),
    done(answer) {
      haptic.success();
      return onSaved(answer.guest);
    },
    onScreen: close,
    failure: 'Not',
  });

  return (
    <Sheet
      visible={visible}
      onClose={close}
      title="Ekip notu"
      subtitle={guest?.name}
      footer={<Button title="Kaydet" loading={save.busy} onPress={() => guest && save.run()} style={styles.button} />}
    >
      <Field
        value={text}
        onChangeText={(typed) => setEdit({ of: edited, text: typed })}
        placeholder="Örn. fıstık alerjisi, cam kenarını sever"
        aria-label="Ekip notu"
        hint="Ekipteki herkes görür. Kişisel ya da kırıcı bilgi yazmayın."
        maxLength={MAX_NOTE}
        multiline
        autoFocus
      />
    </Sheet>
  );
}

const styles = StyleSheet.create({ button: { marginHorizontal: space.lg, marginTop: space.md } });
