import type { Locator } from '@playwright/test';

interface Fiber {
  tag: number;
  flags: number;
  alternate: Fiber | null;
  child: Fiber | null;
  sibling: Fiber | null;
  stateNode: unknown;
}

/**
 * Runs in the page, before the app. Counts the components drawn inside a list, with what the framework tells its
 * developer tools.
 */
export function countDrawnRows(): void {
  const HOST = 5;
  const DRAWN = 1;
  const counter = { list: null as Element | null, drawn: 0 };
  const elementOf = (fiber: Fiber | null): unknown =>
    !fiber || fiber.tag === HOST ? fiber?.stateNode : elementOf(fiber.child);
  const visit = (fiber: Fiber) => {
    const element = elementOf(fiber);
    const drawn = fiber.tag !== HOST && (fiber.flags & DRAWN || !fiber.alternate);
    if (drawn && element instanceof Element && counter.list?.contains(element)) counter.drawn += 1;
    if (fiber.child === fiber.alternate?.child) return;
    for (let child = fiber.child; child; child = child.sibling) visit(child);
  };
  Object.assign(window, {
    counter,
    __REACT_DEVTOOLS_GLOBAL_HOOK__: {
      supportsFiber: true,
      inject: () => 1,
      onCommitFiberRoot: (_: number, root: { current: Fiber }) => visit(root.current),
      onCommitFiberUnmount() {},
      onPostCommitFiberRoot() {},
    },
  });
}

const counted = () => (window as unknown as { counter: { drawn: number } }).counter.drawn;

/** Begins to count in the list that holds `row`. Gives the function that tells how many have been drawn since. */
export async function drawnRowsAround(row: Locator): Promise<() => Promise<number>> {
  await row.evaluate((element) => {
    const scrolls = (one: Element | null): boolean => !one || /auto|scroll/.test(getComputedStyle(one).overflowY);
    let list: Element | null = element;
    while (!scrolls(list)) list = list?.parentElement ?? null;
    Object.assign((window as unknown as { counter: object }).counter, { list, drawn: 0 });
  });
  return () => row.page().evaluate(counted);
}
