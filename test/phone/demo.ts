/** Whoever is signed in to the demo has this number. */
const ME = 12;
const PEOPLE = {
  owner: { user: { id: ME, name: 'Deniz Korkmaz', role: 'admin' }, account: { type: 'business' } },
  private: { user: { id: ME, name: 'Ece Yalman', role: 'personal' }, account: { type: 'personal' } },
};

/** What the demo has left on the phone of somebody who has signed in before. */
export const demoOf = (who: keyof typeof PEOPLE): Record<string, string> => ({
  session: JSON.stringify({ state: { server: 'demo', demo: true, me: PEOPLE[who] }, version: 0 }),
  // The welcome step would open over the test.
  [`onboarding.done.demo.${ME}`]: '1',
});

/** Opens any screen of the tests' bundle. */
export const linkTo = (address: string): string => `mirelo://ekran${address}`;
