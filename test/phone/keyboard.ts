/*
 * Plays a keyboard's rise and fall to the app as a series of events. `show` and `hide` lead to
 * `move`, which sets the new height at once, announces it, and leaves the frames and the end to
 * `device.later`. Each move takes a new turn number, and late events of an older turn are dropped.
 */
import type { Device } from './device.ts';
import type { Props } from './views.ts';

const HEIGHT = 280;
const FRAMES = 10;
const FRAME_MS = 16;
/**
 * Later than the last frame, which comes at 10 × 16 = 160.
 */
const MOVED_MS = 190;

/** Rises under a field that is written into. */
export class Keyboard {
  /**
   * The height it is heading for, so it is already 280 while the frames still climb.
   */
  height = 0;
  private device: Device;
  /** Another turn ends the one before. */
  private turn = 0;

  constructor(device: Device) {
    this.device = device;
  }

  show(): void {
    // A keyboard that is up or rising sends nothing again.
    if (!this.height) this.move(HEIGHT, 'Show');
  }

  hide(): void {
    if (this.height) this.move(0, 'Hide');
  }

  /** Until it has risen or fallen. */
  moved = (): Promise<void> => new Promise((done) => setTimeout(done, MOVED_MS + FRAME_MS));

  private move(to: number, way: 'Show' | 'Hide'): void {
    const from = this.height;
    this.height = to;
    this.turn += 1;
    const { turn, device } = this;
    const { width, height } = device.screen;
    const target = device.focused?.tag ?? -1;
    const facts = { height: to, duration: 250, timestamp: Date.now(), target, type: 'default', appearance: 'dark' };
    const place = { screenX: 0, screenY: height - to, width, height: to };
    const tell = (name: string, at: number) => {
      // Compared when the event is due, not when it is planned.
      if (this.turn === turn) this.tell(name, { height: at, progress: at / HEIGHT, duration: 250, target });
    };
    device.emit(`KeyboardController::keyboardWill${way}`, facts);
    if (to) this.tellField();
    tell('topKeyboardMoveStart', to);
    for (let frame = 1; frame <= FRAMES; frame += 1) {
      // Frame 5 of a rise comes after 80 and tells a height of 0 + 280 × 5 / 10 = 140, a progress
      // of 0.5.
      device.later(() => tell('topKeyboardMove', from + ((to - from) * frame) / FRAMES), frame * FRAME_MS);
    }
    device.later(() => {
      if (this.turn !== turn) return;
      tell('topKeyboardMoveEnd', to);
      device.emit(`KeyboardController::keyboardDid${way}`, facts);
      device.emit(`keyboardDid${way}`, { endCoordinates: place, duration: 0, easing: 'keyboard' });
    }, MOVED_MS);
  }

  private tell(name: string, facts: Props): void {
    for (const view of this.device.tree.mounted) {
      if (view.name === 'KeyboardControllerView') this.device.event(view, name, facts);
    }
  }

  /** Where the field stands and its caret in it. */
  private tellField(): void {
    const { focused: field, tree } = this.device;
    // Without a focused field that has been laid out there is no place to tell.
    if (!field?.layout) return;
    const { x: absoluteX, y: absoluteY, width, height } = tree.placeOf(field);
    const layout = { x: field.layout.x, y: field.layout.y, width, height, absoluteX, absoluteY };
    const parentScrollViewTarget = this.device.listAround(field)?.tag ?? -1;
    this.tell('topFocusedInputLayoutChanged', { target: field.tag, parentScrollViewTarget, layout });
    // The caret stands behind the last typed letter, and start and end are the same, so nothing is
    // selected.
    const caret = { x: 0, y: height, position: (field.typed ?? '').length };
    this.tell('topFocusedInputSelectionChanged', { target: field.tag, selection: { start: caret, end: caret } });
  }
}
