/*
 * Edits the team's note about a guest without silently replacing a colleague's. Until something is
 * typed the field follows the saved note; typing starts an edit that remembers its guest and the
 * note it began from. Saving reads the table again and goes on only if the same guest is there and
 * the note holds no surprise. The answer then goes into the table cache, and the sheet closes.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { getApi } from '@/api/apiFactory';
import type { TableGuest } from '@/api/records/restaurant';
import { Sheet } from '@/business/core/biz';
import { useChange } from '@/services/useChange';
import { space } from '@/ui/theme';
import { Button, Field, haptic } from '@/ui/uiKit';
import type { TablePlace } from '../core/waiterKeys';
import { lookAtTable, showGuest } from './tableCache';

const MAX_NOTE = 300;

interface Edit {
  guest: number | undefined;
  /** The note when the edit began: a colleague may write another one meanwhile. */
  before: string;
  text: string;
}

interface GuestNoteSheetProps {
  visible: boolean;
  onClose(): void;
  guest: TableGuest | null | undefined;
  place: TablePlace;
}

export function GuestNoteSheet({ visible, onClose, guest, place }: GuestNoteSheetProps) {
  const saved = guest?.note ?? '';
  const [edit, setEdit] = useState<Edit | null>(null);
  // Another guest ends an edit.
  const mine = edit && edit.guest === guest?.id ? edit : null;
  const text = mine?.text ?? saved;
  // An edit begun on "Cam kenarı" is outdated once "Bebek sandalyesi" is saved, unless the waiter
  // typed that very note.
  const isOutdated = mine !== null && mine.before !== saved && mine.text.trim() !== saved;

  // Dropping the edit makes the next opening start from the saved note.
  const close = () => {
    setEdit(null);
    onClose();
  };
  const save = useChange({
    repeatable: true,
    // The table's note may be the one on screen, or the one being sent: a repeat after a lost
    // answer finds its own text there and must pass. Any other note gives null, which sends
    // nothing, warns the waiter and keeps the sheet open with the edit.
    async send() {
      const note = text.trim();
      const now = (await lookAtTable(place)).table.guest;
      if (!now || now.id !== guest?.id) throw new Error('Masada artık başka misafir var.');
      // Above the field stands then what the colleague has written.
      if (![saved, note].includes(now.note ?? '')) return null;
      return getApi().waiterGuestNote(place.code, note, place.branch);
    },
    done(answer) {
      if (!answer) return haptic.warning();
      haptic.success();
      showGuest(place, answer.guest);
    },
    onScreen(answer) {
      if (answer) close();
    },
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
        onChangeText={(typed) => setEdit({ guest: guest?.id, before: mine?.before ?? saved, text: typed })}
        placeholder="Örn. fıstık alerjisi, cam kenarını sever"
        aria-label="Ekip notu"
        hint="Ekipteki herkes görür. Kişisel ya da kırıcı bilgi yazmayın."
        error={isOutdated ? `Bu arada başkası değiştirdi: “${saved}”. Kaydederseniz sizinki kalır.` : null}
        maxLength={MAX_NOTE}
        multiline
        autoFocus
      />
    </Sheet>
  );
}

const styles = StyleSheet.create({ button: { marginHorizontal: space.lg, marginTop: space.md } });
