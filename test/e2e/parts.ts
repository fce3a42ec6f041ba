// Parts of the app's pages, as a person finds them.
import type { Page } from '@playwright/test';

export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

export const heading = (page: Page, name: string | RegExp) => page.getByRole('heading', { name, exact: true });

/** A text of the uppermost screen: those beneath stay in the page. */
export const text = (page: Page, words: string | RegExp) =>
  page.getByText(words, { exact: true }).filter({ visible: true }).last();

export const back = (page: Page) => button(page, 'Geri').last().click();

/** For a click that is a long press. */
export const HOLD = { delay: 800 };

/** The app's main tabs; rows of chips are lists of tabs as well. */
export const tabBar = (page: Page) => page.getByRole('tablist', { name: 'Ana bölümler' });
