import type { Attachment } from '@/api/records/chat';
import type { Drawing } from './demoDrawings';

const DRAWN = 'data:image/svg+xml;utf8,';
const WIDTH = 800;
const HEIGHT = 600;

/** A picture that needs no server: its address holds the whole drawing. */
export function demoImage(from: string, to: string, label: string, drawing: Drawing = ''): string {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}" viewBox="0 0 ${WIDTH} ${HEIGHT}">
<defs><linearGradient id="g" x1="0" y1="0" x2="1" y2="1"><stop offset="0" stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs>
<rect width="${WIDTH}" height="${HEIGHT}" fill="url(#g)"/>
<circle cx="610" cy="170" r="120" fill="#fff" opacity="0.12"/>
<circle cx="180" cy="460" r="190" fill="#000" opacity="0.12"/>
${drawing}
<text x="48" y="548" font-family="sans-serif" font-size="44" font-weight="700" fill="#fff" opacity="0.9">${label}</text>
</svg>`;
  return DRAWN + encodeURIComponent(svg.replaceAll('\n', ''));
}

/** The address as every picture view can load it: the phone's takes the content of an address for Base64. */
export function shownAddress(address: string): string {
  if (!address.startsWith(DRAWN)) return address;
  const bytes = address
    .slice(DRAWN.length)
    .replace(/%([0-9A-F]{2})/g, (_, hex) => String.fromCharCode(parseInt(hex, 16)));
  return `data:image/svg+xml;base64,${btoa(bytes)}`;
}

export const imageAtt = (id: number, url: string): Attachment => ({
  id,
  kind: 'image',
  url,
  thumb: url,
  mime: 'image/svg+xml',
  size: 48_000,
  name: null,
  width: WIDTH,
  height: HEIGHT,
  duration_ms: null,
});
