/** A mouse that lets go after a drag clicks where the drag began. Called while it lasts, this keeps the click from everybody. */
export function swallowClickOfDrag(): void {
  const stop = (event: Event) => {
    event.stopPropagation();
    event.preventDefault();
    end();
  };
  const end = () => {
    window.removeEventListener('click', stop, true);
    window.removeEventListener('pointerdown', end, true);
  };
  window.addEventListener('click', stop, true);
  // A finger's drag ends without a click, and the next press is meant.
  window.addEventListener('pointerdown', end, true);
}
