import { anyPost } from '@test/communityFixtures';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { router } from 'expo-router';
import type { CommunityPost, PostMedia } from '@/api/records/community';
import { queryClient } from '@/api/serverCache';
import { CK } from '../communityKeys';
import { usePostPatches } from '../communityStores';
import { GridCell } from './gridCell';

jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));

const photo = (alt: string): PostMedia => ({ id: 1, url: '/a.png', thumb: '/a-small.png', alt });
const long = 'Bugün *deniz* çok güzel. '.repeat(9);

beforeEach(() => queryClient.clear());

test.each<[string, Partial<CommunityPost>, string]>([
  ['its photo’s description', { media: [photo(' Gün doğumu ')], caption: 'Sahil' }, 'Gönderi: Gün doğumu'],
  ['its text', { media: [photo(' ')], caption: 'Sahil *bugün*' }, 'Gönderi: Sahil bugün'],
  ['the beginning of a long text', { caption: long }, `Gönderi: ${long.replaceAll('*', '').slice(0, 80)}`],
  ['nothing else', {}, 'Gönderi: Gönderi'],
])('a screen reader names a post by %s', (_name, fields, label) => {
  render(<GridCell post={anyPost(1, { media: [], caption: '', ...fields })} size={118} />);
  expect(screen.getByRole('button').getAttribute('aria-label')).toBe(label);
});

test('a cell opens its post at once, and keeps a newer copy', () => {
  render(<GridCell post={anyPost(1, { caption: 'Eski' })} size={118} />);
  fireEvent.click(screen.getByRole('button'));
  expect(router.push).toHaveBeenCalledWith('/topluluk/p/1');
  expect(queryClient.getQueryData(CK.post(1))).toMatchObject({ caption: 'Eski' });

  queryClient.setQueryData(CK.post(1), anyPost(1, { caption: 'Yeni' }));
  fireEvent.click(screen.getByRole('button'));
  expect(queryClient.getQueryData(CK.post(1))).toMatchObject({ caption: 'Yeni' });
});

test('a deleted post leaves its place empty', () => {
  const { container } = render(<GridCell post={anyPost(1)} size={118} />);
  act(() => usePostPatches.getState().remove(1));
  expect(screen.queryByRole('button')).toBeNull();
  expect(container.firstElementChild).toBeTruthy();
});
