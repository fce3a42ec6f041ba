/*
 * Renders the whole request form over a fake API and checks two things in one pass: which branch
 * the request carries, and when the form asks before it is left.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { queryClient } from '@/api/serverCache';
import { useBizBranch } from '../../core/bizHooks';
import { RequestForm } from './RequestForm';

const mockBranches = { branches: [1, 2].map((id) => ({ id, name: `Şube ${id}`, code: '' })), can_switch: true };
/**
 * Never settles, so the form stays busy after the tap and the last expectation sees it in that
 * state.
 */
const mockCreate = jest.fn((_: { branch_id: number }) => new Promise(() => {}));
const mockAsksWhenLeft = jest.fn();
// Jest lifts these calls above the imports; its Babel plugin lets a factory use outer variables
// only if their names begin with `mock`.
jest.mock('@/api/apiFactory', () => ({
  getApi: () => ({
    branches: async () => mockBranches,
    searchProducts: async () => ({ products: [{ id: 5, name: 'Un', unit: 'kg', category: null }] }),
    createMaterialRequest: mockCreate,
  }),
}));
jest.mock('expo-router', () => ({
  router: {},
  useIsFocused: () => true,
  usePreventRemove: (isOn: boolean) => mockAsksWhenLeft(isOn),
}));
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));

test('a request is for the branch with which its form opened, and may be left while it is being sent', async () => {
  useBizBranch.setState({ branch: 2 });
  render(
    <QueryClientProvider client={queryClient}>
      <RequestForm />
    </QueryClientProvider>,
  );
  const press = (name: string) => act(async () => fireEvent.click(screen.getByText(name)));
  await screen.findByText('Şube 2');
  await press('Tüm ürünleri listele');
  fireEvent.click(await screen.findByText('Un'));
  expect(mockAsksWhenLeft).toHaveBeenLastCalledWith(true);
  // The app's branch changes while the form is open. The body must still carry 2, the branch at
  // opening.
  act(() => useBizBranch.getState().setBranch(1));
  await press('Talebi gönder (1 kalem)');
  expect(mockCreate.mock.lastCall?.[0]).toMatchObject({ branch_id: 2 });
  await waitFor(() => expect(mockAsksWhenLeft).toHaveBeenLastCalledWith(false));
});
