/*
 * Tests the note sheet when colleagues write about the same guest, when the guest changes and when
 * a request gets lost. The sheet helper builds it for a given guest and note, and rendering it
 * again with other values plays the part of newer table data. Of the two mocks, one answers the
 * read of the table that comes before a save, and the other the save itself.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { ApiError } from '@/api/errors';
import type { TableAnswer, TableGuest } from '@/api/records/restaurant';
import { useToast } from '@/services/toastStore';
import { GuestNoteSheet } from './GuestNoteSheet';

const mockRead = jest.fn();
const mockSave = jest.fn();
// Jest lifts this call above the constants, and its factory may refer to them only because their
// names begin with "mock". They are read when getApi is called, by which time they are set.
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ waiterTable: mockRead, waiterGuestNote: mockSave }) }));

const sheet = (id: number, note: string | null) => (
  <SafeAreaProvider>
    <GuestNoteSheet
      visible
      onClose={() => {}}
      guest={{ id, name: 'Selin', note } as TableGuest}
      place={{ tenant: null, branch: 3, code: 'A1' }}
    />
  </SafeAreaProvider>
);
/**
 * The selector keeps other elements with the same label out of the match.
 */
const field = () => screen.getByLabelText<HTMLTextAreaElement>('Ekip notu', { selector: 'textarea' });

test("what a waiter writes about a guest outlives a colleague's newer note, but not the guest", () => {
  const { rerender } = render(sheet(1, 'Cam kenarı'));
  expect(field().value).toBe('Cam kenarı');
  fireEvent.change(field(), { target: { value: 'Cam kenarı, fıstık alerjisi' } });
  rerender(sheet(1, 'Bebek sandalyesi'));
  expect(field().value).toBe('Cam kenarı, fıstık alerjisi');
  expect(screen.getByText(/“Bebek sandalyesi”/)).toBeTruthy();
  // Another id ends the edit, so the field falls back to the new guest's note, and null is shown
  // as empty.
  rerender(sheet(2, null));
  expect(field().value).toBe('');
});

test("a colleague's note of a moment ago is shown before it is replaced", async () => {
  const colleagues = { guest: { id: 1, note: 'Fıstık alerjisi' } as TableGuest };
  mockRead.mockResolvedValue({ table: colleagues } as TableAnswer);
  mockSave.mockResolvedValue(colleagues);
  const { rerender } = render(sheet(1, null));
  fireEvent.change(field(), { target: { value: 'Cam kenarı' } });
  // Saving first reads the table, so act has to wait for promises as well as for the click.
  const save = () => act(async () => fireEvent.click(screen.getByText('Kaydet')));
  await save();
  // The table's note is neither the empty one on screen nor the typed one, so nothing may be sent
  // yet.
  expect(mockSave).not.toHaveBeenCalled();
  rerender(sheet(1, 'Fıstık alerjisi'));
  expect(screen.getByText(/“Fıstık alerjisi”/)).toBeTruthy();
  // The colleague's note is now the one on screen, so the same press goes through and replaces it.
  await save();
  expect(mockSave).toHaveBeenCalledWith('A1', 'Cam kenarı', 3);
});

test('a note whose request got lost is saved all the same', async () => {
  const guest = { id: 1, note: null } as TableGuest;
  mockRead.mockResolvedValue({ table: { guest } } as TableAnswer);
  // Drops the calls and the answer left by the test before, so that the count of 2 below belongs
  // to this test.
  mockSave.mockReset();
  mockSave.mockRejectedValueOnce(new ApiError('', 0, 'network')).mockResolvedValue({ guest });
  render(sheet(1, null));
  fireEvent.change(field(), { target: { value: 'Cam kenarı' } });
  await act(async () => fireEvent.click(screen.getByText('Kaydet')));
  await waitFor(() => expect(mockSave).toHaveBeenCalledTimes(2), { timeout: 3000 });
  expect(mockSave.mock.calls).toEqual(Array(2).fill(['A1', 'Cam kenarı', 3]));
  // The lost first attempt must not reach the waiter as a message.
  expect(useToast.getState().current).toBeNull();
});
