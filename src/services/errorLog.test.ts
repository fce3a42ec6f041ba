import { kv } from '@/api/storage';
import { replaceGlobalErrorHandler } from '@/platform/globalErrors';
import { crashMessage } from './crashMessage';
import { clearErrors, errorsAsText, installGlobalErrorHandler, logError, readErrors, setErrorRoute } from './errorLog';

jest.mock('@/platform/globalErrors', () => ({ replaceGlobalErrorHandler: jest.fn() }));

beforeEach(() => {
  jest.useFakeTimers({ now: Date.parse('2025-01-31T09:15:02.120Z') });
  clearErrors();
  setErrorRoute('');
});
afterEach(() => jest.useRealTimers());

test('the same error within two seconds is kept once', () => {
  logError('js', 'a');
  jest.advanceTimersByTime(1999);
  logError('js', 'a');
  logError('fatal', 'a');
  logError('js', 'a');
  jest.advanceTimersByTime(2000);
  logError('js', 'a');
  expect(readErrors().map((entry) => entry.kind)).toEqual(['js', 'js', 'fatal', 'js']);
});

test('entries are bounded, newest first', () => {
  for (let i = 0; i < 51; i++) logError('js', `error ${i}`);
  logError('update', { message: 'm'.repeat(700), stack: 's'.repeat(5000) });
  const entries = readErrors();
  expect(entries).toHaveLength(50);
  expect(entries[0]!.message).toHaveLength(600);
  expect(entries[0]!.stack).toHaveLength(4000);
  expect(entries.at(-1)!.message).toBe('error 2');
});

test.each([
  [null, 'Bilinmeyen hata'],
  ['text', 'text'],
  [new Error('boom'), 'boom'],
  [{ message: null }, '[object Object]'],
  [42, '42'],
])('%p is logged as %s', (error, message) => {
  logError('js', error, { stack: '' });
  expect(readErrors()).toEqual([{ at: '2025-01-31T09:15:02.120Z', kind: 'js', message }]);
});

test('a damaged log starts anew', () => {
  kv.set('errors.log', '{"a":1}');
  expect(readErrors()).toEqual([]);
  logError('js', 'a');
  expect(readErrors()).toHaveLength(1);
});

test('the log as a text for support', () => {
  setErrorRoute('/sohbet/42');
  logError('render', 'broken', { stack: Array.from({ length: 13 }, (_, i) => `line ${i}`).join('\n') });
  const lines = errorsAsText(readErrors(), 'Mirelo 2.0.0').split('\n');
  expect(lines.slice(0, 4)).toEqual(['Mirelo 2.0.0', '', '[2025-01-31T09:15:02.120Z] RENDER @ /sohbet/42', 'broken']);
  expect(lines.slice(-2)).toEqual(['line 11', '']);
  expect(errorsAsText([], 'Mirelo')).toBe('Mirelo\n');
});

test('uncaught errors are logged; a fatal one is told to the user, once installed', () => {
  const onFatal = jest.fn(() => {
    throw new Error('no toast yet');
  });
  installGlobalErrorHandler(onFatal);
  installGlobalErrorHandler(jest.fn());
  expect(replaceGlobalErrorHandler).toHaveBeenCalledTimes(1);
  const handler = jest.mocked(replaceGlobalErrorHandler).mock.calls[0]![0];
  handler(new Error('small'), false);
  handler(new Error('big'), true);
  expect(onFatal.mock.calls).toEqual([['big']]);
  expect(readErrors().map(({ kind, message }) => [kind, message])).toEqual([
    ['fatal', 'big'],
    ['js', 'small'],
  ]);
});

test.each([
  ['\r\nthread=main\r\n  java.lang.Error\r\n', '  java.lang.Error'],
  ['thread=main\n \n', 'Yerel çökme'],
  ['', 'Yerel çökme'],
])('the crash report %j reads %j', (report, message) => {
  expect(crashMessage(report)).toBe(message);
});
