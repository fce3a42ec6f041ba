/*
 * Checks what a tap on a song card leads to: the player's address in the sheet, and from there the
 * song's own page. The second test hands the card addresses that are not web pages and expects
 * neither to be loaded or opened.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import type { MusicTrack } from '@/api/records/community';
import { openAddress } from '@/platform/links';
import { MusicCard } from './musicCard';

jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));
jest.mock('@/platform/links', () => ({ openAddress: jest.fn(async () => {}) }));
jest.mock('@/platform/webPage', () => ({
  // Prints the address it is given, so that a test can read it as text.
  WebPage: ({ source }: { source: { uri: string } }) => <p>{source.uri}</p>,
}));

const track: MusicTrack = {
  provider: 'spotify',
  id: 'a',
  title: 'Sessiz Gemi',
  artist: '',
  cover: null,
  url: 'https://muzik.test/a',
  embed: 'https://muzik.test/calar/a',
};
const tap = (name: string) => fireEvent.click(screen.getByRole('button', { name }));

test('plays a song in its sheet, or opens its page', () => {
  render(<MusicCard music={track} />);
  tap('Şarkı: Sessiz Gemi. Dinlemek için dokun');
  expect(screen.getByText('https://muzik.test/calar/a?utm_source=generator&theme=0')).toBeTruthy();
  tap('Spotify’da aç');
  expect(openAddress).toHaveBeenCalledWith(track.url);
});

test('opens nothing but web pages', () => {
  // `embed` fails the card's check, so the tap falls through to `url`, which must not reach
  // `openAddress` either.
  render(<MusicCard music={{ ...track, embed: 'javascript:alert(1)', url: 'market://a' }} />);
  tap('Şarkı: Sessiz Gemi. Dinlemek için dokun');
  expect(screen.queryByText(/javascript/)).toBeNull();
  // Names the address because the mock is not cleared here and may still hold the call of the test
  // before.
  expect(openAddress).not.toHaveBeenCalledWith('market://a');
});
