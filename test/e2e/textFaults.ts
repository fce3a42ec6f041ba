// Draws the app in large letters, and finds texts that cannot be read as they stand.
import { readdirSync, readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';

/** What a browser tells the app of the letters that its user wants: as they are. */
const FONT_SCALE = 'fontScale:1';

/** The app's script that says so, changed to ask the page. */
function scalingScript(app: string): { name: string; body: string } {
  const folder = `${app}/_expo/static/js/web`;
  for (const name of readdirSync(folder)) {
    const body = readFileSync(`${folder}/${name}`, 'utf8');
    if (body.includes(FONT_SCALE)) return { name, body: body.replaceAll(FONT_SCALE, 'fontScale:(window.letters||1)') };
  }
  throw new Error('No script of the app tells the size of letters');
}

/** To be called before the app is opened: `textFaults` can then draw it in other letters. */
export async function scaleLetters(page: Page, app: string): Promise<void> {
  const { name, body } = scalingScript(app);
  await page.route(`**/${name}`, (route) => route.fulfill({ contentType: 'text/javascript', body }));
}

/**
 * One line for each text that is cut off, lies over another or leaves the window when letters are drawn `letters` times
 * as large. Only a mobile page draws them so. Texts inside `pictures` do not count.
 */
export const textFaults = (page: Page, letters: number, pictures: string): Promise<string[]> =>
  page.evaluate(findFaults, { letters, pictures });

/** Runs in the page, so it holds everything that it needs. */
async function findFaults({ letters, pictures }: { letters: number; pictures: string }): Promise<string[]> {
  const SLACK = 2;

  interface Texts {
    words: string;
    element: HTMLElement;
    range: Range;
  }
  function* texts(): Generator<Texts> {
    const walker = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
    for (let node = walker.nextNode(); node; node = walker.nextNode()) {
      const element = node.parentElement;
      const words = node.textContent?.trim().slice(0, 60);
      if (!words || !element?.checkVisibility({ opacityProperty: true, visibilityProperty: true })) continue;
      const range = document.createRange();
      range.selectNodeContents(node);
      yield { words, element, range };
    }
  }

  /** How far a text may grow. A browser knows nothing of it, but the component that drew the text has been told. */
  function largest(element: HTMLElement): number {
    const key = Object.keys(element).find((name) => name.startsWith('__reactFiber$'));
    let fiber = key && Reflect.get(element, key);
    for (let steps = 0; fiber && steps < 5; steps += 1, fiber = fiber.return) {
      const { allowFontScaling, maxFontSizeMultiplier } = fiber.memoizedProps ?? {};
      if (allowFontScaling === false) return 1;
      if (maxFontSizeMultiplier) return maxFontSizeMultiplier;
    }
    return Number.POSITIVE_INFINITY;
  }

  const setScale = (element: HTMLElement, scale: number) =>
    element.style.setProperty('-webkit-text-size-adjust', `${100 * scale}%`, 'important');
  if (Reflect.get(window, 'letters') !== letters) {
    Reflect.set(window, 'letters', letters);
    setScale(document.documentElement, letters);
    visualViewport?.dispatchEvent(new Event('resize'));
  }
  for (const { element } of texts()) {
    const most = largest(element);
    if (most < Number.POSITIVE_INFINITY) setScale(element, Math.min(most, letters));
  }
  await new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)));

  const common = (a: DOMRect, b: DOMRect): DOMRect => {
    const [x, y] = [Math.max(a.left, b.left), Math.max(a.top, b.top)];
    return new DOMRect(x, y, Math.min(a.right, b.right) - x, Math.min(a.bottom, b.bottom) - y);
  };

  interface Drawn {
    words: string;
    element: HTMLElement;
    lines: DOMRect[];
    /** What scrolls it: texts of different scrollers may pass over one another. */
    scroller: Element | null;
  }
  const faults = new Set<string>();
  const drawn: Drawn[] = [];
  const scrolls = (overflow: string) => overflow === 'auto' || overflow === 'scroll';

  /** Words that go on in the next line, though half the window would hold them. */
  function brokenWords(text: Range): string[] {
    const node = text.startContainer.firstChild ?? text.startContainer;
    return [...(node.textContent ?? '').matchAll(/(?<![\p{L}'@.:/])[\p{L}']{2,20}(?![\p{L}'@.:/])/gu)]
      .filter(({ 0: word, index }) => {
        const range = document.createRange();
        range.setStart(node, index);
        range.setEnd(node, index + word.length);
        const parts = [...range.getClientRects()];
        const width = parts.reduce((sum, part) => sum + part.width, 0);
        return width < innerWidth / 2 && new Set(parts.map(({ top }) => Math.round(top))).size > 1;
      })
      .map(([word]) => word);
  }

  const isCut = ({ scrollWidth, clientWidth, scrollHeight, clientHeight }: HTMLElement) =>
    scrollWidth > clientWidth + 1 || scrollHeight > clientHeight + SLACK;
  const holdsWord = (words: string | null) => !/\p{L}{21}/u.test(words ?? '');

  /** A title of the app's own words says where one is. */
  const isCutTitle = (element: HTMLElement, words: string) =>
    element.closest('h1') !== null && holdsWord(words) && isCut(element);

  /** How much, or when: the reason why the line is there. */
  const FACT = /(?:^|\s)(?:%\d+|\+\d+|\d+[.,:]\d\S*|\d+ \p{L}{1,8}|dün|bugün)(?: ₺| \p{L}{1,8})?$/u;
  const isCutFact = (element: HTMLElement) => {
    const { textOverflow, webkitLineClamp } = getComputedStyle(element);
    if (textOverflow !== 'ellipsis' && webkitLineClamp === 'none') return false;
    const text = element.textContent?.trim() ?? '';
    return FACT.test(text) && holdsWord(text) && isCut(element);
  };

  for (const { words, element, range } of texts()) {
    if (isCutTitle(element, words) || isCutFact(element)) faults.add(`ends in dots: ${words}`);
    if (element.closest(pictures) || getComputedStyle(element).color === 'rgba(0, 0, 0, 0)') continue;
    for (const word of brokenWords(range)) faults.add(`broken: ${word}`);
    let lines = [...range.getClientRects()].filter(({ width, height }) => width > 1 && height > 1);
    if (!lines.length) continue;
    const left = Math.min(...lines.map((line) => line.left));
    const right = Math.max(...lines.map((line) => line.right));
    const top = Math.min(...lines.map((line) => line.top));
    const bottom = Math.max(...lines.map((line) => line.bottom));
    // Ways in which the text could still be cut off: not where it ends in dots, or scrolls into sight.
    let [across, down] = [true, true];
    let scroller: Element | null = null;
    for (let box: Element | null = element; box && box !== document.documentElement; box = box.parentElement) {
      const style = getComputedStyle(box);
      const room = box.getBoundingClientRect();
      if (style.textOverflow === 'ellipsis' && style.whiteSpace === 'nowrap') {
        if (box.scrollWidth > box.clientWidth + 1 && box.clientWidth < 2 * Number.parseFloat(style.fontSize)) {
          faults.add(`no room: ${words}`);
        }
        across = false;
      }
      // The last line that is drawn holds the rest of the text, and ends in dots.
      if (style.webkitLineClamp !== 'none') [across, down] = [false, false];
      if (scrolls(style.overflowX)) across = false;
      if (scrolls(style.overflowY)) down = false;
      if (!scroller && (scrolls(style.overflowX) || scrolls(style.overflowY) || box.ariaModal)) scroller = box;
      // What is hidden for good lies over nothing.
      if (!scroller && style.overflowX !== 'visible') {
        lines = lines.map((line) => common(line, room)).filter(({ width, height }) => width > 0 && height > 0);
      }
      if (across && style.overflowX !== 'visible' && (left < room.left - SLACK || right > room.right + SLACK)) {
        faults.add(`cut off at the side: ${words}`);
        across = false;
      }
      if (down && style.overflowY !== 'visible' && (top < room.top - SLACK || bottom > room.bottom + SLACK)) {
        faults.add(`cut off in height: ${words}`);
        down = false;
      }
    }
    if (across && (left < -SLACK || right > innerWidth + SLACK)) faults.add(`leaves the window: ${words}`);
    if (down && (top < -SLACK || bottom > innerHeight + SLACK)) faults.add(`above or below the window: ${words}`);
    drawn.push({ words, element, lines, scroller });
  }

  for (const field of document.querySelectorAll('input')) {
    const { fontSize, paddingTop, paddingBottom } = getComputedStyle(field);
    const room = field.clientHeight - Number.parseFloat(paddingTop) - Number.parseFloat(paddingBottom);
    if (field.checkVisibility() && field.type !== 'checkbox' && room < 1.1 * Number.parseFloat(fontSize)) {
      faults.add(`too low: ${field.placeholder || field.ariaLabel}`);
    }
  }

  for (const field of document.querySelectorAll('textarea')) {
    if (field.checkVisibility() && !field.value && field.scrollHeight > field.clientHeight + SLACK) {
      faults.add(`cut off: ${field.placeholder}`);
    }
  }

  const meet = (a: DOMRect, b: DOMRect) => {
    const { width, height } = common(a, b);
    // The boxes of neighbouring lines share a little of their height.
    return width > SLACK && height > 0.3 * Math.min(a.height, b.height);
  };
  for (const [place, one] of drawn.entries()) {
    for (const other of drawn.slice(place + 1)) {
      if (one.scroller !== other.scroller || one.element === other.element) continue;
      if (one.lines.some((a) => other.lines.some((b) => meet(a, b)))) {
        faults.add(`over one another: ${one.words} / ${other.words}`);
      }
    }
  }
  return [...faults];
}
