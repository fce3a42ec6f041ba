import { QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react';
import type { KitchenTicket } from '@/api/records/restaurant';
import { queryClient } from '@/api/serverCache';
import { useTicketStep, useTickets } from './useBoard';

const mockRead = jest.fn();
const mockMove = jest.fn();
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ kitchenTickets: mockRead, kitchenStatus: mockMove }) }));
jest.mock('expo-router', () => ({ useLocalSearchParams: () => ({}) }));

test('a look at the server does not bring a ticket back while it is being moved', async () => {
  const ticket = { id: 1, status: 'ready' } as KitchenTicket;
  mockRead.mockImplementation(async () => ({ tickets: [ticket] }));
  let answer = (_: { ticket: KitchenTicket }) => {};
  mockMove.mockReturnValue(new Promise((resolve) => (answer = resolve)));

  const { result } = renderHook(() => ({ board: useTickets(), step: useTicketStep(ticket) }), {
    wrapper: ({ children }) => <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>,
  });
  const look = () => act(async () => (await result.current.board.refetch()).data?.tickets[0]?.status);
  expect(await look()).toBe('ready');
  act(() => result.current.step.run('served'));
  await waitFor(() => expect(mockMove).toHaveBeenCalled());
  expect(await look()).toBe('served');

  await act(async () => answer({ ticket: { ...ticket, status: 'served' } }));
  await waitFor(() => expect(result.current.step.busy).toBe(false));
  // From now on the server is believed again.
  expect(await look()).toBe('ready');
});
