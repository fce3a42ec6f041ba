import { getApi } from '@/api/apiFactory';
import { isUnanswered } from '@/api/errors';
import { clientId } from '@/api/ids';
import type { CommunityPost, CommunityUploadOptions, NewPostInput, PostChanges } from '@/api/records/community';
import { postRemoval } from '../core/communityWrites';

/** What the server holds otherwise than the user wants it, one change for each request. Who may see it comes first. */
function differences(post: CommunityPost, input: NewPostInput): PostChanges[] {
  const { caption = '', visibility, comments_enabled, music = null } = input;
  const changes: PostChanges[] = [];
  if (post.visibility !== visibility) changes.push({ visibility });
  // A browser sends its own line breaks.
  if (post.caption.replaceAll('\r\n', '\n') !== caption) changes.push({ caption });
  if (post.comments_enabled !== comments_enabled) changes.push({ comments_enabled });
  if ((post.music?.id ?? null) !== music) changes.push({ music });
  return changes;
}

/** The key that tells posts apart is the sender's affair. */
export type NewPost = Omit<NewPostInput, 'client_uuid'>;

/** What cannot be changed once the post is there. */
const fixedPart = ({ photos, alts, place, location, location_precision }: NewPost): string =>
  JSON.stringify([photos, alts, place, location, location_precision]);

/** Takes back what an attempt without an answer may have made: its key brings that post, or an empty draft. */
async function withdraw(client_uuid: string): Promise<void> {
  const { community } = getApi();
  const { id } = await community.createPost({
    client_uuid,
    caption: '…',
    photos: [],
    visibility: 'private',
    comments_enabled: false,
    draft: true,
  });
  await postRemoval(id).send();
}

const newKey = () => clientId().replaceAll('-', '');

/**
 * Sends one new post, as often as it takes. An earlier attempt may have made it although no answer came; the server then
 * gives back the post as it was, and what the user has changed since is made up for. What must not come out after all is
 * taken back first: a photo or place that was changed, and a post that is to be a draft now.
 */
export function newPostSender() {
  let key = newKey();
  let isRepeated = false;
  /** An attempt to keep a draft got no answer. */
  let wasDraft = false;
  let unanswered: { fixed: string; draft: boolean } | null = null;

  return async (post: NewPost, options: CommunityUploadOptions): Promise<CommunityPost> => {
    const now = { fixed: fixedPart(post), draft: post.draft === true };
    if (unanswered && (unanswered.fixed !== now.fixed || (now.draft && !unanswered.draft))) {
      // Half withdrawn, the post is of no use to any later attempt.
      unanswered.fixed = '';
      await withdraw(key);
      key = newKey();
      isRepeated = false;
      wasDraft = false;
      unanswered = null;
    }
    const wasRepeated = isRepeated;
    isRepeated = true;
    try {
      return await createPost({ ...post, client_uuid: key }, wasRepeated, wasDraft, options);
    } catch (error) {
      if (isUnanswered(error)) {
        unanswered = now;
        wasDraft ||= now.draft;
      }
      throw error;
    }
  };
}

async function createPost(
  input: NewPostInput,
  isRepeated: boolean,
  wasDraft: boolean,
  options: CommunityUploadOptions,
): Promise<CommunityPost> {
  const { community } = getApi();
  // The server would publish a draft that it holds as it is, for whoever was to see it then.
  let post = await community.createPost(wasDraft ? { ...input, draft: true } : input, options);
  if (!isRepeated) return post;
  for (const changes of differences(post, input)) post = await community.updatePost(post.id, changes);
  return post.status === 'draft' && !input.draft ? community.publish(post.id) : post;
}
