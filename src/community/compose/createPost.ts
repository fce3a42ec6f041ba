import { getApi } from '@/api/apiFactory';
import type { CommunityPost, CommunityUploadOptions, NewPostInput, PostChanges } from '@/api/records/community';

/** What the server holds otherwise than the user wants it, one change for each request. Who may see it comes first. */
function differences(post: CommunityPost, input: NewPostInput): PostChanges[] {
  const { caption = '', visibility, comments_enabled, music = null } = input;
  const changes: PostChanges[] = [];
  if (post.visibility !== visibility) changes.push({ visibility });
  if (post.caption !== caption) changes.push({ caption });
  if (post.comments_enabled !== comments_enabled) changes.push({ comments_enabled });
  if ((post.music?.id ?? null) !== music) changes.push({ music });
  return changes;
}

/**
 * Sends a new post. An earlier attempt may have made it although no answer came; the server then gives back the post
 * as it was, and what the user has changed since is made up for.
 */
export async function createPost(
  input: NewPostInput,
  isRepeated: boolean,
  options: CommunityUploadOptions,
): Promise<CommunityPost> {
  const { community } = getApi();
  let post = await community.createPost(input, options);
  if (!isRepeated) return post;
  for (const changes of differences(post, input)) post = await community.updatePost(post.id, changes);
  return post.status === 'draft' && !input.draft ? community.publish(post.id) : post;
}
