// Whoever holds the phone: reads, touches, writes, goes back, and puts it away.
import { globSync, readFileSync } from 'node:fs';
import { Script } from 'node:vm';
import { dimensionsOf } from './answers.ts';
import { Device, type PhoneOptions, wait } from './device.ts';
import { loadLayout } from './layout.ts';
import { wordsIn } from './letters.ts';
import type { Seen } from './tree.ts';
import { type Box, isField, isModal, isText, type Props, type View } from './views.ts';

export { wait } from './device.ts';

/** Where `npm run build:phone` leaves the bundle. */
const BUNDLE = 'dist/phone/_expo/static/js/android/*.js';

let bundle: Script | undefined;
function readBundle(): Script {
  const [file] = globSync(BUNDLE);
  if (!file) throw new Error('Build the bundle first: npm run build:phone');
  return new Script(readFileSync(file, 'utf8'), { filename: 'bundle' });
}

/** The name of the progress that the opening film shows. */
const OPENING = 'YÜKLENİYOR';

type Wanted = string | RegExp | Seen;
/** The states of a gesture. */
const UNDEFINED = 0;
const BEGAN = 2;
const ACTIVE = 4;
const ENDED = 5;
const LONG_PRESS_MS = 700;
const PATIENCE_MS = 20_000;
/** How long something may lie over what is pressed. */
const COVERED_MS = 2000;

const nameOf = ({ props }: { props: Props }): string | undefined => props.accessibilityLabel ?? props['aria-label'];
const middleOf = ({ x, y, width, height }: Box) => ({ x: x + width / 2, y: y + height / 2 });

interface Gesture {
  tag: number;
  name: string;
  config: Props;
  view: View;
}

export class Phone extends Device {
  /** Starts the app on a phone of its own. */
  static async start<Own extends Phone>(
    this: new (
      options: PhoneOptions,
    ) => Own,
    options: PhoneOptions = {},
  ): Promise<Own> {
    await loadLayout();
    bundle ??= readBundle();
    const phone = new this(options);
    phone.run(bundle);
    return phone;
  }

  // Reading

  texts(): string[] {
    return this.tree.texts();
  }

  sees(text: string): boolean {
    return this.texts().some((one) => one.includes(text));
  }

  /** The names of all that has one. */
  names(): string[] {
    return [...this.tree.seen()].flatMap(({ drawn }) => nameOf(drawn) ?? []);
  }

  /** Waits until this text is there, or until something holds. */
  async until(what: string | (() => boolean), name: unknown = what): Promise<void> {
    const holds = typeof what === 'string' ? () => this.sees(what) : what;
    for (const end = Date.now() + PATIENCE_MS; !holds(); await wait(20)) {
      if (Date.now() > end) throw new Error(`Not there: ${name}\nOn the screen: ${this.texts().join(' · ')}`);
    }
  }

  /** Waits until nothing is drawn and nothing told for a moment. */
  async rest(ms = 100): Promise<void> {
    let last = -1;
    for (let round = 0; round < 50 && last !== this.activity; round += 1) {
      last = this.activity;
      await wait(ms);
    }
  }

  /** Waits until the opening film is over and the screen shows what it has loaded. */
  async settled(): Promise<void> {
    const isLoading = ({ drawn: { props } }: Seen) =>
      props.accessibilityState?.busy ||
      nameOf({ props }) === OPENING ||
      ((props.accessibilityRole ?? props.role) === 'progressbar' && !props.accessibilityValue);
    await this.until(() => ![...this.tree.seen()].some(isLoading));
    await this.rest();
  }

  /** The front-most view with this name, text or placeholder. What has the name is more often a button. */
  find(wanted: Wanted): Seen | undefined {
    if (typeof wanted === 'object' && 'drawn' in wanted) return wanted;
    const fits = (text?: string) =>
      text !== undefined && (wanted instanceof RegExp ? wanted.test(text) : text.trim() === wanted);
    const inSight = [...this.tree.seen()].filter(({ drawn }) => {
      const { width, height } = this.tree.placeOf(drawn.view);
      return width > 0 && height > 0;
    });
    const hasText = ({ drawn, around }: Seen) =>
      isField(drawn) ? fits(drawn.props.placeholder) : isText(drawn) && !around.some(isText) && fits(wordsIn(drawn));
    return inSight.findLast(({ drawn }) => fits(nameOf(drawn))) ?? inSight.findLast(hasText);
  }

  // Touching

  /** Finds a view, and scrolls until a finger could touch it. */
  async reach(wanted: Wanted): Promise<Seen & { at: Box }> {
    await this.until(() => this.find(wanted) !== undefined, wanted);
    const found = this.find(wanted)!;
    const { view } = found.drawn;
    for (let list = view.parent && this.listAround(view.parent); list; ) {
      const [frame, at] = [this.tree.placeOf(list), this.tree.placeOf(view)];
      const isAbove = at.y < frame.y || at.y + at.height > frame.y + frame.height;
      const isAside = at.x < frame.x || at.x + at.width > frame.x + frame.width;
      if (isAbove || isAside) {
        const x = list.scroll.x + (isAside ? at.x - frame.x - 20 : 0);
        this.scroll(list, x, list.scroll.y + (isAbove ? at.y - frame.y - frame.height / 2 : 0));
        await this.rest(50);
      }
      list = list.parent && this.listAround(list.parent);
    }
    return { ...found, at: this.tree.placeOf(view) };
  }

  private touch(view: View, name: string, { x, y }: { x: number; y: number }): void {
    const at = this.tree.placeOf(view);
    const places = { pageX: x, pageY: y, screenX: x, screenY: y, locationX: x - at.x, locationY: y - at.y };
    const touch = { identifier: 0, ...places, target: view.tag, timestamp: performance.now(), force: 1 };
    const touches = name === 'topTouchEnd' ? [] : [touch];
    const facts = { ...touch, touches, changedTouches: [touch], targetTouches: touches };
    this.event(view, name, facts, { isDiscrete: true });
  }

  /** What a finger would touch in the middle of a view: itself, or something in it or around it. */
  private async touchable(wanted: Wanted): Promise<{ view: View; place: { x: number; y: number } }> {
    // What has just opened or closed lets no second tap through, and some buttons wait for their content.
    for (const end = Date.now() + COVERED_MS; ; await wait(50)) {
      const found = await this.reach(wanted);
      const place = middleOf(found.at);
      const hit = this.hit(place.x, place.y);
      const isPartOf = (one: Seen, other: Seen) =>
        [one.drawn, ...one.around].some(({ view }) => view === other.drawn.view);
      const isOff = found.drawn.props.accessibilityState?.disabled;
      if (!isOff && hit && (isPartOf(hit, found) || isPartOf(found, hit))) return { view: hit.drawn.view, place };
      if (Date.now() < end) continue;
      if (isOff) throw new Error(`Switched off: ${wanted}`);
      const cover = hit ? nameOf(hit.drawn) || wordsIn(hit.drawn) || hit.drawn.name : 'nothing';
      throw new Error(`Covered by ${cover}: ${wanted}`);
    }
  }

  /** Touches a text or a named view. */
  async press(wanted: Wanted, { long = false } = {}): Promise<void> {
    const { view, place } = await this.touchable(wanted);
    this.touch(view, 'topTouchStart', place);
    await wait(long ? LONG_PRESS_MS : 30);
    this.touch(view, 'topTouchEnd', place);
    if (isField(view) && !long && view.now.props.editable !== false) this.focus(view);
    await this.rest(60);
  }

  /** The gestures that a touch would reach, the innermost first. */
  private *gesturesAround(touched: View): Generator<Gesture> {
    for (let view: View | undefined = touched; view; view = view.parent) {
      const own: number[] = Array.from(view.now.props.handlerTags ?? []);
      for (const tag of own) {
        const gesture = this.gestures.get(tag);
        if (gesture && gesture.config.enabled !== false) yield { tag, ...gesture, view };
      }
    }
  }

  private tellGesture({ tag, config, view }: Gesture, state: number, handlerData: Props, oldState?: number): void {
    const way = config.dispatchesReanimatedEvents ? 'Reanimated' : '';
    const kind = oldState === undefined ? 'Event' : 'StateChange';
    const facts = { handlerTag: tag, state, ...(oldState !== undefined && { oldState }), handlerData };
    this.event(view, `topGestureHandler${way}${kind}`, facts);
  }

  /** Drags what is there, after holding it for a while if it wants that. */
  async drag(wanted: Wanted, dx: number, dy: number, { hold = 0 } = {}): Promise<void> {
    const steps = 8;
    const wants = ({ name, config }: Gesture) =>
      name.includes('Pan') && !(config.activateAfterLongPress > hold) && takes(config, dx, dy);
    const { drawn, at } = await this.reach(wanted);
    const place = middleOf(at);
    const touched = this.hit(place.x, place.y)?.drawn.view ?? drawn.view;
    const gesture = [...this.gesturesAround(touched)].find(wants);
    if (!gesture) throw new Error(`Nothing there takes this gesture: ${wanted}`);
    const from = this.tree.placeOf(gesture.view);
    const data = (step: number) => {
      const [translationX, translationY] = [(dx * step) / steps, (dy * step) / steps];
      const [absoluteX, absoluteY] = [place.x + translationX, place.y + translationY];
      const speed = step ? { velocityX: dx * 4, velocityY: dy * 4 } : { velocityX: 0, velocityY: 0 };
      const places = { x: absoluteX - from.x, y: absoluteY - from.y, absoluteX, absoluteY, translationX, translationY };
      return { ...places, ...speed, numberOfPointers: 1, pointerType: 0 };
    };
    this.touch(touched, 'topTouchStart', place);
    this.tellGesture(gesture, BEGAN, data(0), UNDEFINED);
    await wait(Math.max(20, hold));
    this.tellGesture(gesture, ACTIVE, data(1), BEGAN);
    // From now on the touch is the gesture's.
    this.touch(touched, 'topTouchCancel', place);
    for (let step = 1; step <= steps; step += 1) {
      this.tellGesture(gesture, ACTIVE, data(step));
      await wait(16);
    }
    this.tellGesture(gesture, ENDED, data(steps), ACTIVE);
    await this.rest(60);
  }

  // Writing and the phone's own buttons

  /** Writes on at the end of a field. */
  async type(text: string, into: Wanted): Promise<void> {
    await this.press(into);
    const field = this.focused;
    if (!field) throw new Error(`No field: ${into}`);
    const { text: before = '', maxLength } = field.now.props;
    const all = ((field.typed ?? before) + text).slice(0, maxLength);
    field.typed = all;
    field.changes += 1;
    const target = field.tag;
    const { width = 0, height = 0 } = field.layout ?? {};
    this.event(field, 'topChange', { text: all, eventCount: field.changes, target }, { isDiscrete: true });
    this.event(field, 'topSelectionChange', { selection: { start: all.length, end: all.length }, target });
    this.event(field, 'topContentSizeChange', { contentSize: { width, height }, target });
    await this.rest(60);
  }

  /** The back button. While the keyboard is open, the phone closes only that. */
  async back(): Promise<void> {
    const modal = [...this.tree.mounted].findLast(isModal);
    if (this.keyboard.height) this.keyboard.hide();
    else if (modal) this.event(modal, 'topRequestClose', {}, { isDiscrete: true });
    else this.emit('hardwareBackPress', null);
    await this.rest(60);
  }

  /** Gives the phone other letters, of which the app hears at once. */
  async setLetters(letters: number): Promise<void> {
    this.screen.letters = letters;
    this.tree.layOut();
    this.emit('didUpdateDimensions', dimensionsOf(this.screen));
    await this.rest();
  }

  /** A link that another app opens while this one runs. */
  async open(link: string): Promise<void> {
    this.emit('url', { url: link });
    await this.rest();
  }

  /** Puts the phone away for some minutes, while something may happen. A sleeping phone's timers stand still. */
  async away(minutes: number, meanwhile: () => unknown = () => {}): Promise<void> {
    this.turn('background');
    await this.rest(60);
    await meanwhile();
    this.putClockForward(minutes);
    this.turn('active');
    await this.rest(60);
  }
}

/** Whether a gesture that waits for some way in one direction begins with this drag. */
function takes(config: Props, dx: number, dy: number): boolean {
  const passes = (name: string) =>
    dx > (config[`${name}XEnd`] ?? Number.POSITIVE_INFINITY) ||
    dx < (config[`${name}XStart`] ?? Number.NEGATIVE_INFINITY) ||
    dy > (config[`${name}YEnd`] ?? Number.POSITIVE_INFINITY) ||
    dy < (config[`${name}YStart`] ?? Number.NEGATIVE_INFINITY);
  const isFree = !Object.keys(config).some((key) => key.startsWith('activeOffset'));
  return !passes('failOffset') && (isFree || passes('activeOffset'));
}
