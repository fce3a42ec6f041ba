import { router } from 'expo-router';

/** An option for every route to a call: each kind of call has one screen, whichever call it shows. */
export const ONE_SCREEN = { dangerouslySingular: (screen: string) => screen };

/** Null for a call that the server has not made yet. */
export const openCall = (id: number | null): void =>
  router.push({ pathname: '/arama/[id]', params: { id: String(id ?? 0) } }, ONE_SCREEN);

/** The key is a conversation's id, or minus the id of a space room. */
export const openGroupCall = (key: number): void =>
  router.push({ pathname: '/grup-arama/[conv]', params: { conv: String(key) } }, ONE_SCREEN);
