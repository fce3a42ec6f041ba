/*
 * Checks that useAlertHaptic shakes once for an alert that the render before did not have, and
 * otherwise not at all.
 */
import { renderHook } from '@testing-library/react';
import { haptic } from '@/ui/uiKit';
import type { TableAlert, TableAlertKind } from '../../core/tableAlerts';
import { useAlertHaptic } from './useAlertHaptic';

/**
 * The code stays A1, so the cases differ by kind alone.
 */
const alerts = (...kinds: TableAlertKind[]): TableAlert[] =>
  kinds.map((kind) => ({ code: 'A1', kind, min: 9, text: '' }));

test.each<[string, TableAlert[], TableAlert[], boolean]>([
  ['the first answer brings one', [], alerts('cold'), true],
  ['one stays', alerts('cold'), alerts('cold'), false],
  ['one goes', alerts('cold'), [], false],
  ['one becomes another', alerts('no_order'), alerts('upsell'), true],
])('alerts are felt when %s', (_, before, after, felt) => {
  // Clears the calls counted in earlier cases, as they all spy on the same haptic object.
  const shake = jest.spyOn(haptic, 'warning').mockClear();
  const { rerender } = renderHook(useAlertHaptic, { initialProps: before });
  expect(shake).not.toHaveBeenCalled();
  rerender(after);
  expect(shake).toHaveBeenCalledTimes(Number(felt));
});
