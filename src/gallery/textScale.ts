// Browsers have no system font size, so the gallery enlarges the texts itself, except those that don't scale.

interface Fiber {
  return: Fiber | null;
  memoizedProps: { allowFontScaling?: boolean; maxFontSizeMultiplier?: number } | null;
}

function scaleFor(element: Element, scale: number): number {
  const key = Object.keys(element).find((name) => name.startsWith('__reactFiber$'));
  let fiber = key ? (element as unknown as Record<string, Fiber>)[key] : null;
  // The text component stands a few steps above the element that it draws.
  for (let step = 0; fiber && step < 8; step++, fiber = fiber.return) {
    const { allowFontScaling, maxFontSizeMultiplier } = fiber.memoizedProps ?? {};
    if (allowFontScaling === false) return 1;
    if (maxFontSizeMultiplier) return Math.min(scale, maxFontSizeMultiplier);
  }
  return scale;
}

const ownText = (element: Element) =>
  element instanceof HTMLInputElement ||
  [...element.childNodes].some((node) => node.nodeType === Node.TEXT_NODE && node.textContent?.trim());

/** Enlarges every text now on the page. */
export function enlargeTexts(scale: number): void {
  const sizes = [...document.querySelectorAll<HTMLElement>('#root *, [role=dialog] *')]
    .filter(ownText)
    .map((element) => {
      const { fontSize, lineHeight } = getComputedStyle(element);
      return {
        element,
        factor: scaleFor(element, scale),
        size: Number.parseFloat(fontSize),
        line: Number.parseFloat(lineHeight),
      };
    });
  for (const { element, factor, size, line } of sizes) {
    element.style.fontSize = `${size * factor}px`;
    if (line) element.style.lineHeight = `${line * factor}px`;
  }
}
