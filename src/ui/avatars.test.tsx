import { act, fireEvent, render, screen } from '@testing-library/react';
import { retryUnanswered } from '@/api/serverCache';
import { Avatar } from './avatars';
import { TenantLogo } from './tenantLogos';

jest.mock('@/api/apiFactory', () => ({
  getApi: () => ({ fileSource: (uri: string) => ({ uri: `https://mirelo.example${uri}`, headers: {} }) }),
}));
jest.mock('expo-image', () => ({
  Image: ({ source, onError }: { source: { uri: string }; onError: () => void }) => (
    <img alt="" src={source.uri} onError={onError} />
  ),
}));

const photo = () => screen.queryByRole('presentation')?.getAttribute('src') ?? null;
const fail = () => fireEvent.error(screen.getByRole('presentation'));

test('a photo that fails gives way to the initials until its address changes', () => {
  const { rerender, container } = render(<Avatar name="ışıl ince" uri="/a.jpg" />);
  expect(photo()).toBe('https://mirelo.example/a.jpg');
  fail();
  expect(photo()).toBeNull();
  expect(container.textContent).toBe('Iİ');
  rerender(<Avatar name="ışıl ince" uri="/a.jpg" online />);
  expect(photo()).toBeNull();
  rerender(<Avatar name="ışıl ince" uri="/b.jpg" />);
  expect(photo()).toBe('https://mirelo.example/b.jpg');
});

test('a photo that has failed in one row is left alone in the next, until the line is whole again', async () => {
  const row = (key: string) => <Avatar key={key} name="Deniz" uri="/deniz.jpg" />;
  const { rerender } = render(row('a'));
  fail();
  rerender(row('b'));
  expect(photo()).toBeNull();
  await act(retryUnanswered);
  expect(photo()).not.toBeNull();
  fail();
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 61_000);
  rerender(row('c'));
  expect(photo()).not.toBeNull();
  clock.mockRestore();
});

test('groups never show a photo', () => {
  render(<Avatar kind="group" name="Mutfak" uri="/a.jpg" />);
  expect(photo()).toBeNull();
});

test('a business without a usable logo shows two letters, or a question mark', () => {
  const { rerender, container } = render(<TenantLogo initials="KKA" logoUrl="/logo.png" />);
  fail();
  expect(container.textContent).toBe('KK');
  rerender(<TenantLogo initials="" />);
  expect(container.textContent).toBe('?');
});
