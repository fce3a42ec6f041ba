// The phone's side of the views: React makes them here, and scripts ask here where they stand.
import type { Device } from './device.ts';
import { type Any, type Box, Drawn, type Props, View } from './views.ts';

/** React takes a property away by `null`. */
const merged = (old: Props, news?: Props): Props =>
  Object.fromEntries(Object.entries({ ...old, ...news }).filter(([, value]) => value !== null));

type Told = (...numbers: number[]) => void;

function measuring(device: Device) {
  const { tree } = device;
  const placeOf = (node: Any): Box => tree.placeOf(device.mountedViewOf(node));
  return {
    measure: (node: Any, done: Told) => {
      const { x, y, width, height } = placeOf(node);
      const inParent = device.mountedViewOf(node)?.layout;
      done(inParent?.x ?? 0, inParent?.y ?? 0, width, height, x, y);
    },
    measureInWindow: (node: Any, done: Told) => {
      const { x, y, width, height } = placeOf(node);
      done(x, y, width, height);
    },
    measureLayout: (node: Any, to: Any, fail: () => void, done: Told) => {
      if (!device.mountedViewOf(node) || !device.mountedViewOf(to)) return fail();
      const [own, other] = [placeOf(node), placeOf(to)];
      done(own.x - other.x, own.y - other.y, own.width, own.height);
    },
    setNativeProps: (node: Any, props: Props) => {
      const view = device.viewOf(node);
      if (!view) return;
      Object.assign(view.animated, props);
      if ('text' in props) view.typed = props.text;
      device.later(() => tree.layOut());
    },
  };
}

export function uiManager(device: Device): Props {
  const { tree, app } = device;
  const drawnOf = (node: Any): Drawn => device.known.get(node).drawn;
  const clone = (node: Any, props?: Props, children?: Drawn[]) => {
    const old = drawnOf(node);
    return device.wrap(
      new Drawn(old.view, props ? merged(old.props, props) : old.props, children ?? [...old.children]),
    );
  };
  return {
    ...measuring(device),
    createNode: (tag: number, name: string, _root: number, props: Props, handle: unknown) =>
      device.wrap(new Drawn(new View(tag, name, handle), merged({}, props), [])),
    cloneNode: (node: Any) => clone(node),
    cloneNodeWithNewChildren: (node: Any) => clone(node, undefined, []),
    cloneNodeWithNewProps: (node: Any, props: Props) => clone(node, props),
    cloneNodeWithNewChildrenAndProps: (node: Any, props: Props) => clone(node, props, []),
    appendChild: (parent: Any, child: Any) => {
      drawnOf(parent).children.push(drawnOf(child));
      return parent;
    },
    createChildSet: () => app.make.array!(),
    appendChildToSet: (set: Any[], child: Any) => void set.push(child),
    completeRoot: (root: number, set: Any[]) => {
      device.activity += 1;
      const drawn = Array.from(set, drawnOf);
      device.later(() => tree.commit(root, drawn));
    },
    registerEventHandler: (tell: Device['tell']) => {
      device.tell = tell;
    },
    dispatchCommand: (node: Any, name: string, given: Any[]) => device.command(device.viewOf(node), name, given),
    unstable_DefaultEventPriority: 32,
    unstable_DiscreteEventPriority: 2,
    unstable_ContinuousEventPriority: 8,
    unstable_IdleEventPriority: 268435456,
    unstable_getCurrentEventPriority: () => (device.isDiscrete ? 2 : 32),
  };
}

/** What scripts ask about views as if they were a page's elements. */
export function pageOfViews(device: Device): Props {
  const { tree } = device;
  return {
    ...measuring(device),
    getParentNode: (node: Any) => device.mountedViewOf(node)?.parent?.handle ?? null,
    linkRootNode: (tag: number, handle: unknown) => {
      tree.root(tag).view.handle = handle;
      return device.wrap(tree.root(tag));
    },
  };
}
