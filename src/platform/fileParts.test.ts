// biome-ignore lint/suspicious/noReactNativeDeepImports: the phone's form, which the test page lacks
globalThis.FormData = require('react-native/Libraries/Network/FormData').default;
const { FileForm } = require('./fileParts.ts') as typeof import('./fileParts');

test('a file arrives under the name that it has on the phone', () => {
  const form = new FileForm();
  const type = 'application/pdf';
  for (const name of ['Ağustos ciro %8.pdf', 'a"b\r\nc.pdf'])
    form.append('file', { uri: 'file:///1', name, type } as never);
  form.append('caption', 'Ağustos');
  expect(form.getParts().map(({ headers }) => headers)).toEqual([
    { 'content-disposition': 'form-data; name="file"; filename="Ağustos ciro %8.pdf"', 'content-type': type },
    { 'content-disposition': 'form-data; name="file"; filename="a%22b%0D%0Ac.pdf"', 'content-type': type },
    { 'content-disposition': 'form-data; name="caption"' },
  ]);
});
