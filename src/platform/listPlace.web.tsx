import type { FlashListRef } from '@shopify/flash-list';
import { Component, type ReactElement, type Ref, type RefObject } from 'react';
import { View, type ViewProps, type ViewStyle } from 'react-native';

// When rows change above the visible ones, the list reckons its new place from estimated heights and from the last
// offset that it heard of. In a browser both are off under a moving finger, and the rows jump. Here a visible row's
// place in the list is compared before and after each change, and the list moves by what lies between.

interface Held {
  scroller: HTMLElement;
  /** The rows in sight and their places before the change. */
  rows: { key: string; top: number }[];
}

const MARK = 'holdsPlace';
const cells = new Set<Cell>();
/** Lists on their way to a place of their own: the browser gives up such a move when it is interfered with. */
const moving = new WeakSet<HTMLElement>();
let held: Held | null = null;
/** Further passes of one change tell of places that nobody has seen. */
let isFirstPass = true;

/** Before the page changes: called for each row that will. */
function note(cell: Cell, before: CellProps): void {
  if (!isFirstPass) return;
  const scroller = held?.scroller ?? cell.node?.closest<HTMLElement>('[data-holds-place]');
  if (!scroller) return;
  const { top } = before.style;
  const { scrollTop, clientHeight } = scroller;
  if (top < scrollTop || top >= scrollTop + clientHeight) return;
  if (!held) {
    held = { scroller, rows: [] };
    // The list draws itself several times over until all heights are known, and only then the browser paints.
    queueMicrotask(restore);
  }
  held.rows.push({ key: keyIn(before), top });
}

/** Keeps the topmost row that is still there where it was; meanwhile another cell may be drawing it. */
function restore(): void {
  const { scroller, rows } = held!;
  held = null;
  isFirstPass = true;
  const places = new Map<string, number>();
  for (const { node, props } of cells) if (scroller.contains(node)) places.set(keyIn(props), props.style.top);
  if (moving.has(scroller)) return;
  const [anchor] = rows.filter(({ key }) => places.has(key)).sort((a, b) => a.top - b.top);
  const shift = anchor ? places.get(anchor.key)! - anchor.top : 0;
  if (shift) scroller.scrollTop += shift;
}

interface CellProps extends Omit<ViewProps, 'style'> {
  index: number;
  /** The list puts each row at its place by this. */
  style: ViewStyle & { top: number };
  cellRef?: Ref<HTMLElement>;
}

/** The row's key, from the property `item` of the element that the list's `renderItem` gave. */
const keyIn = ({ children }: CellProps): string => {
  const [row] = children as unknown as [ReactElement<{ item: { key: string } }>];
  return row.props.item.key;
};

class Cell extends Component<CellProps> {
  node: HTMLElement | null = null;

  private readonly take = (node: unknown) => {
    this.node = node as HTMLElement | null;
    const { cellRef } = this.props;
    if (typeof cellRef === 'function') cellRef(this.node);
    else if (cellRef) (cellRef as RefObject<HTMLElement | null>).current = this.node;
  };

  override componentDidMount(): void {
    cells.add(this);
  }

  override componentWillUnmount(): void {
    cells.delete(this);
  }

  override getSnapshotBeforeUpdate(before: CellProps): null {
    note(this, before);
    return null;
  }

  override componentDidUpdate(): void {
    isFirstPass = held === null;
  }

  override render() {
    const { cellRef: _, index: __, ...view } = this.props;
    return <View {...view} ref={this.take} />;
  }
}

/** Draws one row of a list that holds its place. */
export function HeldCell({ ref, ...cell }: CellProps & { ref?: Ref<HTMLElement> }) {
  return <Cell {...cell} cellRef={ref} />;
}

/** What a user begins to move a list with. */
const HANDS = ['wheel', 'touchstart', 'pointerdown'] as const;
/** Frames in which a new list finds its heights. */
const SETTLING_FRAMES = 40;
/** The longest that a browser takes for a smooth move. */
const MOVE_MS = 1000;

const atEnd = ({ scrollTop, scrollHeight, clientHeight }: HTMLElement) => scrollTop >= scrollHeight - clientHeight - 1;
const goToEnd = (scroller: HTMLElement) => {
  if (!atEnd(scroller)) scroller.scrollTop = scroller.scrollHeight;
};

/** Keeps a new list at its end until it has settled, or somebody moves it. */
function startAtEnd(scroller: HTMLElement): () => void {
  let left = SETTLING_FRAMES;
  const stop = () => {
    left = 0;
  };
  for (const hand of HANDS) scroller.addEventListener(hand, stop, { once: true, passive: true });
  const look = () => {
    if (left <= 0) return;
    left -= 1;
    goToEnd(scroller);
    requestAnimationFrame(look);
  };
  requestAnimationFrame(look);
  return stop;
}

/** Lets a smooth move finish. One to the end gets there even when the end has moved meanwhile. */
function letMove(scroller: HTMLElement, isToEnd: boolean): void {
  const over = new AbortController();
  const finish = (arrived: boolean) => {
    over.abort();
    clearTimeout(timer);
    moving.delete(scroller);
    if (arrived && isToEnd) goToEnd(scroller);
  };
  const timer = setTimeout(() => finish(true), MOVE_MS);
  moving.add(scroller);
  scroller.addEventListener('scrollend', () => finish(true), { signal: over.signal });
  for (const hand of HANDS)
    scroller.addEventListener(hand, () => finish(false), { signal: over.signal, passive: true });
}

/** Takes over from the list's own reckoning. */
export function holdPlace<T>(list: FlashListRef<T> | null, startsAtEnd: boolean): void {
  const view = list?.getNativeScrollRef() as { scrollTo(target: { x?: number }): void } | null | undefined;
  const scroller = list?.getScrollableNode() as HTMLElement | null | undefined;
  if (!view || !scroller) return;
  scroller.dataset[MARK] = '';
  const settled = startsAtEnd ? startAtEnd(scroller) : () => {};

  const scrollTo = view.scrollTo.bind(view);
  view.scrollTo = (target) => {
    // A correction names one axis; whoever wants to go somewhere names both.
    if (target.x !== undefined) scrollTo(target);
  };
  const scroll = scroller.scroll.bind(scroller) as (to: ScrollToOptions) => void;
  scroller.scroll = (to: unknown) => {
    const target = to as ScrollToOptions;
    if (target.behavior === 'smooth') {
      settled();
      letMove(scroller, (target.top ?? 0) >= scroller.scrollHeight - scroller.clientHeight - 1);
    }
    scroll(target);
  };
}
