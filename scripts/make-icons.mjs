// Draws the app's icons: the letter of the logo as a speech bubble on the dark ground. Needs a Chromium.
import { chromium } from '@playwright/test';
import { findChromium } from './chromium.mjs';

const mark = `
  <defs><linearGradient id="g" x1="0" y1="0" x2="1" y2="1">
    <stop offset="0" stop-color="#a78bfa"/><stop offset="1" stop-color="#7c3aed"/></linearGradient></defs>
  <path fill="url(#g)" d="M292 232h440a100 100 0 0 1 100 100v300a100 100 0 0 1-100 100H520L356 868a20 20 0 0 1-32-16V732h-32a100 100 0 0 1-100-100V332a100 100 0 0 1 100-100z"/>
  <path fill="none" stroke="#fff" stroke-width="68" stroke-linecap="round" stroke-linejoin="round" d="M364 600V372l148 148 148-148v228"/>`;

const svg = (inner) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1024 1024" width="100%" height="100%">${inner}</svg>`;
const pictures = [
  { file: 'icon.png', size: 1024, inner: `<rect width="1024" height="1024" fill="#0b0b0f"/>${mark}` },
  { file: 'adaptive-icon.png', size: 1024, inner: `<g transform="translate(205 190) scale(.6)">${mark}</g>` },
  { file: 'favicon.png', size: 64, inner: mark },
];

const browser = await chromium.launch({ executablePath: findChromium() });
for (const { file, size, inner } of pictures) {
  const page = await browser.newPage({ viewport: { width: size, height: size } });
  await page.setContent(`<style>body{margin:0}</style>${svg(inner)}`);
  await page.screenshot({ path: `assets/${file}`, omitBackground: true });
}
await browser.close();
