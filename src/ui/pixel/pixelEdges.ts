const BOX = /M(\S+) (\S+)h([\d.]+)v([\d.]+)h-[\d.]+z/g;

const snapped = new Map<number, Map<string, string>>();

/**
 * Path data of boxes with all edges on whole device pixels, at `scale` device pixels per unit. Otherwise the phone
 * would blur the edges.
 */
export function onDevicePixels(d: string, scale: number): string {
  const done = snapped.get(scale) ?? new Map<string, string>();
  snapped.set(scale, done);
  let result = done.get(d);
  if (result === undefined) {
    const snap = (v: number) => Math.round(v * scale) / scale;
    result = d.replace(BOX, (_, x, y, w, h) => {
      const [left, top] = [snap(+x), snap(+y)];
      const [width, height] = [snap(+x + +w) - left, snap(+y + +h) - top];
      return `M${left} ${top}h${width}v${height}h${-width}z`;
    });
    done.set(d, result);
  }
  return result;
}
