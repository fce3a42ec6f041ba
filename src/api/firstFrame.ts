/** Nothing is drawn while the app is not on screen. */
const FRAME_LIMIT_MS = 1000;

let frame: Promise<void> | null = null;
let isStarting = false;

/** Called once at the start: from now on, work that can wait leaves the first frame to the first screen. */
export function startDrawing(): void {
  isStarting = true;
}

function firstFrame(): Promise<void> {
  frame ??= new Promise((wake) => {
    const drawn = () => {
      isStarting = false;
      wake();
    };
    setTimeout(drawn, FRAME_LIMIT_MS);
    // When the next frame begins, the first one is on screen.
    requestAnimationFrame(() => requestAnimationFrame(() => setTimeout(drawn, 0)));
  });
  return frame;
}

/** Runs `act` once the first screen has been drawn; from then on at once. Keeps the order of its calls. */
export function afterFirstFrame<T>(act: () => T | Promise<T>): T | Promise<T> {
  return isStarting ? firstFrame().then(act) : act();
}
