import { useRoute } from 'expo-router';

/**
 * The parameters of the route as they were passed. `useLocalSearchParams` decodes them a second time, which breaks
 * texts and addresses with a "%".
 */
export const useRouteTexts = <Name extends string>() => (useRoute().params ?? {}) as Partial<Record<Name, string>>;
