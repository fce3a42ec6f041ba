import { type MediaStream, streamUrl } from '@/platform/webrtc';

/** A picture in place of a camera's or a screen's. */
export function painted(width: number, height: number, color: string, text: string): string {
  const canvas = document.createElement('canvas');
  Object.assign(canvas, { width, height });
  const pen = canvas.getContext('2d')!;
  const draw = () => {
    pen.fillStyle = color;
    pen.fillRect(0, 0, width, height);
    pen.fillStyle = 'white';
    pen.font = '60px sans-serif';
    pen.fillText(text, 40, height / 2);
  };
  draw();
  // Only a canvas that changes sends its picture to those who come later.
  setInterval(draw, 500);
  return streamUrl(canvas.captureStream() as unknown as MediaStream);
}
