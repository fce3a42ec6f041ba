/*
 * Joins the report's choice, its figures and the calendar for a custom range. The stored choice
 * and the business day give one range, which feeds both the content and the sheet; taps in either
 * come back through the same setter.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { layout } from '@/ui/theme';
import { Header } from '@/ui/uiKit';
import { BranchButton, ModuleGate } from '../core/biz';
import { useBusinessDay } from '../core/useBusinessDay';
import { RangeSheet } from './sales/RangeSheet';
import { ReportsContent } from './sales/ReportsContent';
import { chosenRange, useReportChoice } from './sales/reportChoice';

/** The sales of a range of business days. */
export default function Raporlar() {
  const [choice, choose] = useReportChoice();
  const range = chosenRange(choice, useBusinessDay());
  // opening is the sheet's key and grows by one per opening, so the sheet mounts afresh and
  // forgets earlier taps. Closing leaves it alone, so the same sheet instance receives visible as
  // false.
  const [calendar, setCalendar] = useState({ open: false, opening: 0 });
  const closeCalendar = () => setCalendar((now) => ({ ...now, open: false }));

  return (
    <View style={layout.screen}>
      <Header title="Raporlar" action={<BranchButton />} />
      <ModuleGate allowed={(access) => access.reports}>
        <ReportsContent
          range={range}
          choice={choice}
          onChoose={choose}
          onCustom={() => setCalendar((now) => ({ open: true, opening: now.opening + 1 }))}
        />
      </ModuleGate>
      <RangeSheet
        key={calendar.opening}
        visible={calendar.open}
        initial={range}
        onClose={closeCalendar}
        onApply={(custom) => {
          // The preset has to change together with the dates, since the content marks its active
          // chip by the preset.
          choose({ preset: 'custom', custom });
          closeCalendar();
        }}
      />
    </View>
  );
}
