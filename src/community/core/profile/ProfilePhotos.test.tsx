/*
 * Checks how taps and the menu key act on the profile photos, with the viewer mocked so that only
 * the request to open it is seen.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { openAvatar } from '../avatarViewer';
import { ProfilePhotos } from './ProfilePhotos';

jest.mock('../avatarViewer', () => ({ openAvatar: jest.fn() }));

const show = (...photos: string[]) =>
  render(<ProfilePhotos profile={{ id: 1, name: 'Ece', avatar: 'https://a/kucuk.png', photos }} />);
/**
 * Looked up anew each time, so the label is read from the current render.
 */
const photo = () => screen.getByRole('button');
const label = () => photo().getAttribute('aria-label');
const opened = () => jest.mocked(openAvatar).mock.lastCall?.[0];

// The mock is shared by the whole module; without this, calls from one test would count in the
// next.
beforeEach(() => jest.mocked(openAvatar).mockClear());

test('a tap leafs through several photos, and the menu key enlarges the one in view', () => {
  show('a', '', 'b', 'c');
  expect(label()).toBe('Profil fotoğrafı 1/3. Sıradakine geç');
  fireEvent.click(photo());
  fireEvent.contextMenu(photo());
  // The first tap moved to index 1 and the menu key left it there; two more taps go to 2 and round
  // to 0.
  expect(opened()).toEqual({ photos: ['a', 'b', 'c'], name: 'Ece', start: 1 });
  fireEvent.click(photo());
  fireEvent.click(photo());
  expect(label()).toBe('Profil fotoğrafı 1/3. Sıradakine geç');
});

test('a single photo is enlarged by a tap, none by nothing', () => {
  const { unmount } = show('a');
  fireEvent.click(photo());
  expect(opened()).toEqual({ photos: ['a'], name: 'Ece', start: 0 });
  // With both renders on screen, `getByRole` would find two buttons and throw.
  unmount();
  show('');
  fireEvent.click(photo());
  expect(openAvatar).toHaveBeenCalledTimes(1);
});
