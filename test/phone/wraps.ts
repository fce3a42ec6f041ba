import { wordsIn } from './letters.ts';
import type { Phone } from './phone.ts';
import type { Drawn, Props } from './views.ts';

const SIDES = ['Left', 'Right'];

/** What a view keeps free on its left and right. */
function free(look: Props, kind: 'margin' | 'padding'): number {
  const at = (side: string) => Number(look[`${kind}${side}`] ?? look[`${kind}Horizontal`] ?? look[kind]) || 0;
  return SIDES.reduce((sum, side) => sum + at(side), 0);
}
const borders = (look: Props): number =>
  SIDES.reduce((sum, side) => sum + (Number(look[`border${side}Width`] ?? look.borderWidth) || 0), 0);

function isAtRisk({ look, view, children }: Drawn): boolean {
  const own = free(look, 'padding') + borders(look);
  if (look.flexWrap !== 'wrap' || look.flexDirection !== 'row' || !own || !view.layout) return false;
  const inFlow = children.filter((child) => child.look.position !== 'absolute' && child.look.display !== 'none');
  if (inFlow.length < 2 || inFlow.some((child) => child.look.flexGrow > 0 || child.look.flex > 0)) return false;
  const gaps = Number(look.columnGap ?? look.gap ?? 0) * (inFlow.length - 1);
  const widths = inFlow.map((child) => (child.view.layout?.width ?? 0) + free(child.look, 'margin'));
  const content = widths.reduce((sum, width) => sum + width, gaps);
  return Math.abs(view.layout.width - own - content) < 0.5;
}

/**
 * Rows that wrap, have padding or a border, and are just as wide as their content. A phone rounds both to its pixels, and
 * where that takes a part of one away, the last word breaks off. Margins of the first and the last child do no harm.
 */
export const wrapsAtRisk = ({ tree }: Phone): string[] => [
  ...new Set([...tree.seen()].filter(({ drawn }) => isAtRisk(drawn)).map(({ drawn }) => wordsIn(drawn))),
];
