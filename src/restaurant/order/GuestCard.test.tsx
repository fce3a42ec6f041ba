/*
 * Checks the spoken label of the note button, where the note's own full stop meets the one the
 * label adds.
 */
import { render, screen } from '@testing-library/react';
import { GuestCard } from './GuestCard';

test('a note that is a sentence is read out with one full stop', () => {
  const came = { id: 1, name: 'Selin', visits: 2, last_visit: null, avg_spend: null };
  const guest = { ...came, birthday_in: null, favorites: [], last_order: [], note: 'Fındık alerjisi var.' };
  const doing = { canAdd: () => true, onAddUsual() {}, onNote() {}, onDetach() {} };
  render(<GuestCard g={guest} accent="#000000" {...doing} />);
  // getByLabelText throws when nothing matches, so the lookup is itself the assertion.
  screen.getByLabelText('Ekip notu: Fındık alerjisi var. Düzenle');
});
