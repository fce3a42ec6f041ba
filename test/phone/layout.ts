// Gives the engine that lays out a phone's views what React says of a view.
import {
  Align,
  type Config,
  Direction,
  Display,
  Edge,
  Errata,
  FlexDirection,
  Gutter,
  Justify,
  loadYoga,
  MeasureMode,
  type Node,
  Overflow,
  PositionType,
  Wrap,
  type Yoga,
} from 'yoga-layout/load';
import { fittedPieces, linesOf, type Piece, weightOf } from './letters.ts';
import { type Any, type Drawn, INSETS, isField, isModal, isText, type Props, type Screen } from './views.ts';

/**
 * Empty until `loadLayout` has been awaited; `layOut` cannot work before that.
 */
let yoga: Yoga;
/** The engine is WebAssembly, which takes a moment to come. */
export const loadLayout = async (): Promise<void> => {
  // Later calls keep the engine that is already there.
  yoga ??= await loadYoga();
};

/**
 * The keys are the endings of style names: '' belongs to `margin`, 'Left' to `marginLeft`.
 * `layOut` calculates from left to right, so Start comes out as left and End as right.
 */
const EDGES: Record<string, Edge> = {
  '': Edge.All,
  Left: Edge.Left,
  Top: Edge.Top,
  Right: Edge.Right,
  Bottom: Edge.Bottom,
  Start: Edge.Start,
  End: Edge.End,
  Horizontal: Edge.Horizontal,
  Vertical: Edge.Vertical,
  Inline: Edge.Horizontal,
  Block: Edge.Vertical,
  InlineStart: Edge.Start,
  InlineEnd: Edge.End,
  BlockStart: Edge.Top,
  BlockEnd: Edge.Bottom,
};

/** Reads a style's word: `space-between` is the engine's `SpaceBetween`, and `start` its `FlexStart`. */
function reader<Value>(names: object, otherwise: Value): (word: string) => Value {
  // `\B` spares the first letter: "SpaceBetween" becomes "space-between", without a hyphen in
  // front.
  const inWords = (name: string) => name.replace(/\B[A-Z]/g, '-$&').toLowerCase();
  const words: Record<string, Value> = Object.fromEntries(
    Object.entries(names).map(([name, value]) => [inWords(name), value]),
  );
  // The exact word goes first, then the one with "flex-" before it. `??` is needed because a
  // constant of the engine can be 0, which is a valid answer.
  return (word) => words[word] ?? words[`flex-${word}`] ?? otherwise;
}
const direction = reader(FlexDirection, FlexDirection.Column);
const wrap = reader(Wrap, Wrap.NoWrap);
const justify = reader(Justify, Justify.FlexStart);
const position = reader(PositionType, PositionType.Relative);
const display = reader(Display, Display.Flex);
const overflow = reader(Overflow, Overflow.Visible);
const align = (otherwise: Align) => reader(Align, otherwise);
/**
 * The same words are read for all three, but an unknown word falls back to a different value in
 * each.
 */
const [alignItems, alignSelf, alignContent] = [align(Align.Stretch), align(Align.Auto), align(Align.FlexStart)];

/**
 * Also the list of styles that count for the layout: `style` passes over a key that is not in
 * here, such as a colour.
 */
const SETTERS: Record<string, (box: Node, value: Any) => void> = {
  flex: (box, value) => box.setFlex(value),
  flexGrow: (box, value) => box.setFlexGrow(value),
  flexShrink: (box, value) => box.setFlexShrink(value),
  flexBasis: (box, value) => box.setFlexBasis(value),
  flexDirection: (box, value) => box.setFlexDirection(direction(value)),
  flexWrap: (box, value) => box.setFlexWrap(wrap(value)),
  justifyContent: (box, value) => box.setJustifyContent(justify(value)),
  alignItems: (box, value) => box.setAlignItems(alignItems(value)),
  alignSelf: (box, value) => box.setAlignSelf(alignSelf(value)),
  alignContent: (box, value) => box.setAlignContent(alignContent(value)),
  position: (box, value) => box.setPositionType(position(value)),
  display: (box, value) => box.setDisplay(display(value)),
  overflow: (box, value) => box.setOverflow(overflow(value)),
  aspectRatio: (box, value) => box.setAspectRatio(value),
  gap: (box, value) => box.setGap(Gutter.All, value),
  rowGap: (box, value) => box.setGap(Gutter.Row, value),
  columnGap: (box, value) => box.setGap(Gutter.Column, value),
  width: (box, value) => box.setWidth(value),
  height: (box, value) => box.setHeight(value),
  minWidth: (box, value) => box.setMinWidth(value),
  minHeight: (box, value) => box.setMinHeight(value),
  maxWidth: (box, value) => box.setMaxWidth(value),
  maxHeight: (box, value) => box.setMaxHeight(value),
  inset: (box, value) => box.setPosition(Edge.All, value),
  left: (box, value) => box.setPosition(Edge.Left, value),
  top: (box, value) => box.setPosition(Edge.Top, value),
  right: (box, value) => box.setPosition(Edge.Right, value),
  bottom: (box, value) => box.setPosition(Edge.Bottom, value),
  start: (box, value) => box.setPosition(Edge.Start, value),
  end: (box, value) => box.setPosition(Edge.End, value),
};
// The ending 'Top' adds `marginTop`, `paddingTop` and `borderTopWidth`; the empty ending adds
// `margin`, `padding` and `borderWidth`.
for (const [side, edge] of Object.entries(EDGES)) {
  SETTERS[`margin${side}`] = (box, value) => box.setMargin(edge, value);
  SETTERS[`padding${side}`] = (box, value) => box.setPadding(edge, value);
  SETTERS[`border${side}Width`] = (box, value) => box.setBorder(edge, value);
}
/**
 * Styles whose value is a word for a `reader`. The others take numbers, percentages or "auto".
 */
const WORDS = /^(flexDirection|flexWrap|justifyContent|align\w+|position|display|overflow)$/;

function style(box: Node, look: Props): void {
  for (const [key, given] of Object.entries(look)) {
    const set = SETTERS[key];
    if (!set || given === null || given === undefined) continue;
    // A number written as text, such as "12", becomes 12, while "50%" stays text for the engine to
    // read.
    const value = /^-?[\d.]+$/.test(given) ? Number(given) : given;
    // A value in another form, such as an object or an unknown unit, is left out and never reaches
    // the engine.
    if (WORDS.test(key) || typeof value === 'number' || /^(auto|-?[\d.]+%)$/.test(value)) set(box, value);
  }
}

function measureText(
  box: Node,
  piecesIn: (width: number) => Piece[],
  most: number | undefined,
  { density }: Screen,
): void {
  // Rounds up to whole pixels, so the box is not narrower than its letters: at a density of 3,
  // 10.1 becomes 31 / 3 ≈ 10.33.
  const upToPixel = (size: number) => Math.ceil(size * density) / density;
  box.setMeasureFunc((given: number, mode: MeasureMode) => {
    // Without a limit the engine may give no usable number, so a width that no paragraph fills
    // takes its place.
    const width = mode === MeasureMode.Undefined || !Number.isFinite(given) ? 1e6 : given;
    const pieces = piecesIn(width);
    // Lines beyond `most` add no height. If `most` is undefined, all lines count.
    const lines = linesOf(pieces, width).slice(0, most);
    // A paragraph that breaks takes all the room it gets, also where its lines are shorter.
    const unbroken = Math.max(...linesOf(pieces, Number.POSITIVE_INFINITY).map((line) => line.width));
    // In a room of 200, a text that is 250 long unbroken gets 200 and one of 120 gets 120. When
    // the engine demands an exact width, it gets that back.
    return {
      width: mode === MeasureMode.Exactly ? width : Math.min(width, upToPixel(unbroken)),
      height: upToPixel(lines.reduce((sum, { height }) => sum + height, 0)),
    };
  });
}

/**
 * An empty text falls through to the next choice, and the single space at the end keeps an empty
 * field one line high.
 */
function fieldText({ props, view }: Drawn, letters: number): Piece {
  return {
    text: view.typed || props.text || props.placeholder || ' ',
    size: Number(props.fontSize ?? 14) * letters,
    weight: weightOf(props.fontWeight),
    spacing: 0,
    line: props.lineHeight ? props.lineHeight * letters : undefined,
  };
}

function keepOffTheEdges(box: Node, { edges = { top: 'additive', bottom: 'additive' }, ...props }: Props): void {
  // `edges` comes either as a list of names or as an object with a mode for each edge, where "off"
  // counts as absent.
  const has = (edge: string) => (Array.isArray(edges) ? edges.includes(edge) : edges[edge] && edges[edge] !== 'off');
  // Runs after `style`, so it replaces the top padding set there and has to add the view's own to
  // the inset: 10 becomes 10 + `INSETS.top`.
  if (has('top')) box.setPadding(Edge.Top, (Number(props.paddingTop) || 0) + INSETS.top);
  if (has('bottom')) box.setPadding(Edge.Bottom, (Number(props.paddingBottom) || 0) + INSETS.bottom);
}

/** The layout engine's twin of a view and of all that is in it. */
function boxOf(drawn: Drawn, screen: Screen, config: Config): Node {
  const box = yoga.Node.createWithConfig(config);
  const look = drawn.look;
  style(box, look);
  if (isText(drawn)) {
    // The pieces are asked for again at each width, because a text that shrinks to fit has smaller
    // letters in a narrower box. A `numberOfLines` of 0 means no limit.
    measureText(box, (width) => fittedPieces(drawn, screen.letters, width), look.numberOfLines || undefined, screen);
    // Returns before the children: a box that measures itself may have none in this engine, and
    // `fittedPieces` has already gathered the words inside.
    return box;
  }
  if (isField(drawn)) {
    const pieces = [fieldText(drawn, screen.letters)];
    // A field's letters do not depend on the width, so the same pieces serve every call.
    measureText(box, () => pieces, look.multiline ? undefined : 1, screen);
    return box;
  }
  if (isModal(drawn)) {
    // Takes the modal out of its parent's flow, so it moves no sibling and has the size of the
    // whole screen.
    box.setPositionType(PositionType.Absolute);
    box.setPosition(Edge.Left, 0);
    box.setPosition(Edge.Top, 0);
    box.setWidth(screen.width);
    box.setHeight(screen.height);
  } else if (/^(RCT|AndroidHorizontal)ScrollView$/.test(drawn.name)) box.setOverflow(Overflow.Scroll);
  else if (/^RN[CS]SafeAreaView/.test(drawn.name)) keepOffTheEdges(box, look);
  else if (drawn.name === 'AndroidSwitch') {
    // A lower bound only: a style can still make the switch larger.
    box.setMinWidth(47);
    box.setMinHeight(27);
  } else if (drawn.name === 'AndroidProgressBar') {
    box.setMinWidth(20);
    box.setMinHeight(20);
  }
  for (const child of drawn.children) {
    // Boxes keep the order of the views. Raw text gets no box, so where it stands among other
    // children, the positions in the two lists differ.
    if (child.name !== 'RCTRawText') box.insertChild(boxOf(child, screen, config), box.getChildCount());
  }
  return box;
}

/** Lays everything out and hands over the result. */
export function layOut(root: Drawn, screen: Screen, read: (box: Node) => void): void {
  const config = yoga.Config.create();
  // Makes the engine round edges to the pixel grid: at a density of 3, to thirds.
  config.setPointScaleFactor(screen.density);
  // As the framework does it on phones.
  config.setErrata(Errata.All);
  const box = boxOf(root, screen, config);
  box.setWidth(screen.width);
  box.setHeight(screen.height);
  box.calculateLayout(screen.width, screen.height, Direction.LTR);
  // `read` has to take all it needs before it returns, because the boxes are gone right after.
  read(box);
  // The engine's memory lies in WebAssembly, where JavaScript does not collect it. The boxes go
  // first, as they were created with the config.
  box.freeRecursive();
  config.free();
}
