// The phone's own runner of the framework's simple animations.
import type { Any, Props, View } from './views.ts';

interface AnimatedNode extends Props {
  value: number;
  offset: number;
  parents: number[];
  view?: number | null;
  told?: number;
}

interface Options {
  later: (act: () => void, ms: number) => NodeJS.Timeout;
  emit: (name: string, facts: Props) => void;
  viewOf: (tag: number) => View | undefined;
}

/** How many words follow each kind of order. */
const LENGTHS = [0, 2, 2, 1, 1, 1, 2, 2, 3, 1, 2, 2, 1, 1, 2, 2, 1, 1, 3, 3, 1, 1];
const FRAME_MS = 1000 / 60;
const SPRING_MS = 350;

export class Animations {
  private nodes = new Map<number, AnimatedNode>();
  private running = new Map<number, { node: AnimatedNode; timer?: NodeJS.Timeout }>();
  private heard = new Set<number>();
  private options: Options;

  constructor(options: Options) {
    this.options = options;
  }

  /** Orders come as one long row of words. */
  run(queue: Any[]): void {
    for (let at = 0; at < queue.length; ) {
      const kind = queue[at];
      const end = at + 1 + LENGTHS[kind]!;
      this.obey(kind, queue.slice(at + 1, end));
      at = end;
    }
  }

  private obey(kind: number, [tag, other, config]: Any[]): void {
    const node = this.nodes.get(tag);
    const orders: Record<number, () => void> = {
      1: () => this.nodes.set(tag, { ...other, value: other.value ?? 0, offset: other.offset ?? 0, parents: [] }),
      2: () => node && Object.assign(node, other),
      3: () => this.options.emit('onNativeAnimatedModuleGetValue', { tag, value: this.read(tag) }),
      4: () => this.heard.add(tag),
      5: () => this.heard.delete(tag),
      6: () => this.nodes.get(other)?.parents.push(tag),
      7: () => {
        const child = this.nodes.get(other);
        if (child) child.parents = child.parents.filter((one) => one !== tag);
      },
      8: () => this.start(tag, other, config),
      9: () => this.stop(tag, false),
      10: () => node && this.change(node, { value: other }),
      11: () => node && this.change(node, { offset: other }),
      12: () => node && Object.assign(node, { value: node.value + node.offset, offset: 0 }),
      13: () => node && Object.assign(node, { value: 0, offset: node.value + node.offset }),
      14: () => node && this.change(node, { view: other }),
      15: () => node && Object.assign(node, { view: null }),
      17: () => this.nodes.delete(tag),
    };
    orders[kind]?.();
  }

  private change(node: AnimatedNode, to: Partial<AnimatedNode>): void {
    Object.assign(node, to);
    this.draw();
  }

  private start(id: number, tag: number, config: Props): void {
    const node = this.nodes.get(tag);
    if (!node) return;
    const value = config.toValue ?? node.value;
    if (config.iterations === -1) {
      this.running.set(id, { node });
      this.change(node, { value });
      return;
    }
    const once = config.type === 'frames' ? config.frames.length * FRAME_MS : SPRING_MS;
    const end = () => {
      this.change(node, { value });
      this.stop(id, true);
    };
    this.running.set(id, { node, timer: this.options.later(end, once * Math.max(1, config.iterations ?? 1)) });
  }

  private stop(animationId: number, finished: boolean): void {
    const one = this.running.get(animationId);
    if (!one) return;
    this.running.delete(animationId);
    clearTimeout(one.timer);
    const { value, offset } = one.node;
    this.options.emit('onNativeAnimatedModuleAnimationFinished', { animationId, finished, value, offset });
  }

  private read(tag: number): Any {
    const node = this.nodes.get(tag);
    if (!node) return 0;
    const inputs = () => Array.from(node.input ?? [], (one) => this.read(one as number) as number);
    switch (node.type) {
      case 'value':
        return node.value + node.offset;
      case 'interpolation':
        return interpolate(this.read(node.parents[0]!), node);
      case 'addition':
        return inputs().reduce((a, b) => a + b);
      case 'subtraction':
        return inputs().reduce((a, b) => a - b);
      case 'multiplication':
        return inputs().reduce((a, b) => a * b);
      case 'division':
        return inputs().reduce((a, b) => a / b);
      case 'modulus':
        return this.read(node.input) % node.modulus;
      case 'diffclamp':
        return Math.max(node.min, Math.min(node.max, this.read(node.input)));
      case 'transform':
        return Array.from(node.transforms as Props[], ({ property, type, nodeTag, value }) => ({
          [property]: type === 'animated' ? this.read(nodeTag) : value,
        }));
      case 'style':
        return Object.fromEntries(Object.entries(node.style).map(([key, one]) => [key, this.read(one as number)]));
      default:
        return 0;
    }
  }

  private draw(): void {
    for (const { type, view, props } of this.nodes.values()) {
      const animated = type === 'props' && view ? this.options.viewOf(view)?.animated : undefined;
      if (!animated) continue;
      for (const [key, tag] of Object.entries(props)) {
        const value = this.read(tag as number);
        // A style's transform is itself a node that has been read by now.
        Object.assign(animated, key === 'style' ? value : { [key]: value });
      }
    }
    for (const tag of this.heard) {
      const node = this.nodes.get(tag);
      if (!node || node.told === node.value) continue;
      node.told = node.value;
      this.options.emit('onAnimatedValueUpdate', { tag, value: node.value, offset: node.offset });
    }
  }
}

function interpolate(x: number, { inputRange, outputRange, extrapolateLeft, extrapolateRight }: Props): Any {
  const from: number[] = Array.from(inputRange);
  const to: Any[] = Array.from(outputRange);
  let end = 1;
  while (end < from.length - 1 && x > from[end]!) end += 1;
  if (typeof to[0] !== 'number') return x <= from[0]! ? to[0] : to.at(-1);
  const [start, width] = [from[end - 1]!, from[end]! - from[end - 1]!];
  let part = width ? (x - start) / width : 1;
  if (extrapolateLeft === 'clamp') part = Math.max(0, part);
  if (extrapolateRight === 'clamp') part = Math.min(1, part);
  return to[end - 1] + part * (to[end] - to[end - 1]);
}
