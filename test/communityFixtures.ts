import { type CommunityPost, communityPost } from '@/api/records/community';

/** A post for unit tests: text only, by somebody else. */
export const anyPost = (id: number, fields: Partial<CommunityPost> = {}): CommunityPost => ({
  ...communityPost({ id, author: { id: 2, username: 'ece', name: 'Ece Şahin' }, caption: `Gönderi ${id}` })!,
  ...fields,
});
