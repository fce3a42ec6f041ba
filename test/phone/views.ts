/** What React and the phone's engine hand over has any shape. */
// biome-ignore lint/suspicious/noExplicitAny: a phone's native side is not typed either
export type Any = any;
export type Props = Record<string, Any>;

export interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** The phone's screen in points, the pixels of a point, and how much larger than usual its owner reads. */
export interface Screen {
  width: number;
  height: number;
  density: number;
  letters: number;
}

export const INSETS = { top: 24, left: 0, right: 0, bottom: 24 };

/** A view of the phone. It stays the same while React draws it anew. */
export class View {
  tag: number;
  name: string;
  /** By which React knows it. */
  handle: unknown;
  now!: Drawn;
  parent: View | undefined;
  layout: Box | null = null;
  scroll = { x: 0, y: 0 };
  /** A list's height before the last change. */
  height = 0;
  /** What animations have changed since React drew it. */
  animated: Props = {};
  /** What was typed into it, and how often that changed. */
  typed: string | undefined;
  changes = 0;

  constructor(tag: number, name: string, handle: unknown) {
    this.tag = tag;
    this.name = name;
    this.handle = handle;
  }
}

/** A view as React has drawn it once. */
export class Drawn {
  view: View;
  props: Props;
  children: Drawn[];

  constructor(view: View, props: Props, children: Drawn[]) {
    this.view = view;
    this.props = props;
    this.children = children;
  }

  get name(): string {
    return this.view.name;
  }

  /** With what animations have made of it. */
  get look(): Props {
    const { animated } = this.view;
    return Object.keys(animated).length ? { ...this.props, ...animated } : this.props;
  }
}

export const isText = ({ name }: { name: string }): boolean => /^RCT(Virtual|Selectable)?Text$/.test(name);
export const isField = ({ name }: { name: string }): boolean => name === 'AndroidTextInput';
export const isModal = ({ name }: { name: string }): boolean => name.endsWith('ModalHostView');
export const scrolls = ({ name }: { name: string }): boolean => name.endsWith('ScrollView');

/** Of a stack of screens only the last one is seen, and those that show through the ones above them. */
export function childrenInSight({ name, children }: Drawn): Drawn[] {
  if (name !== 'RNSScreenStack') {
    return children.filter((child) => child.name !== 'RNSScreen' || child.props.activityState !== 0);
  }
  const screens = children.filter((child) => /^RNS(Modal)?Screen$/.test(child.name));
  const isCover = (screen: Drawn) => !/transparent/i.test(screen.props.stackPresentation ?? '');
  return screens.slice(Math.max(screens.findLastIndex(isCover), 0));
}
