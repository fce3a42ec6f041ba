/** No frame comes in a hidden page. */
const NO_FRAME_MS = 50;

/** Runs `act` once, with the next frame or shortly after. */
export function withNextFrame(act: () => void): void {
  const run = () => {
    clearTimeout(timer);
    cancelAnimationFrame(frame);
    act();
  };
  const timer = setTimeout(run, NO_FRAME_MS);
  const frame = requestAnimationFrame(run);
}
