import { pass } from '@test/callFixture';
import { answerGroupCalls, enter, groupView } from '@test/groupCallFixture';
import { act, render } from '@testing-library/react';
import { router } from 'expo-router';
import GroupCallScreen from './GroupCallScreen';
import { groupCalls } from './group/groupCallEngine';

jest.mock('@/platform/webrtc', () => require('@test/fakeWebrtc'));
jest.mock('@/platform/callSound', () => require('@test/fakeCallSound'));
jest.mock('@/chat/engine/conversations/conversationList', () => ({ useConversations: () => ({}) }));
jest.mock('./group/screen/GroupLayout', () => ({ GroupLayout: () => 'call' }));
jest.mock('./group/screen/JoinOffer', () => ({ JoinOffer: () => 'offer' }));
jest.mock('expo-router', () => ({
  router: { push: jest.fn(), back: jest.fn(), canGoBack: () => true },
  useRoute: () => ({ params: { conv: '3' } }),
  useIsFocused: () => true,
}));

answerGroupCalls();

test('whoever has left a call is not offered to join while its screen leaves, but the next time', async () => {
  await enter();
  const screen = render(<GroupCallScreen />);
  act(() => groupCalls.leave());
  await act(() => pass(1400));
  expect(router.back).toHaveBeenCalledTimes(1);
  expect(screen.container.textContent).toBe('call');
  screen.unmount();
  expect(groupView().phase).toBe('idle');
});
