import { readFileSync } from 'node:fs';
import { FileAnswer, type HttpCore } from '../core.ts';
import { drawPicture } from './pictures.ts';

/** Pictures below this address want the token. */
export const MEDIA = '/api/mobile/v1/community/media';

/** The picture of a name like "12-540x675.png". */
export function drawnPicture(name: string): FileAnswer | null {
  const [seed, width, height] = /^(\d+)-(\d+)x(\d+)\.png$/.exec(name)?.slice(1).map(Number) ?? [];
  return seed && width && height ? new FileAnswer(drawPicture(seed, width, height), 'image/png') : null;
}

const page = (body: string) =>
  new FileAnswer(
    Buffer.from(`<!doctype html><meta name="viewport" content="width=device-width"><body>${body}`),
    'text/html; charset=utf-8',
  );

/** What lies beside the API: public pictures, the map's tiles, the song player and the photo editor. */
export function addOpenFiles(core: HttpCore): void {
  core.openFile('/gorsel/{}', ([name = '']) => drawnPicture(name) ?? page('Yok'));
  // Neighbouring tiles have colours of their own, which shows a wrong place at once.
  core.openFile('/harita/{}/{}/{}.png', ([z, x, y]) => {
    const seed = Number(z) + Number(x) * 3 + Number(y) * 5 + 1;
    return new FileAnswer(drawPicture(seed, 256, 256), 'image/png');
  });
  core.openFile('/muzik/calar/{}', ([id]) => page(`<button>Çal</button> ${id}`));
  core.openFile('/muzik/{}', ([id]) => page(`Şarkı ${id}`));
  core.openFile('/menu/{}', ([slug]) => page(`${slug}: menü`));
  core.openFile('/foto-duzenle', () => {
    const editor = readFileSync('test/server/community/photoEditor.html');
    return new FileAnswer(editor, 'text/html; charset=utf-8');
  });
}
