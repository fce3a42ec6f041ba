// Draws the app's icons: the three bars of the logo (`src/ui/logo.tsx`). Needs a Chromium.
import { chromium } from '@playwright/test';
import { findChromium } from './chromium.mjs';

const bars = [
  { x: 6, y: 9, from: '#c4b5fd', to: '#f5d0fe' },
  { x: 18, y: 26, from: '#7c4dff', to: '#d946ef' },
  { x: 6, y: 43, from: '#4f1dd8', to: '#8b5cf6' },
];
const logo = bars
  .map(
    ({
      x,
      y,
      from,
      to,
    }) => `<linearGradient id="g${y}"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/>
      </linearGradient><rect x="${x}" y="${y}" width="40" height="12" rx="6" fill="url(#g${y})"/>`,
  )
  .join('');

const GROUND = '#08080a';

/** `share`: how much of the picture's width the logo takes. Launchers cut the adaptive one to a circle. */
const pictures = [
  { file: 'icon.png', size: 1024, share: 0.66, ground: GROUND },
  { file: 'adaptive-icon.png', size: 1024, share: 0.52 },
  { file: 'splash.png', size: 512, share: 1 },
  { file: 'favicon.png', size: 64, share: 1 },
];

const browser = await chromium.launch({ executablePath: findChromium() });
for (const { file, size, share, ground = 'transparent' } of pictures) {
  const page = await browser.newPage({ viewport: { width: size, height: size } });
  const edge = 64 / share;
  const start = 32 - edge / 2;
  await page.setContent(
    `<body style="margin:0;background:${ground}"><svg viewBox="${start} ${start} ${edge} ${edge}">${logo}</svg>`,
  );
  await page.screenshot({ path: `assets/${file}`, omitBackground: true });
}
await browser.close();
