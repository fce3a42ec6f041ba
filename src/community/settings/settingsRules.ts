import type { CommunityProfile, CommunityProfileChanges, OwnCommunityPage } from '@/api/records/community';

/** The fields of the profile that are typed or switched here. */
export interface ProfileFields {
  bio: string;
  website: string;
  isPrivate: boolean;
}

export const fieldsOf = ({ bio, website, is_private }: CommunityProfile): ProfileFields => ({
  bio: bio ?? '',
  website: website ?? '',
  isPrivate: is_private,
});

/** What has to be sent to store the fields; nothing that is the same as before. */
export function profileChanges(stored: ProfileFields, { bio, website, isPrivate }: ProfileFields) {
  const changes: CommunityProfileChanges = {};
  if (bio !== stored.bio) changes.bio = bio.trim() || null;
  if (website !== stored.website) changes.website = website.trim() || null;
  if (isPrivate !== stored.isPrivate) changes.is_private = isPrivate;
  return changes;
}

/** The profile's photos beside the main one, which belongs to the account. */
export const extraPhotos = ({ photos, avatar }: CommunityProfile): string[] =>
  photos.filter((photo) => photo && photo !== avatar);

/** By which name the server knows a photo. */
export const photoName = (address: string): string =>
  address
    .replace(/[?#].*$/, '')
    .split('/')
    .at(-1) ?? '';

const STATUS: Record<string, string> = { published: 'Yayında', hidden: 'Gizli' };
const VERIFICATION: Record<string, string> = {
  verified: ' · Doğrulanmış işletme',
  requested: ' · Doğrulama bekleniyor',
};

export const pageStatus = ({ status, verification }: OwnCommunityPage): string =>
  (STATUS[status] ?? 'Taslak') + (VERIFICATION[verification] ?? '');
