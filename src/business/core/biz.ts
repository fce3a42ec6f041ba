/** The kit that every business screen is drawn with. */

export { ChipRow } from '@/ui/uiKit';
export { useTicker } from '@/ui/useTicker';
export { BranchButton } from './BranchButton';
export { FigureRow, SplitRow } from './figureRows';
export { ModuleGate, PickTenant, QueryError, ServerUpdateNote } from './gate';

export { NumericKeypad } from './NumericKeypad';
export { Card, SearchField, StatTile, ToneChip } from './panels';
export { QtyDisplay } from './QtyDisplay';
export { Sheet } from './Sheet';
export { toneColor } from './tones';
