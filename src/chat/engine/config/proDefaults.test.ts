import { effectivePro, PRO_DEFAULTS } from './proDefaults';

test('the server’s block lies over the defaults, and the assistant’s over its own', () => {
  expect(effectivePro(undefined)).toBeNull();
  expect(effectivePro({ sounds: ['default', 'bell'] })).toEqual({ ...PRO_DEFAULTS, sounds: ['default', 'bell'] });
  expect(effectivePro({ kio: { available: true } })?.kio).toMatchObject({
    available: true,
    langs: [],
    hourly_limit: 30,
  });
  expect(PRO_DEFAULTS.kio.available).toBe(false);
});
