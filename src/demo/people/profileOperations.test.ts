import { inDemo, startDemo } from '@test/demo';
import { MockApi } from '../MockApi';
import { OWNER } from '../personas';

beforeEach(startDemo);

test('a display name can be changed five times a day', async () => {
  const demo = new MockApi();
  const rename = (display_name: string | null) => inDemo(demo.updateProfile({ display_name }));
  for (const name of ['Bir', 'İki', 'Üç', 'Dört']) await rename(name);
  expect(await rename(null)).toMatchObject({ chat_name: OWNER.name, display_name_changes_left: 0 });
  expect(await rename('  ')).toMatchObject({ display_name: null });
  await expect(rename('Altı')).rejects.toMatchObject({ fields: { display_name: [expect.stringContaining('5 kez')] } });
  await jest.advanceTimersByTimeAsync(86_400_000);
  expect(await rename('Altı')).toMatchObject({ chat_name: 'Altı', display_name_changes_left: 4 });
});

test('a refused name changes nothing else', async () => {
  const demo = new MockApi();
  const changes = { display_name: 'Mirelo Destek', nick_only: true, bio: 'Yeni' };
  await expect(inDemo(demo.updateProfile(changes))).rejects.toMatchObject({ status: 422 });
  expect(await inDemo(demo.profile())).toMatchObject({ chat_name: OWNER.firstName, nick_only: false });
  expect((await inDemo(demo.profile())).bio).not.toBe('Yeni');
  const hidden = await inDemo(demo.updateProfile({ nick_only: true }));
  expect(hidden).toMatchObject({ chat_name: `@${OWNER.username}`, display_name_changes_left: 5 });
});

test('badges: what is hidden leaves the showcase, and nobody shows what they do not hold', async () => {
  const demo = new MockApi();
  const choose = (showcase: string[], hidden: string[] = []) => inDemo(demo.setMyBadges({ showcase, hidden }));
  const four = ['owner', 'early', 'seller', 'veteran'];
  await expect(choose([...four, 'admin'])).rejects.toMatchObject({ message: 'Bu rozet sizde yok.' });
  await expect(choose(four)).rejects.toMatchObject({ message: 'Vitrinde en fazla 3 rozet olabilir.' });
  const chosen = await choose(['developer', 'owner'], ['developer', 'developer']);
  expect(chosen).toMatchObject({ showcase: ['owner'], hidden: ['developer'] });
  expect(chosen.badges.filter((badge) => badge.hidden).map((badge) => badge.key)).toEqual(['developer']);
});

test.each([
  ['ab', false, 'En az 3 karakter'],
  ['@ab', true, 'Kullanılabilir'],
  ['root', false, 'Bu kullanıcı adı alınmış'],
])('the username "%s" is looked up', async (username, ok, message) => {
  expect(await inDemo(new MockApi().checkUsername(username))).toEqual({ username, ok, message });
});

test('a new username and a photo show in the profile', async () => {
  const demo = new MockApi({ personal: true });
  await expect(inDemo(demo.setUsername('destek'))).rejects.toMatchObject({ message: 'Bu kullanıcı adı alınmış.' });
  await inDemo(demo.uploadAvatar('file:///ben.jpg', 'image/jpeg'));
  expect(await inDemo(demo.setUsername('ece'))).toMatchObject({
    username: 'ece',
    confirmed: true,
    avatar: 'file:///ben.jpg',
  });
  expect((await inDemo(demo.deleteAvatar())).avatar).toBeNull();
});
