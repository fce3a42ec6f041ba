/*
 * Checks the rules behind the settings without drawing anything: which edits are sent, which
 * photos count as extra, and how a page's status reads.
 */
import type { CommunityProfile, OwnCommunityPage } from '@/api/records/community';
import { extraPhotos, pageStatus, photoName, profileChanges } from './settingsRules';

/**
 * Each case changes at most one of these, so the other fields must stay out of the result.
 */
const stored = { bio: 'Çay', website: 'https://a.example', isPrivate: true };

test.each([
  [{ isPrivate: false }, { is_private: false }],
  [{ bio: '  ' }, { bio: null }],
  [{ bio: 'Kahve ' }, { bio: 'Kahve' }],
  [{ website: '' }, { website: null }],
  [{}, {}],
])('after %j only %j is sent', (typed, sent) => {
  expect(profileChanges(stored, { ...stored, ...typed })).toEqual(sent);
});

test('the main photo is none of the extra ones, and each has the name of its file', () => {
  // The empty entry must drop out, and the slash in the query must not pass for one in the path,
  // which would give '4'.
  const profile = { avatar: '/m/1.jpg', photos: ['/m/1.jpg', '', '/m/2.jpg?v=3/4'] } as CommunityProfile;
  expect(extraPhotos(profile).map(photoName)).toEqual(['2.jpg']);
});

test.each([
  ['published', 'verified', 'Yayında · Doğrulanmış işletme'],
  ['draft', 'requested', 'Taslak · Doğrulama bekleniyor'],
  ['hidden', 'none', 'Gizli'],
])('a page that is %s and %s reads "%s"', (status, verification, text) => {
  expect(pageStatus({ status, verification } as OwnCommunityPage)).toBe(text);
});
