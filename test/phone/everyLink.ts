// Takes the place of `src/shell/appLinks.ts` in the tests' bundle.
import { redirectSystemPath as byTheRules } from '../../src/shell/appLinks';

const ANY = 'mirelo://ekran/';

/** Lets tests open any screen by its address: "mirelo://ekran/stok/11". Other links go where the app leads them. */
export const redirectSystemPath = (link: { path: string; initial: boolean }): string =>
  link.path.startsWith(ANY) ? `/${link.path.slice(ANY.length)}` : byTheRules(link);
