import { useRoute } from 'expo-router';

/**
 * The parameters of the route as they were passed. The router's usual reading decodes them a second time, which
 * changes every address and every typed text that holds a "%".
 */
export const useRouteTexts = <Name extends string>() => (useRoute().params ?? {}) as Partial<Record<Name, string>>;
