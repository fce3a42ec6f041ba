/*
 * Holds the sheets of a room: two that post a message and two that only show something. The
 * posting ones keep their form in local state, check it on press and send it through
 * `useFormPost`; incomplete input ends in a toast and nothing is sent. A form is closed after its
 * post has been taken, so a failure leaves the input in place for another try.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { clientId } from '@/api/ids';
import type { RoomWidget, SpaceMessageInput } from '@/api/records/spaces';
import { Sheet } from '@/business/core/biz';
import { openWebPage } from '@/services/openWebPage';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { colors, space, type } from '@/ui/theme';
import { Button, Chip, ChipRow, Field, haptic, PlainButton } from '@/ui/uiKit';
import { TimeField } from '../core/spaceKit';
import { typedMoment } from '../core/spaceRules';
import { BOARD_DAYS, EMPTY_POLL, OPTIONS_MAX, pollOf } from './roomForms';
import type { RoomSender } from './roomSender';

interface SheetProps {
  visible: boolean;
  onClose: () => void;
}

interface PostSheetProps extends SheetProps {
  sender: RoomSender;
}

/** Posts a filled-in form. It stays as it is until the server has taken it. */
function useFormPost(sender: RoomSender, onPosted: () => void) {
  // One id belongs to one filled-in form, not to one attempt: a retry after a failure sends the
  // same `key`, so both attempts can be recognised as the same message. `clientId` is passed
  // uncalled, so React runs it for the first render only.
  const [key, setKey] = useState(clientId);
  return useChange({
    send: (input: SpaceMessageInput) => sender.post(input, key),
    onScreen() {
      haptic.light();
      // The next form needs its own id; with the old one it would look like a repeat of the post
      // just taken.
      setKey(clientId());
      onPosted();
    },
    failed: haptic.error,
    failure: 'Gönderilemedi',
  });
}

/**
 * The draft lives here and not in the sheet's content, so closing without posting keeps it for as
 * long as this component stays mounted.
 */
export function PollSheet({ visible, onClose, sender }: PostSheetProps) {
  // `EMPTY_POLL` is shared and is used again for the reset, so edits must never change it in
  // place. `options.with(i, text)` and the spreads below build new arrays and objects for that
  // reason.
  const [form, setForm] = useState(EMPTY_POLL);
  const { question, options } = form;
  const post = useFormPost(sender, () => {
    setForm(EMPTY_POLL);
    onClose();
  });
  const sendPoll = () => {
    // `pollOf` gives nothing usable for an incomplete form, which is the case the toast answers.
    const input = pollOf(form);
    if (input) post.run(input);
    else toast.info('Anket eksik', 'Bir soru ve en az iki seçenek yazın.');
  };
  return (
    <Sheet
      visible={visible}
      onClose={onClose}
      title="Anket"
      subtitle="2–6 seçenek"
      footer={<Button title="Anketi gönder" loading={post.busy} onPress={sendPoll} style={styles.send} />}
    >
      <View style={styles.form}>
        <Field
          label="Soru"
          aria-label="Anket sorusu"
          value={question}
          onChangeText={(text) => setForm({ ...form, question: text })}
          maxLength={200}
        />
        {options.map((option, i) => {
          // Positions count from 0 and labels from 1, so `i` = 0 reads "Seçenek 1". The position
          // can serve as the key because options are only added at the end or edited, never
          // reordered.
          const name = `Seçenek ${i + 1}`;
          return (
            <Field
              key={i}
              placeholder={name}
              aria-label={name}
              value={option}
              onChangeText={(text) => setForm({ ...form, options: options.with(i, text) })}
              maxLength={60}
            />
          );
        })}
        {options.length < OPTIONS_MAX && (
          <PlainButton onPress={() => setForm({ ...form, options: [...options, ''] })} hitSlop={8} style={styles.add}>
            <Text style={styles.addText}>+ Seçenek ekle</Text>
          </PlainButton>
        )}
      </View>
    </Sheet>
  );
}

interface BoardSheetProps extends PostSheetProps {
  /** What stands in the text field: the post's text. */
  text: string;
  /**
   * Gets the text as it stood in the field, while the post itself carries the trimmed version.
   */
  onPosted: (text: string) => void;
}

/**
 * The text belongs to the parent; only day and time are kept here. They are not reset after a
 * post, so the next one starts from the same choice.
 */
export function BoardSheet({ visible, onClose, sender, text, onPosted }: BoardSheetProps) {
  const [day, setDay] = useState(0);
  const [time, setTime] = useState('21:00');
  const post = useFormPost(sender, () => {
    onPosted(text);
    onClose();
  });
  // The time is checked before the text, so with both missing the user hears about the time first.
  // `toISOString` writes UTC: a moment of 21:00 at UTC+3 goes out as 18:00Z.
  const sendBoard = () => {
    const at = typedMoment(day, time);
    const body = text.trim();
    if (!at) return toast.info('Saat', 'Saati 21:00 gibi yazın.');
    if (!body) return toast.info('Metin', 'Önce yazma kutusuna gönderinin metnini yazın.');
    post.run({ body, kind: 'board', at: at.toISOString() });
  };
  return (
    <Sheet
      visible={visible}
      onClose={onClose}
      title="Zamanlı gönderi"
      subtitle="Metni yazma kutusuna yaz, günü ve saati seç"
      footer={<Button title="Panoya ekle" loading={post.busy} onPress={sendBoard} style={styles.send} />}
    >
      <View style={styles.form}>
        <ChipRow edge={0}>
          {BOARD_DAYS.map((label, i) => (
            <Chip key={label} label={label} active={i === day} onPress={() => setDay(i)} />
          ))}
        </ChipRow>
        <TimeField value={time} onChangeText={setTime} />
      </View>
    </Sheet>
  );
}

interface RulesSheetProps extends SheetProps {
  name?: string;
  rules?: readonly string[];
}

/**
 * `rules` falls back to an empty list, so the sheet can be drawn before they are known. The
 * numbers come from the order of the list: the first entry gets "1.".
 */
export function RulesSheet({ visible, onClose, name, rules = [] }: RulesSheetProps) {
  return (
    <Sheet visible={visible} onClose={onClose} title="Kurallar" subtitle={name}>
      {rules.map((rule, i) => (
        <Text key={i} style={styles.rule}>
          {`${i + 1}. ${rule}`}
        </Text>
      ))}
    </Sheet>
  );
}

export function LinksSheet({ visible, onClose, widgets }: SheetProps & { widgets: readonly RoomWidget[] }) {
  // Takes the first widget of type `links`; with none, the sheet shows its title alone. A link
  // with an empty label shows its address in the label's place as well.
  const links = widgets.find((widget) => widget.type === 'links')?.links ?? [];
  return (
    <Sheet visible={visible} onClose={onClose} title="Bağlantılar">
      {links.map(({ label, url }, i) => (
        <PlainButton key={i} onPress={() => void openWebPage(url)} role="link" style={styles.link} fade={0.7}>
          <Text style={type.bodyStrong}>{label || url}</Text>
          <Text numberOfLines={1} style={type.caption}>
            {url}
          </Text>
        </PlainButton>
      ))}
    </Sheet>
  );
}

/**
 * `add` is 32 high and gets a `hitSlop` of 8, which makes 48 to touch.
 */
const styles = StyleSheet.create({
  form: { gap: 10, paddingTop: 4 },
  send: { marginHorizontal: space.lg, marginTop: space.sm },
  add: { alignSelf: 'flex-start', minHeight: 32, justifyContent: 'center' },
  addText: { ...type.small, fontWeight: '600', color: colors.brandText },
  rule: { ...type.body, paddingVertical: 8 },
  link: { minHeight: 52, justifyContent: 'center', paddingVertical: 8 },
});
