/** The kit that every business screen is drawn with. */

export { ChipRow } from '@/ui/uiKit';
export { BranchButton } from './BranchButton';
export { ModuleGate, PickTenant, QueryError, ServerUpdateNote } from './gate';
export { FigureRow, SplitRow } from './kit/figureRows';

export { NumericKeypad } from './kit/NumericKeypad';
export { Card, SearchField, StatTile, ToneChip } from './kit/panels';
export { QtyDisplay } from './kit/QtyDisplay';
export { Sheet } from './kit/Sheet';
export { toneColor } from './kit/tones';
