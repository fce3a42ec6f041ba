/*
 * Collects the note and, where the action asks for them, the quantities of all items, then checks
 * and sends them. What is typed lives in one input state and the messages in another. Submitting
 * passes the input through checkInput, which yields either faults to show or the data for
 * useTransition to run. A fault about the note can also come back from the transition and lands in
 * the same state.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import type { MaterialRequest, RequestAction } from '@/api/records/operations';
import { space, type } from '@/ui/theme';
import { Button, Field, haptic } from '@/ui/uiKit';
import { Sheet } from '../../core/biz';
import { type ActionFaults, checkInput, emptyInput, NO_FAULTS } from '../actionInput';
import { ACTION_HINTS, ACTIONS } from '../requestModel';
import { QtyLine } from './QtyLine';
import { useTransition } from './useTransition';

const LONGEST_NOTE = 1000;

interface ActionSheetProps {
  visible: boolean;
  request: MaterialRequest;
  action: RequestAction;
  reload: () => Promise<unknown>;
  onClose: () => void;
}

/** Asks for what an action needs and does it. Give it a new `key` for each opening: it keeps what was typed. */
export function ActionSheet({ visible, request, action, reload, onClose }: ActionSheetProps) {
  // The initial values are worked out on mounting only. A request that is reloaded while the sheet
  // is open does not overwrite what has been typed.
  const [input, setInput] = useState(() => emptyInput(action, request.items));
  const [faults, setFaults] = useState<ActionFaults>(NO_FAULTS);
  const { note, quantities } = input;
  const { title, confirm, qty, noteLabel, danger } = ACTIONS[action];
  const transition = useTransition({
    request,
    reload,
    onOver: onClose,
    // Replaces all faults, so messages on quantities from an earlier check disappear.
    onNoteFault: (text) => setFaults({ note: text, quantities: {} }),
  });

  // The busy test stops a second press from sending the action twice while the first is still
  // under way.
  const submit = () => {
    if (transition.busy) return;
    const checked = checkInput(input, request.items);
    if ('faults' in checked) {
      haptic.error();
      setFaults(checked.faults);
      return;
    }
    setFaults(NO_FAULTS);
    transition.run(checked.send);
  };
  // Editing a line removes the fault of that line only. With faults on items 7 and 9, typing into
  // 7 leaves the message on 9 until the next submit.
  const changeQty = (id: number, text: string) => {
    setInput({ ...input, quantities: { ...quantities, [id]: text } });
    const { [id]: _, ...others } = faults.quantities;
    setFaults({ ...faults, quantities: others });
  };

  // While the action is running, requests to close are ignored, so the sheet stays to show its
  // outcome.
  return (
    <Sheet
      visible={visible}
      onClose={() => {
        if (!transition.busy) onClose();
      }}
      title={title}
      subtitle={`${request.number} · ${request.branch.name}`}
      footer={
        <Button
          title={confirm}
          variant={danger ? 'danger' : 'primary'}
          loading={transition.busy}
          onPress={submit}
          style={styles.confirm}
        />
      }
    >
      <Text style={styles.hint}>{ACTION_HINTS[action]}</Text>
      {qty &&
        request.items.map((item, index) => (
          <QtyLine
            key={item.id}
            action={action}
            item={item}
            value={quantities[item.id] ?? ''}
            fault={faults.quantities[item.id]}
            first={index === 0}
            onChange={(text) => changeQty(item.id, text)}
          />
        ))}
      <Field
        multiline
        label={noteLabel}
        value={note}
        onChangeText={(text) => {
          setInput({ ...input, note: text });
          setFaults({ ...faults, note: undefined });
        }}
        placeholder={action === 'reject' ? 'Örn. Depoda yok, haftaya gelir' : 'Şubeye iletilecek not'}
        maxLength={LONGEST_NOTE}
        error={faults.note}
        style={styles.note}
      />
    </Sheet>
  );
}

const styles = StyleSheet.create({
  hint: { ...type.small, paddingBottom: space.md },
  note: { minHeight: 64, textAlignVertical: 'top' },
  confirm: { marginHorizontal: space.lg, marginTop: space.sm },
});
