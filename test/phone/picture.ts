// Draws what the phone shows as a page, with every view at the place that the phone's layout has given it.
import { readFileSync } from 'node:fs';
import { fittedPieces, LINE, linesOf, wordsIn } from './letters.ts';
import { colorOf, escaped } from './markup.ts';
import type { Phone } from './phone.ts';
import { drawVector } from './vectors.ts';
import { type Any, childrenInSight, type Drawn, isField, isModal, isText, type Props, type Screen } from './views.ts';

/**
 * A value of undefined or an empty string means that the rule is left out, so callers can list
 * rules without checking each first.
 */
type Css = Record<string, string | number | undefined>;

/**
 * The order is that of the CSS shorthands. Both the joined padding and the positions in the result
 * of edgesOf depend on it.
 */
const SIDES = ['Top', 'Right', 'Bottom', 'Left'];
/**
 * Also in CSS order, clockwise from the top left, as border-radius reads its four values.
 */
const CORNERS = ['TopLeft', 'TopRight', 'BottomRight', 'BottomLeft'];
const GROUND = '#3b3b44';

const px = (size: number) => `${Math.round(size * 100) / 100}px`;
/**
 * Numbers become pixels; text such as 50% passes through unchanged.
 */
const sizeOf = (size: Any) => (typeof size === 'number' ? px(size) : size);
const inHtml = (css: Css) =>
  Object.entries(css)
    .filter(([, value]) => value !== undefined && value !== '')
    .map(([name, value]) => `${name}:${value}`)
    .join(';');

/**
 * Keeps the order of the moves, since turning and then shifting ends elsewhere than shifting and
 * then turning.
 */
function transformOf(moves: Any): string | undefined {
  if (!Array.isArray(moves)) return undefined;
  const words = moves
    .flatMap((move: Props) => Object.entries(move))
    .map(([name, value]) => {
      // Only a matrix of 16 numbers is drawn; one of another length adds nothing.
      if (name === 'matrix') return value.length === 16 ? `matrix3d(${value})` : '';
      if (/^translate|perspective/.test(name)) return `${name}(${sizeOf(value)})`;
      // A bare number for a rotation or skew counts as radians, while text such as 45deg keeps its
      // own unit. A scale stays a plain number.
      return `${name}(${/^(rotate|skew)/.test(name) && typeof value === 'number' ? `${value}rad` : value})`;
    });
  return words.join(' ');
}

/**
 * The most exact name wins: for the top padding that is paddingTop, then paddingVertical, then
 * padding. What is no number, such as a percentage, counts as 0.
 */
const edgesOf = (look: Props, name: (side: string) => string, short: string): number[] =>
  SIDES.map((side) => {
    const axis = /Top|Bottom/.test(side) ? 'Vertical' : 'Horizontal';
    return Number(look[name(side)] ?? look[`${short}${axis}`] ?? look[short]) || 0;
  });
const paddingOf = (look: Props) =>
  edgesOf(look, (side) => `padding${side}`, 'padding')
    .map(px)
    .join(' ');
const bordersOf = (look: Props) => edgesOf(look, (side) => `border${side}Width`, 'borderWidth');

/**
 * A list of shadows takes precedence over elevation. An elevation of 4 gives a shadow 2px down
 * with a blur of 4px.
 */
const shadowOf = ({ boxShadow, elevation }: Props): string | undefined =>
  Array.isArray(boxShadow)
    ? boxShadow
        .map(({ inset, offsetX, offsetY, blurRadius = 0, spreadDistance = 0, color }: Props) => {
          const sizes = [offsetX, offsetY, blurRadius, spreadDistance].map(px).join(' ');
          return `${inset ? 'inset ' : ''}${sizes} ${colorOf(color) ?? 'black'}`;
        })
        .join()
    : elevation && `0 ${px(elevation / 2)} ${px(elevation)} rgba(0,0,0,.35)`;

function frameOf(look: Props): Css {
  const css: Css = {
    'background-color': colorOf(look.backgroundColor),
    'box-shadow': shadowOf(look),
    'transform-origin': typeof look.transformOrigin === 'string' ? look.transformOrigin : undefined,
    transform: transformOf(look.transform),
    'z-index': look.zIndex,
    opacity: look.opacity,
  };
  css['border-radius'] = CORNERS.map((corner, index) => {
    const [edge, side] = corner.split(/(?=Left|Right)/) as [string, string];
    // Left stands for start and right for end, so the corner TopLeft also answers to
    // borderTopStartRadius.
    const byReading = `border${edge}${side === 'Left' ? 'Start' : 'End'}Radius`;
    // Gradients have theirs in one row, two for each corner.
    const own = look.borderRadii?.[2 * index] ?? look[`border${corner}Radius`] ?? look[byReading];
    return sizeOf(own ?? look.borderRadius ?? 0);
  }).join(' ');
  // Sides are written one by one, as each can have its own width and colour. A side of width 0
  // gets no rule.
  for (const [index, width] of bordersOf(look).entries()) {
    const side = SIDES[index]!;
    const color = colorOf(look[`border${side}Color`] ?? look.borderColor) ?? 'black';
    if (width) css[`border-${side.toLowerCase()}`] = `${px(width)} ${look.borderStyle ?? 'solid'} ${color}`;
  }
  return css;
}

function gradientOf({ colors, startPoint, endPoint, locations }: Props, width: number, height: number): string {
  const [[x0, y0], [x1, y1]] = [startPoint ?? [0.5, 0], endPoint ?? [0.5, 1]];
  // CSS counts its angles clockwise from the top, atan2 from the right, hence the 90 added. The
  // default runs from top to bottom: 90 + 90 = 180deg. The sides are weighed in, so corner to
  // corner on 200 by 100 gives about 27 + 90 = 117deg.
  const angle = (Math.atan2((y1 - y0) * height, (x1 - x0) * width) * 180) / Math.PI + 90;
  const stops = Array.from(
    colors,
    (color, index) => `${colorOf(color)} ${locations ? `${locations[index] * 100}%` : ''}`,
  );
  return `linear-gradient(${angle}deg, ${stops.join()})`;
}

function paragraph(drawn: Drawn, { letters }: Screen): string {
  // Without a number of lines, or with 0, the text is not cut and the rules in cut are left out
  // below.
  const most = drawn.look.numberOfLines;
  const width = drawn.view.layout?.width ?? 0;
  // At least one piece must come back, because the look of the first is read even when nothing is
  // cut.
  const pieces = fittedPieces(drawn, letters, width);
  const cut = {
    overflow: 'hidden',
    // A text that fits exactly gets no dots.
    'margin-right': '-1px',
    ...(most === 1
      ? { 'white-space': 'nowrap', 'text-overflow': 'ellipsis' }
      : { display: '-webkit-box', '-webkit-box-orient': 'vertical', '-webkit-line-clamp': most }),
    // The dots have the look of the whole, whose own line must not make those of its words higher.
    'font-size': px(pieces[0]!.size),
    'line-height': 0,
    color: colorOf(pieces[0]!.color) ?? '#000',
  };
  const spans = pieces.map(({ text, ...face }) => {
    // Each span carries its full face, since the box around it has a font size of 0 and has
    // nothing useful to pass on.
    const css = {
      'font-size': px(face.size),
      'font-weight': face.weight,
      'font-style': face.italic,
      'font-family': /mono/i.test(face.family ?? '') ? 'monospace' : undefined,
      'letter-spacing': px(face.spacing),
      'line-height': face.line ? px(face.line) : LINE,
      'text-decoration': face.underline,
      color: colorOf(face.color) ?? '#000',
    };
    return `<span style="${inHtml(css)}">${escaped(text)}</span>`;
  });
  // What has one line on the phone keeps it, also in letters that only this computer has.
  const whole = linesOf(pieces, width + 0.5).length === 1 && { 'white-space': 'pre' };
  // The rule for a single line comes last and so replaces the nowrap of a text cut to one line.
  // The half pixel added to the width above allows for rounding.
  return `<div style="${inHtml({ ...(most > 0 && cut), ...whole })}">${spans.join('')}</div>`;
}

/** A field and what stands in it. */
function field(drawn: Drawn, { letters }: Screen): { css: Css; inside: string } {
  const look = drawn.look;
  const text = wordsIn(drawn);
  const css = {
    padding: paddingOf(look),
    display: 'flex',
    'align-items': look.multiline && look.textAlignVertical !== 'center' ? 'flex-start' : 'center',
    'font-size': px(Number(look.fontSize ?? 14) * letters),
    'font-weight': look.fontWeight,
    'text-align': look.textAlign,
    'white-space': look.multiline ? 'pre-wrap' : 'pre',
    overflow: 'hidden',
    color: colorOf(text ? look.color : look.placeholderTextColor) ?? '#888',
  };
  // One dot for each character: a secret of four shows four dots. If the field is empty, the
  // placeholder appears instead, in the colour chosen for it above.
  const shown = look.secureTextEntry ? '•'.repeat(text.length) : text;
  return { css, inside: `<span style="width:100%">${escaped(shown || look.placeholder || '')}</span>` };
}

/** What some views are in themselves, without the app's colours. */
function nativeLook({ name, look }: Drawn, width: number, height: number): Css {
  // The result is spread after frameOf in draw, so a background given here covers the app's own
  // background colour.
  if (name.includes('LinearGradient') && look.colors) return { background: gradientOf(look, width, height) };
  if (/ExpoImage|RCTImageView/.test(name)) {
    return { background: 'repeating-linear-gradient(45deg, #555 0 6px, #777 6px 12px)' };
  }
  if (name === 'AndroidSwitch')
    return { 'border-radius': '14px', background: look.value || look.on ? '#7c4dff' : '#555' };
  if (name === 'AndroidProgressBar')
    return { border: `2px solid ${colorOf(look.color) ?? '#888'}`, 'border-radius': '50%' };
  return {};
}

/**
 * Draws a view and, through itself, what lies in it. The pair holds the left and top border widths
 * of the parent.
 */
function draw(drawn: Drawn, screen: Screen, [left, top]: [number, number] = [0, 0]): string {
  const { name, view, look } = drawn;
  // Raw text is skipped because the paragraph around it has already drawn its words. A view
  // without a layout has no place to be drawn at.
  if (look.display === 'none' || name === 'RCTRawText' || !view.layout) return '';
  const { x, y, width, height } = view.layout;
  // Later entries win, so the order matters: a modal's fixed position and zeros must come after
  // the place from its layout.
  const css: Css = {
    left: px(x - left),
    top: px(y - top),
    width: px(width),
    height: px(height),
    ...frameOf(look),
    ...nativeLook(drawn, width, height),
    ...(isModal(drawn) && { position: 'fixed', left: 0, top: 0, 'z-index': 1000 }),
    ...((look.overflow === 'hidden' || name.endsWith('ScrollView')) && { overflow: 'hidden' }),
  };
  let inside: string;
  if (isText(drawn)) {
    // A font size of 0 keeps the box from adding height of its own to the lines; the spans set
    // their real sizes.
    Object.assign(css, {
      padding: paddingOf(look),
      'text-align': look.textAlign,
      'white-space': 'pre-wrap',
      'font-size': 0,
    });
    inside = paragraph(drawn, screen);
  } else if (isField(drawn)) {
    const own = field(drawn, screen);
    Object.assign(css, own.css);
    inside = own.inside;
  } else if (/^RNSVGSvgView/.test(name)) inside = drawVector(drawn, width, height);
  else {
    // Takes the first and last of top, right, bottom and left; the children need only these two.
    const [borderTop = 0, , , borderLeft = 0] = bordersOf(look);
    inside = childrenInSight(drawn)
      .map((child) => draw(child, screen, [borderLeft, borderTop]))
      .join('');
    const { x: across, y: down } = view.scroll;
    // Scrolling moves the content and not the frame that clips it: scrolled down by 120, the
    // content is shifted by -120px. An unscrolled view needs no extra box.
    if (across || down)
      inside = `<div style="position:absolute;inset:0;translate:${px(-across)} ${px(-down)}">${inside}</div>`;
  }
  // The rules go into a quoted attribute, where a quote within a value would end it too early.
  return `<div class="view" style="${escaped(inHtml(css))}">${inside}</div>`;
}

/** The phone's own letters, which few computers have. */
function lettersOfPhone(): string {
  const folder = 'node_modules/@fontsource-variable/roboto';
  const inPage = (_: string, file: string) =>
    `url(data:font/woff2;base64,${readFileSync(`${folder}/${file}`, 'base64')})`;
  // The font files are put into the page itself as base64, so the page does not depend on the
  // folder it is opened from.
  return readFileSync(`${folder}/index.css`, 'utf8').replace(/url\((.+?)\)/g, inPage);
}

/** A page as large as the phone's screen. */
export function pageOf({ screen, tree, keyboard }: Phone): string {
  const size = `width:${screen.width}px;height:${screen.height}px;overflow:hidden`;
  // Lies above modals, with 2000 against their 1000, as an open keyboard does. With a height of 0
  // it shows nothing.
  const keys = `position:fixed;z-index:2000;left:0;right:0;bottom:0;height:${keyboard.height}px;background:${GROUND}`;
  return `<!doctype html><meta charset="utf-8"><style>${lettersOfPhone()}
* { box-sizing: border-box } .view { position: absolute } svg { display: block }
body { margin: 0; background: #000; ${size}; font-family: "Roboto Variable", "Noto Color Emoji", sans-serif;
  /* Without it, letters have widths in whole pixels, and a text that fits exactly would break. */
  text-rendering: geometricPrecision }
</style>${[...tree.roots.values()].map((root) => draw(root, screen)).join('')}<div style="${keys}"></div>`;
}
