// The phone's tree of views: what React draws, laid out by the engine that phones use.
import type { Node } from 'yoga-layout/load';
import { layOut } from './layout.ts';
import { wordsIn } from './letters.ts';
import { type Box, childrenInSight, Drawn, isField, isModal, isText, type Screen, scrolls, View } from './views.ts';

interface Listener {
  /** A view has got another place or size. */
  onLayout: (drawn: Drawn) => void;
  onMount: (fresh: View[]) => void;
  onScroll: (list: View, x: number, y: number) => void;
}

/** A view with those around it, the outermost first. */
export interface Seen {
  drawn: Drawn;
  around: Drawn[];
}

const NOWHERE: Box = { x: 0, y: 0, width: 0, height: 0 };
const sameBox = (a: Box | null, b: Box) => a?.x === b.x && a.y === b.y && a.width === b.width && a.height === b.height;

export class Tree {
  roots = new Map<number, Drawn>();
  /** What is on the phone now. */
  mounted = new Set<View>();
  private byTag = new Map<number, View>();
  private screen: Screen;
  private listener: Listener;

  constructor(screen: Screen, listener: Listener) {
    this.screen = screen;
    this.listener = listener;
  }

  viewOf(tag: number): View | undefined {
    return this.byTag.get(tag);
  }

  root(tag: number): Drawn {
    const root = this.roots.get(tag) ?? new Drawn(new View(tag, 'Root', null), { flex: 1 }, []);
    this.roots.set(tag, root);
    return root;
  }

  commit(rootTag: number, children: Drawn[]): void {
    this.root(rootTag).children = children;
    this.layOut();
  }

  layOut(): void {
    const held = this.heldRows();
    const now = new Set<View>();
    const moved: Drawn[] = [];
    for (const root of this.roots.values()) layOut(root, this.screen, (box) => this.read(root, box, now, moved));
    const fresh = [...now].filter((view) => !this.mounted.has(view));
    for (const view of this.mounted) if (!now.has(view)) this.byTag.delete(view.tag);
    this.mounted = now;

    const { onLayout, onMount, onScroll } = this.listener;
    for (const { list, row, from } of held) {
      if (!now.has(list) || !now.has(row)) continue;
      const [x, y] = [row.layout!.x - from.x, row.layout!.y - from.y];
      if (x || y) onScroll(list, list.scroll.x + x, list.scroll.y + y);
    }
    // A list that has become shorter scrolls back to its end.
    for (const { view } of moved) {
      const list = view.parent;
      if (list && scrolls(list) && (list.scroll.x || list.scroll.y)) onScroll(list, list.scroll.x, list.scroll.y);
    }
    for (const drawn of moved) onLayout(drawn);
    onMount(fresh);
  }

  /** Some lists ask the phone to hold the rows in sight while others come above them. */
  private heldRows(): { list: View; row: View; from: Box }[] {
    return [...this.mounted].flatMap((list) => {
      const hold = list.now?.props.maintainVisibleContentPosition;
      if (!hold) return [];
      const rows = list.now.children[0]?.children.filter(({ view }) => view.layout) ?? [];
      const isSideways = list.name === 'AndroidHorizontalScrollView';
      const endOf = ({ x, y, width, height }: Box) => (isSideways ? x + width : y + height);
      const start = isSideways ? list.scroll.x : list.scroll.y;
      const row = rows.slice(hold.minIndexForVisible).find(({ view }) => endOf(view.layout!) > start) ?? rows.at(-1);
      return row ? [{ list, row: row.view, from: row.view.layout! }] : [];
    });
  }

  private read(drawn: Drawn, box: Node, now: Set<View>, moved: Drawn[]): void {
    const { view } = drawn;
    now.add(view);
    this.byTag.set(view.tag, view);
    view.now = drawn;
    const layout = {
      x: box.getComputedLeft(),
      y: box.getComputedTop(),
      width: box.getComputedWidth(),
      height: box.getComputedHeight(),
    };
    if (!sameBox(view.layout, layout)) moved.push(drawn);
    view.layout = layout;
    let index = 0;
    for (const child of drawn.children) {
      child.view.parent = view;
      if (isText(drawn) || isField(drawn)) this.readWords(child, layout, now);
      else if (child.name === 'RCTRawText') now.add(child.view);
      else this.read(child, box.getChild(index++), now, moved);
    }
  }

  /** The parts of a paragraph have no places of their own. */
  private readWords(drawn: Drawn, { width, height }: Box, now: Set<View>): void {
    const { view } = drawn;
    view.now = drawn;
    view.layout ??= { x: 0, y: 0, width, height };
    now.add(view);
    this.byTag.set(view.tag, view);
    for (const child of drawn.children) {
      child.view.parent = view;
      this.readWords(child, view.layout, now);
    }
  }

  /** Where a view stands on the screen. */
  placeOf(view: View | undefined): Box {
    if (!view?.layout) return NOWHERE;
    const { width, height } = view.layout;
    let [x, y] = [0, 0];
    for (let at: View | undefined = view; at; at = at.parent) {
      x += at.layout?.x ?? 0;
      y += at.layout?.y ?? 0;
      const moves = at.now?.look.transform;
      for (const move of Array.isArray(moves) ? moves : []) {
        x += Number(move?.translateX) || 0;
        y += Number(move?.translateY) || 0;
      }
      if (isModal(at)) break;
      x -= at.parent?.scroll.x ?? 0;
      y -= at.parent?.scroll.y ?? 0;
    }
    return { x, y, width, height };
  }

  private *seenIn(drawn: Drawn, around: Drawn[] = []): Generator<Seen> {
    const { display, opacity } = drawn.look;
    if (display === 'none' || opacity === 0) return;
    yield { drawn, around };
    for (const child of childrenInSight(drawn)) yield* this.seenIn(child, [...around, drawn]);
  }

  /** What somebody could see now, wherever lists are scrolled to. */
  *seen(): Generator<Seen> {
    for (const root of this.roots.values()) yield* this.seenIn(root);
  }

  /** The paragraphs and fields in a view. */
  *textsIn(drawn: Drawn): Generator<Drawn> {
    for (const one of this.seenIn(drawn)) {
      if (isField(one.drawn) || (isText(one.drawn) && !one.around.some(isText))) yield one.drawn;
    }
  }

  /** What one reads on the screen, paragraph by paragraph. */
  texts(): string[] {
    const drawn = [...this.roots.values()].flatMap((root) => [...this.textsIn(root)]);
    return drawn.map((one) => wordsIn(one) || one.props.placeholder || '');
  }
}
