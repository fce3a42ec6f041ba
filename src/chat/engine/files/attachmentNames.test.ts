import { fileNameFor, isPhoto, safeName } from './attachmentNames';

const names: [Partial<Parameters<typeof fileNameFor>[0]>, string][] = [
  [{ kind: 'image', mime: 'image/jpeg' }, 'Mirelo-Fotograf-42.jpg'],
  [{ kind: 'voice', mime: 'audio/mp4' }, 'Mirelo-Sesli-mesaj-42.m4a'],
  [{ mime: 'application/zip' }, 'Mirelo-Belge-42.zip'],
  [{ mime: 'text/csv; charset=utf-8' }, 'Mirelo-Belge-42.csv'],
  [{ mime: 'application/x/../../k' }, 'Mirelo-Belge-42.x'],
  [{ mime: 'application/..' }, 'Mirelo-Belge-42.bin'],
  [{ mime: 'application/%2e%2e' }, 'Mirelo-Belge-42.bin'],
  [{ mime: '' }, 'Mirelo-Belge-42.bin'],
  [{ name: 'rapor:ekim?.xlsx' }, 'rapor_ekim_.xlsx'],
  [{ name: '../../etc/liste' }, '.._.._etc_liste.pdf'],
  [{ name: 'a\tb   c' }, 'a_b c.pdf'],
  [{ name: 'x'.repeat(200) }, `${'x'.repeat(120)}.pdf`],
  [{ name: `${'x'.repeat(119)}😀` }, `${'x'.repeat(119)}.pdf`],
  [{ name: '   ' }, 'dosya.pdf'],
];

test.each(names)('%j is kept as %s', (attachment, name) => {
  expect(fileNameFor({ id: 42, kind: 'file', mime: 'application/pdf', name: null, ...attachment })).toBe(name);
});

test('half a character cannot enter a file’s address', () => {
  expect(() => encodeURIComponent(safeName('a\ud83d b'))).not.toThrow();
});

test('only pictures that a gallery shows are photos', () => {
  expect(isPhoto({ kind: 'image', mime: 'IMAGE/HEIC' })).toBe(true);
  expect(isPhoto({ kind: 'image', mime: 'image/svg+xml' })).toBe(false);
  expect(isPhoto({ kind: 'file', mime: 'image/png' })).toBe(false);
});
