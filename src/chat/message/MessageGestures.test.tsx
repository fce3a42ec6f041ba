import { render } from '@testing-library/react';
import { Text } from 'react-native';
// @ts-expect-error The package has types for its entry only.
import GestureRelations from 'react-native-gesture-handler/lib/module/web/tools/InteractionManager';
import { MessageGestures } from './MessageGestures';

const nextFrame = () => new Promise((wake) => requestAnimationFrame(() => setTimeout(wake)));

test('nothing is left of the gestures of a message that is gone', async () => {
  const known = () =>
    Object.values<unknown>(GestureRelations.instance).map((map) => (map as Map<number, unknown>).size);
  const { unmount } = render(
    <MessageGestures id={1} enabled leaving={false} onReply={() => {}} onDoubleTap={() => {}}>
      <Text>Günaydın</Text>
    </MessageGestures>,
  );
  await nextFrame();
  expect(known()).toEqual([2, 2, 2]);
  unmount();
  expect(known()).toEqual([0, 0, 0]);
});
