import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { ScrollView, type ScrollViewInstance, type ScrollViewProps, StyleSheet, Text, View } from 'react-native';
import type { Instant } from '@/api/formatters';
import type { ProChatConfig } from '@/api/records/chat';
import { formatWhen, schedulePresets, validateSendAt } from '@/chat/engine/conversations/chatOptions';
import { sideways } from '@/platform/rowEnds';
import { useChange } from '@/services/useChange';
import { BellOff, CalendarClock } from '@/ui/icons';
import { colors, type } from '@/ui/theme';
import { Button, Field, haptic } from '@/ui/uiKit';
import { FormSheet } from './FormSheet';
import { Choice, Toggle } from './formControls';
import { choiceFor, dayLabels, firstSlot, NO_CHOICE, type ScheduleChoice, SLOTS, sendTime } from './scheduleForm';

const MAX_LENGTH = 4000;

export interface ScheduleSheetProps {
  open: boolean;
  onClose: () => void;
  initialText: string;
  /** Moment and silence of the message being changed; without them the form keeps its last choice. */
  initialAt?: Instant;
  initialSilent?: boolean;
  onSchedule: (text: string, at: Date, silent: boolean) => Promise<void>;
  /** Sends the text at once, without a sound at the other side. */
  onSilent?: (text: string) => void;
  pro: ProChatConfig;
  accent: string;
}

export function ScheduleSheet(props: ScheduleSheetProps) {
  const { open, onClose, initialText, initialAt, initialSilent, onSchedule, onSilent, pro, accent } = props;
  const [opened, setOpened] = useState(Date.now);
  const [text, setText] = useState(initialText);
  const [choice, setChoice] = useState(NO_CHOICE);
  const [silent, setSilent] = useState(false);
  const [error, setError] = useState<string | null>(null);

  useLayoutEffect(() => {
    const now = Date.now();
    setOpened(now);
    if (!open) return;
    setText(initialText);
    if (!initialAt) return;
    setChoice(choiceFor(initialAt, now));
    setSilent(initialSilent ?? false);
    setError(null);
  }, [open]);

  const at = sendTime(choice, opened);
  const choose = (change: Partial<ScheduleChoice>) => {
    setChoice({ ...choice, preset: null, kept: null, ...change });
    setError(null);
  };

  const problem = (): string | null => {
    if (!text.trim()) return 'Zamanlanacak mesajı yazın.';
    if (!at) return 'Bir zaman seçin.';
    const limits = { min_seconds: pro.schedule_min_seconds, max_days: pro.schedule_max_days };
    const wrong = validateSendAt(at, Date.now(), limits);
    if (wrong) haptic.error();
    return wrong;
  };
  const schedule = useChange({
    send: (moment: Date) => onSchedule(text.trim(), moment, silent),
    onScreen() {
      haptic.success();
      onClose();
    },
    failure: setError,
  });
  const submit = () => {
    const wrong = problem();
    setError(wrong);
    if (!wrong && at) schedule.run(at);
  };

  return (
    <FormSheet
      open={open}
      onClose={onClose}
      title="Zamanla"
      subtitle="Mesaj seçtiğin zamanda kendiliğinden gönderilir (en geç ~1 dk gecikmeyle)."
      error={error}
      actions={
        <>
          <Button
            title={at ? `Zamanla · ${formatWhen(at)}` : 'Zamanla'}
            variant="brand"
            icon={<CalendarClock size={19} color={colors.white} />}
            loading={schedule.busy}
            onPress={submit}
          />
          {onSilent && text.trim() ? (
            <Button
              title="Şimdi sessiz gönder"
              variant="secondary"
              icon={<BellOff size={18} color={colors.text} />}
              onPress={() => {
                onClose();
                onSilent(text.trim());
              }}
            />
          ) : null}
        </>
      }
    >
      <Field
        value={text}
        onChangeText={(next) => {
          setText(next);
          setError(null);
        }}
        placeholder="Mesaj"
        aria-label="Zamanlanacak mesaj"
        multiline
        maxLength={MAX_LENGTH}
        style={styles.message}
      />
      <Text style={type.label}>HIZLI SEÇİM</Text>
      <Chips>
        {schedulePresets(opened).map(({ key, label }) => (
          <Choice
            key={key}
            label={label}
            active={choice.preset === key}
            onPress={() => choose({ preset: key, time: null })}
            accent={accent}
          />
        ))}
      </Chips>
      <Text style={type.label}>GÜN VE SAAT</Text>
      <Chips>
        {dayLabels(opened).map((label, day) => (
          <Choice
            key={label}
            label={label}
            active={!choice.preset && choice.day === day}
            onPress={() => choose({ day })}
            accent={accent}
          />
        ))}
      </Chips>
      <Slots choice={choice} opened={opened} onChoose={(time) => choose({ time })} accent={accent} />
      <Toggle label="Sessiz gönder" hint="Alıcılar bildirim sesi duymaz" value={silent} onChange={setSilent} />
    </FormSheet>
  );
}

interface SlotsProps {
  choice: ScheduleChoice;
  opened: number;
  onChoose: (time: string) => void;
  accent: string;
}

/** The half hours of the chosen day. Those that can still be meant come into sight first. */
function Slots({ choice, opened, onChoose, accent }: SlotsProps) {
  const row = useRef<ScrollViewInstance>(null);
  const width = useRef(0);
  const show = () => {
    const x = (width.current * firstSlot(choice, opened)) / SLOTS.length;
    row.current?.scrollTo({ x, animated: false });
  };
  const showDay = useEffectEvent(show);
  useEffect(() => showDay(), [choice.day]);
  return (
    <Chips
      ref={row}
      onContentSizeChange={(content) => {
        width.current = content - 2 * EDGE + GAP;
        show();
      }}
    >
      {SLOTS.map((time) => (
        <Choice
          key={time}
          label={time}
          active={!choice.preset && choice.time === time}
          onPress={() => onChoose(time)}
          accent={accent}
        />
      ))}
    </Chips>
  );
}

/** A row of chips as wide as the sheet, which scrolls past its edges. */
const Chips = (row: ScrollViewProps & { ref?: React.Ref<ScrollViewInstance> }) => (
  <View style={styles.row}>
    <ScrollView {...row} {...sideways} keyboardShouldPersistTaps="handled" contentContainerStyle={styles.chips} />
  </View>
);

const EDGE = 20;
const GAP = 8;

const styles = StyleSheet.create({
  message: { maxHeight: 120, lineHeight: 21 },
  row: { marginHorizontal: -EDGE },
  chips: { gap: GAP, paddingHorizontal: EDGE },
});
