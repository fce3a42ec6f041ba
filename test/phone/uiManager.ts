// The phone's side of the views: React makes them here, and scripts ask here where they stand.
import type { Device } from './device.ts';
import { wordsIn } from './letters.ts';
import { type Any, type Box, Drawn, isField, type Props, View } from './views.ts';

const silent = () => {};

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
    getBoundingClientRect: (node: Any) => {
      const { x, y, width, height } = placeOf(node);
      return device.app.own([x, y, width, height]);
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
    findShadowNodeByTag_DEPRECATED: (tag: number) => {
      const view = tree.viewOf(tag);
      return view ? device.wrap(view.now) : null;
    },
    dispatchCommand: (node: Any, name: string, given: Any[]) => device.command(device.viewOf(node), name, given),
    findNodeAtPoint: (_node: Any, x: number, y: number, done: (handle: unknown) => void) =>
      done(device.hit(x, y)?.drawn.view.handle ?? null),
    configureNextLayoutAnimation: (_config: Any, done: () => void) => device.later(done),
    sendAccessibilityEvent: silent,
    setIsJSResponder: silent,
    compareDocumentPosition: () => 0,
    unstable_DefaultEventPriority: 32,
    unstable_DiscreteEventPriority: 2,
    unstable_ContinuousEventPriority: 8,
    unstable_IdleEventPriority: 268435456,
    unstable_getCurrentEventPriority: () => (device.isDiscrete ? 2 : 32),
  };
}

/** What scripts ask about views as if they were a page's elements. */
export function pageOfViews(device: Device): Props {
  const { tree, app } = device;
  const isRoot = (node: Any) => typeof node === 'number';
  const drawnOf = (node: Any): Drawn | undefined => (isRoot(node) ? tree.root(node) : device.viewOf(node)?.now);
  const sizeOf = (drawn?: Drawn) => app.own([drawn?.view.layout?.width ?? 0, drawn?.view.layout?.height ?? 0]);
  return {
    ...measuring(device),
    getTagName: (node: Any) => `RN:${device.viewOf(node)?.name}`,
    isConnected: (node: Any) => isRoot(node) || Boolean(device.mountedViewOf(node)),
    getParentNode: (node: Any) => device.mountedViewOf(node)?.parent?.handle ?? null,
    getChildNodes: (node: Any) => app.make.array!(...(drawnOf(node)?.children.map(({ view }) => view.handle) ?? [])),
    getScrollPosition: (node: Any) => app.own([device.viewOf(node)?.scroll.x ?? 0, device.viewOf(node)?.scroll.y ?? 0]),
    getScrollSize: (node: Any) => sizeOf(drawnOf(node)?.children[0]),
    getInnerSize: (node: Any) => sizeOf(drawnOf(node)),
    getTextContent: (node: Any) => {
      const drawn = drawnOf(node);
      return drawn && !isField(drawn) ? wordsIn(drawn) : '';
    },
    linkRootNode: (tag: number, handle: unknown) => {
      tree.root(tag).view.handle = handle;
      return device.wrap(tree.root(tag));
    },
    getElementById: () => null,
    getBorderWidth: () => app.own([0, 0, 0, 0]),
    getOffset: () => app.own([null, 0, 0]),
    hasPointerCapture: () => false,
    setPointerCapture: silent,
    releasePointerCapture: silent,
    compareDocumentPosition: () => 0,
  };
}
