import { RecyclerViewManager } from '@shopify/flash-list/dist/recyclerview/RecyclerViewManager';
import { Component, type ReactElement, type Ref, type RefObject } from 'react';
import { View, type ViewProps, type ViewStyle } from 'react-native';
import type { FlashListRef } from './flashList';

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

/** The list's own reckoning is off: it would move the list a second time. */
export const FROM_BOTTOM = { startRenderingFromBottom: true, disabled: true };

/** What the list keeps of its rows, which its types do not show. */
interface Rows {
  layoutManager?: { layouts: unknown[]; recomputeLayouts(from: number, to: number): void };
}

const { processDataUpdate } = RecyclerViewManager.prototype;

/**
 * When rows come in front, the list would first draw whatever now stands at the old offset, and then everything in sight
 * anew: a scroll that loads older rows stumbles over it each time. Here the known heights and the offset move along with
 * their rows before it draws.
 */
RecyclerViewManager.prototype.processDataUpdate = function (this: RecyclerViewManager<{ key: string }>): void {
  const { layoutManager } = this as unknown as Rows;
  if (this.props.CellRendererComponent === HeldCell && layoutManager?.layouts.length) {
    const { startIndex } = this.computeVisibleIndices();
    const first = [...this.getRenderStack().values()].find(({ index }) => index === startIndex);
    const added = first ? (this.props.data ?? []).findIndex(({ key }) => key === first.stableId) - startIndex : 0;
    if (added > 0) {
      const before = this.getLayout(startIndex).y;
      layoutManager.layouts.splice(0, 0, ...new Array(added));
      layoutManager.recomputeLayouts(0, layoutManager.layouts.length - 1);
      const shift = this.getLayout(startIndex + added).y - before;
      this.updateScrollOffset(this.getAbsoluteLastScrollOffset() + shift);
    }
  }
  processDataUpdate.call(this);
};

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

/** Makes the list one that holds its place. */
export function holdPlace<T>(list: FlashListRef<T> | null, startsAtEnd: boolean): void {
  const scroller = list?.getScrollableNode() as HTMLElement | null | undefined;
  if (!scroller) return;
  scroller.dataset[MARK] = '';
  const settled = startsAtEnd ? startAtEnd(scroller) : () => {};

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
