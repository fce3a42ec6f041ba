import type { FlashListRef } from '@shopify/flash-list';
import { Component, type ReactElement, type ReactNode, type Ref, type RefObject } from 'react';
import { View, type ViewProps } from 'react-native';

// When rows change above the visible ones, the list reckons its new place from estimated heights and from the last
// offset that it heard of. In a browser both are off under a moving finger, and the rows jump. Here a visible row is
// looked at before and after each change, and the list moves by what lies between.

interface Held {
  scroller: HTMLElement;
  /** Where the visible rows stood in the window before the change, by row. */
  before: Map<string, number>;
}

const MARK = 'holdsPlace';
const cells = new Map<string, HTMLElement>();
let held: Held | null = null;
let isOpen = true;

/** Before the page changes: called for each row that will. */
function note(key: string, cell: HTMLElement): void {
  if (!isOpen) return;
  const scroller = held?.scroller ?? cell.closest<HTMLElement>('[data-holds-place]');
  if (!scroller) return;
  const [row, frame] = [cell.getBoundingClientRect(), scroller.getBoundingClientRect()];
  if (row.bottom <= frame.top || row.top >= frame.bottom) return;
  if (!held) {
    held = { scroller, before: new Map() };
    // The list draws itself several times over until all heights are known, and only then the browser paints.
    queueMicrotask(restore);
  }
  held.before.set(key, row.top);
}

function restore(): void {
  const { scroller, before } = held!;
  held = null;
  isOpen = true;
  const survivors = [...before].filter(([key]) => cells.get(key)?.isConnected).sort((a, b) => a[1] - b[1]);
  const [anchor] = survivors;
  if (!anchor) return;
  const shift = cells.get(anchor[0])!.getBoundingClientRect().top - anchor[1];
  if (Math.abs(shift) >= 0.5) scroller.scrollTop += shift;
}

interface CellProps extends ViewProps {
  index: number;
  cellRef?: Ref<HTMLElement>;
}

/** The element that the list's `renderItem` gave, whose property `item` has the row's key. */
const keyIn = (children: ReactNode): string => {
  const [row] = children as unknown as [ReactElement<{ item: { key: string } }>];
  return row.props.item.key;
};

class Cell extends Component<CellProps> {
  private node: HTMLElement | null = null;

  private readonly take = (node: unknown) => {
    this.node = node as HTMLElement | null;
    const { cellRef } = this.props;
    if (typeof cellRef === 'function') cellRef(this.node);
    else if (cellRef) (cellRef as RefObject<HTMLElement | null>).current = this.node;
  };

  private register(): void {
    if (this.node) cells.set(keyIn(this.props.children), this.node);
  }

  private forget(key: string): void {
    if (cells.get(key) === this.node) cells.delete(key);
  }

  override componentDidMount(): void {
    this.register();
  }

  override getSnapshotBeforeUpdate({ children }: CellProps): null {
    if (this.node) note(keyIn(children), this.node);
    return null;
  }

  override componentDidUpdate({ children }: CellProps): void {
    isOpen = held === null;
    const before = keyIn(children);
    if (before !== keyIn(this.props.children)) this.forget(before);
    this.register();
  }

  override componentWillUnmount(): void {
    this.forget(keyIn(this.props.children));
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

interface Target {
  x?: number;
  y?: number;
  animated?: boolean;
}

/** Takes over from the list's own reckoning. */
export function holdPlace<T>(list: FlashListRef<T> | null): void {
  const view = list?.getNativeScrollRef() as { scrollTo(target: Target): void } | null | undefined;
  const scroller = list?.getScrollableNode() as HTMLElement | null | undefined;
  if (!view || !scroller) return;
  scroller.dataset[MARK] = '';
  const scrollTo = view.scrollTo.bind(view);
  view.scrollTo = (target) => {
    // A correction names one axis; whoever wants to go somewhere names both.
    if (target.animated || target.x !== undefined) scrollTo(target);
  };
}
