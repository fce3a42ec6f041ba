// Icons and drawings: the vector package's views, written as the elements for which they stand.
import { colorOf, escaped } from './markup.ts';
import type { Any, Drawn, Props } from './views.ts';

const CAPS = ['butt', 'round', 'square'];
const JOINS = ['miter', 'round', 'bevel'];
const first = (value: Any) => (value && typeof value === 'object' ? Array.from(value)[0] : value);

/** A colour, or the name of a gradient. */
function brush(value: Any): string | undefined {
  if (!value || typeof value !== 'object') return colorOf(value);
  if (value.type === 0) return colorOf(value.payload);
  return value.type === 1 ? `url(#${value.brushRef})` : 'currentColor';
}

const element = (name: string, given: Props, inside = ''): string => {
  const set = Object.entries(given).filter(([, value]) => value !== undefined && value !== null);
  return `<${name} ${set.map(([key, value]) => `${key}="${escaped(value)}"`).join(' ')}>${inside}</${name}>`;
};

function paintOf(look: Props): Props {
  const own: string[] = Array.from(look.propList ?? []);
  return {
    fill: own.includes('fill') ? (brush(look.fill) ?? 'none') : undefined,
    stroke: own.includes('stroke') ? (brush(look.stroke) ?? 'none') : undefined,
    'stroke-width': look.strokeWidth,
    'stroke-linecap': CAPS[look.strokeLinecap],
    'stroke-linejoin': JOINS[look.strokeLinejoin],
    'stroke-dasharray': look.strokeDasharray && Array.from(look.strokeDasharray).join(' '),
    'fill-opacity': look.fillOpacity,
    'stroke-opacity': look.strokeOpacity,
    opacity: look.opacity,
    transform: look.matrix && `matrix(${Array.from(look.matrix).join(' ')})`,
  };
}

function gradient(kind: string, look: Props): string {
  const { name: id, x1, y1, x2, y2, cx, cy, rx, gradientUnits } = look;
  const parts: number[] = Array.from(look.gradient ?? []);
  const stops = parts.map((offset, index) =>
    index % 2 ? '' : element('stop', { offset, 'stop-color': colorOf(parts[index + 1]) }),
  );
  const where = kind === 'LinearGradient' ? { x1, y1, x2, y2 } : { cx, cy, r: rx };
  const units = gradientUnits === 1 ? 'userSpaceOnUse' : 'objectBoundingBox';
  return element(`${kind[0]!.toLowerCase()}${kind.slice(1)}`, { id, gradientUnits: units, ...where }, stops.join(''));
}

function shape(drawn: Drawn): string {
  const look = drawn.look;
  const kind = drawn.name.replace(/^RNSVG/, '');
  const inside = drawn.children.map(shape).join('');
  const paint = paintOf(look);
  const { x, y, width, height, rx, ry, cx, cy, r, d, x1, y1, x2, y2, font = {} } = look;
  const shapes: Record<string, () => string> = {
    Path: () => element('path', { d, ...paint }),
    Circle: () => element('circle', { cx, cy, r, ...paint }),
    Ellipse: () => element('ellipse', { cx, cy, rx, ry, ...paint }),
    Rect: () => element('rect', { x, y, width, height, rx: rx ?? ry, ...paint }),
    Line: () => element('line', { x1, y1, x2, y2, ...paint }),
    Group: () => element('g', paint, inside),
    Defs: () => element('defs', {}, inside),
    ClipPath: () => element('clipPath', { id: look.name }, inside),
    LinearGradient: () => gradient(kind, look),
    RadialGradient: () => gradient(kind, look),
  };
  const words = () => {
    const face = { 'font-size': font.fontSize, 'font-weight': font.fontWeight, 'text-anchor': font.textAnchor };
    const text = escaped(look.content ?? '') + inside;
    return element(kind.toLowerCase(), { x: first(x), y: first(y), ...face, ...paint }, text);
  };
  return /^(Text|TSpan)$/.test(kind) ? words() : (shapes[kind]?.() ?? inside);
}

export function drawVector({ look, children }: Drawn, width: number, height: number): string {
  const { vbWidth, vbHeight, minX = 0, minY = 0, align = 'xMidYMid', meetOrSlice } = look;
  const viewBox = vbWidth ? `${minX} ${minY} ${vbWidth} ${vbHeight}` : undefined;
  const preserveAspectRatio = `${align} ${meetOrSlice === 1 ? 'slice' : 'meet'}`;
  const style = `overflow:visible;color:${colorOf(look.color ?? look.tintColor) ?? '#000'}`;
  return element('svg', { width, height, viewBox, preserveAspectRatio, style }, children.map(shape).join(''));
}
