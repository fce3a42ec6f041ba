/*
 * Holds the state of a split and turns taps and typing into new states. On each render the bill is
 * made from this state and the table, and the totals from the bill, so that chips, lines, amount
 * panel and footer show figures that fit together. Changes are functions of the latest state, so
 * two quick ones in a row both count. The split lives as long as the component is mounted; what
 * leaves it is a text, shared only after the table has been read again and found unchanged.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { DiningTableDetail, TableLine } from '@/api/records/restaurant';
import { Sheet } from '@/business/core/biz';
import { KeyboardRoom } from '@/platform/keyboard';
import { PanelScroll } from '@/platform/keyboardScroll';
import { shareText } from '@/services/shareText';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { UserPlus } from '@/ui/icons';
import { useLargeLetters } from '@/ui/largeLetters';
import { colors, space, type } from '@/ui/theme';
import { Header, haptic, IconButton, Segments } from '@/ui/uiKit';
import { useWaiterPlace } from '../core/useWaiterPlace';
import { lookAtTable } from '../order/tableCache';
import { AmountPanel } from './AmountPanel';
import { BillLine } from './BillLine';
import { NameForm } from './NameForm';
import { PeopleChips } from './PeopleChips';
import { SplitFooter } from './SplitFooter';
import {
  amountText,
  type Bill,
  differenceText,
  holdLine,
  lineInfo,
  MAX_PEOPLE,
  nameOf,
  person,
  splitSummary,
  splitTotals,
  tapLine,
} from './splitRules';
import {
  billOf,
  isSameBill,
  MIN_PEOPLE,
  openSplit,
  withName,
  withoutPerson,
  withPerson,
  withRest,
  withTyped,
} from './splitState';

/**
 * Each pair is the mode as kept in the state and its label. The const assertion keeps the modes as
 * literal types, so that a chosen one fits the state.
 */
const MODES = [
  ['equal', 'Eşit'],
  ['amount', 'Tutar'],
  ['items', 'Ürün ürün'],
] as const;

/** Divides the bill of one table. Nothing of it reaches the server. */
export function SplitBody({ table }: { table: DiningTableDetail }) {
  const { code, total } = table;
  // The table's seats matter only at the first render; a later change of them does not begin the
  // split anew.
  const [split, change] = useState(() => openSplit(table.seats));
  /** Whose name is being written. */
  const [named, setNamed] = useState<number | null>(null);
  const large = useLargeLetters();
  const place = useWaiterPlace();

  // selected is an index into people and has to stay within it: the amount panel reads that person
  // without a check.
  const { mode, people, selected } = split;
  // People stay in sight while the bill scrolls. Large letters leave no room for both, nor does the keyboard.
  const pinned = !large && mode !== 'amount';
  // As written, and so possibly empty. The name form starts from these, which keeps a number shown
  // in place of a name out of its field.
  const names = people.map(({ name }) => name);
  // Derived anew rather than kept in the state, so a table that comes in with another dish is
  // reckoned with at once.
  const bill = billOf(split, table);
  const totals = splitTotals(bill);

  // The first tap on somebody selects, and a tap on the one already selected opens the name form.
  const tapPerson = (index: number) => {
    haptic.select();
    if (index === selected) setNamed(index);
    else change((now) => ({ ...now, selected: index }));
  };
  const share = useChange({
    async send() {
      // Somebody may have ordered a moment ago, or the guests have paid.
      const now = await lookAtTable({ ...place, code });
      // The fresh table is compared with the one on the screen, whose figures the text would
      // carry. If they differ nothing is shared, and the waiter has to send again. An error while
      // reading ends this step too, so no text goes out for a bill that could not be compared.
      if (!isSameBill(now.table, table)) toast.info('Hesap bu arada değişti', 'Tutarlara bakın, sonra yeniden iletin.');
      else await shareText(splitSummary({ ...bill, ...totals, code, names }));
    },
    failure: 'Paylaşılamadı',
  });

  // One element with two possible places, above the scrolling part or at its top, as pinned
  // decides.
  const top = (
    <View style={styles.top}>
      <Segments items={MODES} value={mode} onChange={(next) => change((now) => ({ ...now, mode: next }))} />
      <PeopleChips
        names={names}
        amounts={totals.perPerson}
        marked={mode === 'equal' ? null : selected}
        onPress={tapPerson}
      />
    </View>
  );
  return (
    <>
      <Header
        title="Hesabı böl"
        subtitle={`${code} · ${people.length} KİŞİ · ${amountText(total)} ₺`}
        right={
          people.length < MAX_PEOPLE && (
            <IconButton label="Kişi ekle" size={48} onPress={() => change(withPerson)}>
              <UserPlus size={24} color={colors.text} />
            </IconButton>
          )
        }
      />
      <KeyboardRoom>
        {pinned && top}
        <PanelScroll>
          {!pinned && top}
          <View style={styles.panel}>
            {mode === 'amount' ? (
              <AmountPanel
                name={nameOf(names, selected)}
                typed={people[selected]!.typed}
                onType={(text) => change((now) => withTyped(now, text))}
                left={totals.left}
                onRest={() => change((now) => withRest(now, table))}
              />
            ) : (
              <Lines
                bill={bill}
                names={names}
                selected={selected}
                onTap={(line) =>
                  change((now) => ({
                    ...now,
                    assignments: tapLine(line, now.assignments, now.selected, now.people.length),
                  }))
                }
                onHold={(line) =>
                  change((now) => ({ ...now, assignments: holdLine(line, now.assignments, now.people.length) }))
                }
              />
            )}
          </View>
        </PanelScroll>
        <SplitFooter
          total={total}
          left={totals.left}
          difference={differenceText(bill, totals)}
          sending={share.busy}
          onSend={share.run}
        />
      </KeyboardRoom>
      <Sheet
        visible={named !== null}
        onClose={() => setNamed(null)}
        title="Kişinin adı"
        subtitle="Boş bırakırsanız numara görünür"
      >
        {named !== null && (
          <NameForm
            initial={names[named] ?? ''}
            number={named + 1}
            onSave={(name) => {
              // named is the index from this render, so it still points at the same person
              // although the sheet is closed in the next step.
              change((now) => withName(now, named, name));
              setNamed(null);
            }}
            onRemove={
              people.length > MIN_PEOPLE
                ? () => {
                    // With the person gone the index would stand for somebody else or for nobody,
                    // so the sheet has to close along with it.
                    change((now) => withoutPerson(now, named));
                    setNamed(null);
                  }
                : undefined
            }
          />
        )}
      </Sheet>
    </>
  );
}

interface LinesProps {
  /**
   * The same bill from which the totals were made, so the owners shown fit the amounts on the
   * chips.
   */
  bill: Bill;
  names: readonly string[];
  /**
   * The index of the person to whom a tap gives a line.
   */
  selected: number;
  onTap(line: TableLine): void;
  onHold(line: TableLine): void;
}

/**
 * In equal mode the lines get no handlers and can only be read, and everybody owns each of them:
 * three people give the owners 0, 1 and 2, and so three dots. In the other case the owners come
 * from the assignments, and a tap or a long press hands the line up to be assigned.
 */
function Lines({ bill: { mode, lines, n, assignments }, names, selected, onTap, onHold }: LinesProps) {
  if (mode === 'equal') {
    return (
      <>
        <Text style={type.small}>Hesap herkese eşit bölündü</Text>
        {lines.map((line) => (
          <BillLine key={line.id} line={line} owners={names.map((_, index) => index)} sub={`${n} kişiye bölündü`} />
        ))}
      </>
    );
  }
  return (
    <>
      <Text style={type.small}>Ürüne dokunun, kimin olduğunu seçin</Text>
      {lines.map((line) => {
        const { owners, sub, isOpen } = lineInfo(line, assignments, n, names);
        // Only what the selected person has alone is tinted: with 1 selected, the owners [1] give
        // a tint, while [0, 1] and [0] do not.
        const isOwn = owners.length === 1 && owners[0] === selected;
        return (
          <BillLine
            key={line.id}
            line={line}
            owners={owners}
            sub={sub}
            isOpen={isOpen}
            tint={isOwn ? person(selected).bg : undefined}
            onPress={() => {
              haptic.select();
              onTap(line);
            }}
            onLongPress={() => {
              // Feels different from a tap, because the line goes to everybody and not just to the
              // selected person.
              haptic.medium();
              onHold(line);
            }}
          />
        );
      })}
    </>
  );
}

/**
 * Both parts have the same side padding, so chips and lines stay aligned whether the top is pinned
 * or scrolls along.
 */
const styles = StyleSheet.create({
  top: { gap: space.sm, paddingHorizontal: space.md, paddingVertical: space.sm },
  panel: { gap: space.sm, paddingHorizontal: space.md, paddingBottom: space.lg },
});
