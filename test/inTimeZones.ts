declare const setTimeZone: (zone: string) => void;

/** Runs the tests in Istanbul, where the app is at home, and in a zone with other days and with summer time. */
export function inTimeZones(tests: () => void): void {
  describe.each([
    ['Europe/Istanbul', -180],
    ['America/New_York', 300],
  ])('in %s', (zone, winterOffset) => {
    // Once for the dates in the tables of cases, which are made before any test runs, and once for the tests.
    setTimeZone(zone);
    beforeAll(() => {
      setTimeZone(zone);
      expect(new Date(2024, 0, 1).getTimezoneOffset()).toBe(winterOffset);
    });
    tests();
  });
}
