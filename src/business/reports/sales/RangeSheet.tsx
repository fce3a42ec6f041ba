/*
 * Lets the user pick a range of business days in a month grid and hands it over on "Uygula". Taps
 * change a local draft through the rules in rangeDraft; the heading, the day cells and the applied
 * range are all derived from that draft. Nothing reaches the caller before the button is pressed,
 * so closing the sheet leaves the caller's range as it was.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import {
  businessDay,
  type DateRange,
  formatDayLong,
  MAX_RANGE_DAYS,
  monthGrid,
  monthTitle,
  rangeDays,
  rangeLabel,
} from '@/api/businessDays';
import { useAccent } from '@/ui/accent';
import { ChevronLeft, ChevronRight } from '@/ui/icons';
import { alpha, colors, layout, space, textOn, type } from '@/ui/theme';
import { Button, haptic, IconButton, PlainButton } from '@/ui/uiKit';
import { Sheet } from '../../core/biz';
import { useBusinessDay } from '../../core/useBusinessDay';
import { canPick, draftOf, pickDay, type RangeDraft, rangeOf } from './rangeDraft';

/**
 * Monday first. The order has to match the columns that monthGrid returns, since names and days
 * are laid out separately.
 */
const WEEKDAYS = ['Pzt', 'Sal', 'Çar', 'Per', 'Cum', 'Cmt', 'Paz'];

/** Months since the year 0, so that the next one is one more. */
const monthOf = (day: string): number => Number(day.slice(0, 4)) * 12 + Number(day.slice(5, 7)) - 1;

/**
 * The caller owns visibility and the chosen range.
 */
interface RangeSheetProps {
  visible: boolean;
  /**
   * Read at mount only; a later change of it does not alter the draft.
   */
  initial: DateRange;
  onClose: () => void;
  /**
   * Gets the range as it stands, even when no end day was tapped yet. The sheet does not close
   * itself afterwards.
   */
  onApply: (range: DateRange) => void;
}

/** A calendar to choose a range of business days. Give it a new `key` for each opening: it keeps what was tapped. */
export function RangeSheet({ visible, initial, onClose, onApply }: RangeSheetProps) {
  const dayStart = useBusinessDay();
  const [draft, setDraft] = useState(() => draftOf(initial));
  // Opens on the month of the range's last day.
  const [month, setMonth] = useState(() => monthOf(initial.to));
  // The current business day, which can differ from the calendar date in the hours before the day
  // starts.
  const today = businessDay(dayStart);
  // Gives both ends even while the draft has no end, so the label and the button work after a
  // single tap.
  const { from, to } = rangeOf(draft);
  const label = rangeLabel(from, to, dayStart);
  // Stops the forward button at the current month. There is no such limit on going back.
  const isLastMonth = month >= monthOf(today);
  // Undoes monthOf: March 2024 is 2024 * 12 + 2 = 24290, which gives year 2024 and month 2,
  // counted from 0. One step on from December 2024, 24299, is 24300, or January 2025, so turning
  // needs no care at the year's end.
  const [year, inYear] = [Math.floor(month / 12), month % 12];

  const turn = (months: number) => {
    haptic.select();
    setMonth(month + months);
  };

  return (
    <Sheet
      visible={visible}
      onClose={onClose}
      title="Özel aralık"
      subtitle={draft.end ? `${label} · ${rangeDays(from, to)} gün` : `${label} · bitiş gününü seçin ya da uygulayın`}
      footer={<Button title="Uygula" style={styles.apply} onPress={() => onApply({ from, to })} />}
    >
      <View style={styles.head}>
        <IconButton label="Önceki ay" onPress={() => turn(-1)}>
          <ChevronLeft size={22} color={colors.text} />
        </IconButton>
        <Text accessibilityLiveRegion="polite" style={styles.month}>
          {monthTitle(year, inYear)}
        </Text>
        <IconButton label="Sonraki ay" disabled={isLastMonth} onPress={() => turn(1)}>
          <ChevronRight size={22} color={colors.text} />
        </IconButton>
      </View>
      <View style={styles.week}>
        {WEEKDAYS.map((name) => (
          <Text key={name} maxFontSizeMultiplier={1.2} style={styles.weekday}>
            {name}
          </Text>
        ))}
      </View>
      {monthGrid(year, inYear).map((week, row) => (
        <View key={row} style={styles.week}>
          {week.map((day, column) =>
            day ? (
              <Day
                key={day}
                day={day}
                draft={draft}
                today={today}
                onPick={() => {
                  haptic.select();
                  // Works on the latest draft, so two quick taps build on each other instead of
                  // both starting from the rendered one.
                  setDraft((now) => pickDay(now, day));
                }}
              />
            ) : (
              <View key={column} style={styles.cell} />
            ),
          )}
        </View>
      ))}
      <Text style={styles.note}>{`İş günü 05:00'te başlar. En fazla ${MAX_RANGE_DAYS} gün.`}</Text>
    </Sheet>
  );
}

interface DayProps {
  /**
   * In the form YYYY-MM-DD, the same as today.
   */
  day: string;
  draft: RangeDraft;
  today: string;
  onPick: () => void;
}

/**
 * One day in the grid. Its look follows from the draft alone: a filled circle for an end, a tinted
 * band for the days between, an outline for today. The end's colours come later in the style list
 * and so win over today's outline.
 */
function Day({ day, draft, today, onPick }: DayProps) {
  const accent = useAccent();
  const { from, to } = rangeOf(draft);
  // A day that cannot be picked is greyed and takes no press, yet may still be drawn as part of
  // the range.
  const disabled = !canPick(draft, day, today);
  // Days compare as text, because YYYY-MM-DD sorts by date. For 2024-03-04 to 2024-03-07, the 4th
  // and 7th are ends and the 5th and 6th are inside. In a range of one day both ends are the same
  // cell and nothing is inside.
  const isEnd = day === from || day === to;
  const inside = day > from && day < to;
  return (
    <PlainButton
      aria-label={formatDayLong(day)}
      aria-selected={isEnd || inside}
      disabled={disabled}
      onPress={onPick}
      style={styles.cell}
    >
      {({ pressed }) => (
        <View
          style={[
            styles.day,
            inside && [styles.inside, { backgroundColor: alpha(accent, 0.18) }],
            day === today && styles.today,
            isEnd && { backgroundColor: accent, borderColor: accent },
            pressed && styles.pressed,
          ]}
        >
          <Text
            maxFontSizeMultiplier={1.5}
            style={[styles.number, disabled && styles.disabled, isEnd && [styles.end, { color: textOn(accent) }]]}
          >
            {Number(day.slice(8))}
          </Text>
        </View>
      )}
    </PlainButton>
  );
}

/**
 * Each day has a transparent border from the start, so that today's outline adds colour without
 * changing the size.
 */
const styles = StyleSheet.create({
  head: { ...layout.row, paddingBottom: space.sm },
  month: { ...type.heading, flex: 1, textAlign: 'center' },
  week: { flexDirection: 'row' },
  weekday: { ...type.caption, flex: 1, textAlign: 'center', paddingBottom: 4 },
  cell: { ...layout.centred, flex: 1, height: 44 },
  day: { ...layout.centred, width: 40, height: 40, borderRadius: 20, borderWidth: 1, borderColor: 'transparent' },
  // The days inside a range touch one another and make one band.
  inside: { width: '100%', borderRadius: 0 },
  today: { borderColor: colors.borderStrong },
  pressed: { opacity: 0.7 },
  number: { ...type.number, fontSize: 15 },
  disabled: { color: colors.textFaint },
  end: { fontWeight: '800' },
  note: { ...type.caption, textAlign: 'center', paddingTop: space.md },
  apply: { marginHorizontal: space.lg, marginTop: space.sm },
});
