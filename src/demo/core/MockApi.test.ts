/*
 * Checks at run time that the demo has a function for each one found among `RealApi`'s own
 * properties; a failure lists the missing names.
 */
import { RealApi } from '@/api/realApi';
import { MockApi } from './MockApi';

test('answers every operation that the server client has', () => {
  const real = new RealApi({ server: 'https://a.example', appVersion: '1', getToken: () => null });
  const operations = Object.entries(real).flatMap(([name, value]) => (typeof value === 'function' ? [name] : []));
  const demo = new MockApi();
  expect(operations.filter((name) => typeof demo[name as keyof MockApi] !== 'function')).toEqual([]);
});
