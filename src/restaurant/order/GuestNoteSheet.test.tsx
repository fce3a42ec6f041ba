import { fireEvent, render, screen } from '@testing-library/react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import type { TableGuest } from '@/api/records/restaurant';
import { GuestNoteSheet } from './GuestNoteSheet';

const sheet = (id: number, note: string | null) => (
  <SafeAreaProvider>
    <GuestNoteSheet
      visible
      onClose={() => {}}
      guest={{ id, name: 'Selin', note } as TableGuest}
      code="A1"
      branch={3}
      onSaved={() => {}}
    />
  </SafeAreaProvider>
);
const field = () => screen.getByLabelText<HTMLTextAreaElement>('Ekip notu', { selector: 'textarea' });

test("what a waiter writes about a guest outlives a colleague's newer note, but not the guest", () => {
  const { rerender } = render(sheet(1, 'Cam kenarı'));
  expect(field().value).toBe('Cam kenarı');
  fireEvent.change(field(), { target: { value: 'Cam kenarı, fıstık alerjisi' } });
  rerender(sheet(1, 'Bebek sandalyesi'));
  expect(field().value).toBe('Cam kenarı, fıstık alerjisi');
  expect(screen.getByText(/“Bebek sandalyesi”/)).toBeTruthy();
  rerender(sheet(2, null));
  expect(field().value).toBe('');
});
