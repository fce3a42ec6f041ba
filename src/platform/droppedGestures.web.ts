// @ts-expect-error The package has types for its entry only.
import GestureRelations from 'react-native-gesture-handler/lib/module/web/tools/InteractionManager';

// In a browser the package keeps these relations for every gesture there ever was, and each message has two gestures.
export function forgetGestures(tags: readonly number[]): void {
  for (const tag of tags) GestureRelations.instance.dropRelationsForHandlerWithTag(tag);
}
