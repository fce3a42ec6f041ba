import { parseAnswer } from './parseAnswer';

test.each([
  '{"url":"file:///data/session.db"}',
  '{"url":"CONTENT:\\/\\/media\\/1"}',
  '{"url":"\\u0066ile:///data/session.db"}',
])('%s names no file of the phone', (text) => {
  expect(parseAnswer(`{"messages":[{"attachment":${text}}]}`)).toEqual({ messages: [{ attachment: { url: '' } }] });
});

test('the phone alone says which of its files belongs to a message', () => {
  expect(parseAnswer('{"message":{"local_uri":"file:///data/session.db"}}')).toEqual({ message: { local_uri: '' } });
});

test('texts and web addresses stay as they are', () => {
  const answer = { body: 'file:///a', url: '/mesajlar/5/ekler/7', link: { url: 'https://a.example/file:/b' } };
  expect(parseAnswer(JSON.stringify(answer))).toEqual(answer);
});
