import { useState } from 'react';

/** Empties a form with every opening. `opening` is null while it is closed, and names what it is open for. */
export function useFreshInput(opening: string | null, empty: () => void): void {
  const [last, setLast] = useState(opening);
  if (opening === last) return;
  setLast(opening);
  empty();
}
