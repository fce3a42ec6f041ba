/*
 * Registers the handlers for community posts: feeds, creating and editing, likes, saves, reposts,
 * shares and comments. A request is resolved to a post or comment through small lookup helpers
 * that take the visitor and the first path parameter. The handler then changes the records held in
 * the shared community state and answers with a view made for that visitor. Feeds and lists go
 * through the paging helpers instead. Timestamps come from the world's clock, and the ordering of
 * the feed and of saved posts rests on them.
 */
import type { MessageCard } from '@/api/records/chat';
import type { CommunityPlace, PostVisibility } from '@/api/records/community';
import { numbers, text } from '../chatAccess.ts';
import type { StoredComment, StoredPost } from '../community/community.ts';
import { Refusal } from '../core.ts';
import type { Account } from '../world.ts';
import type { CommunityAccess, Visitor } from './communityRoutes.ts';

/**
 * The values an edit may set as visibility; anything else leaves the post's current visibility in
 * place.
 */
const AUDIENCES = ['public', 'followers', 'private'];

const refused = (message: string) => new Refusal(422, message, 'validation_failed');

/**
 * Destructures the shared state once, so every handler works on the same community and world
 * objects.
 */
export function addCommunityPostRoutes(access: CommunityAccess): void {
  const { community, route, page } = access;
  const { world, config } = community;

  // Handlers that read or react use this lookup; those that edit, publish, delete or pin a post
  // use ownPostOf, which searches as the owner.
  const postOf = ({ account, call }: Visitor) => community.postSeenBy(account, Number(call.params[0]));
  const ownPostOf = ({ account, call }: Visitor) => community.ownPost(account, Number(call.params[0]));

  // Feeds ------------------------------------------------------------------------

  route('GET', '/feed', (visitor) => {
    const { id } = visitor.account;
    const { muted, pages } = community.memberOf(id);
    const followed = new Set(community.followed(id).filter((one) => !muted.has(one)));
    // Yields one entry or none per post. A page's post counts through the followed page alone, not
    // through the person who wrote it. Otherwise the first followed member who reposted it brings
    // it in, unless its author is muted. Such an entry carries the repost time: a stranger's post
    // from 10, reposted at 50, sorts above a followed post from 40.
    const entries = community.published(id).flatMap((post): { post: StoredPost; by?: number; at: number }[] => {
      const isFollowed = post.page ? pages.has(post.page) : post.authorId === id || followed.has(post.authorId);
      if (isFollowed) return [{ post, at: post.at }];
      const repost = [...post.reposts].find(([by]) => followed.has(by));
      return repost && !muted.has(post.authorId) ? [{ post, by: repost[0], at: repost[1] }] : [];
    });
    const { items, next_cursor } = page(
      visitor,
      entries.sort((a, b) => b.at - a.at),
      ({ post }) => post.id,
      ({ post, by }) => visitor.views.post(post, by),
    );
    return { posts: items, next_cursor };
  });
  // Serves both explore and nearby with the same list: public posts by others.
  const discover = (visitor: Visitor) => {
    const { id } = visitor.account;
    const others = community.published(id).filter((post) => post.authorId !== id && post.visibility === 'public');
    return access.posts(visitor, others);
  };
  route('GET', '/explore', discover);
  route('GET', '/nearby', discover);
  route('GET', '/saved', (visitor) => {
    const { id } = visitor.account;
    // A missing save reads as 0, which the filter below takes as not saved, so a real save needs a
    // nonzero time.
    const at = ({ saves }: StoredPost) => saves.get(id) ?? 0;
    const saved = community.posts.filter((post) => at(post) && community.sees(id, post));
    // Sorting in place is harmless here because filter already made a new array; the order of
    // community.posts stays as it was.
    return access.posts(
      visitor,
      saved.sort((a, b) => at(b) - at(a)),
    );
  });
  route('GET', '/drafts', (visitor) =>
    access.posts(
      visitor,
      community.posts.filter(({ authorId, status }) => authorId === visitor.account.id && status === 'draft'),
    ),
  );

  // One post ---------------------------------------------------------------------

  const songFor = (value: unknown) => {
    if (!text(value)) return null;
    const known = community.songs.find(({ id }) => id === value);
    const id = text(value);
    return (
      known ?? {
        provider: 'spotify' as const,
        id,
        title: 'Yapıştırılan şarkı',
        artist: '',
        cover: null,
        url: `/muzik/${id}`,
        embed: `/muzik/calar/${id}`,
      }
    );
  };
  // Counts UTF-16 units, as string length does, and accepts a caption of exactly the maximum.
  const guardCaption = (caption: string) => {
    const max = config.limits!.caption_max;
    if (caption.length > max) throw refused(`Açıklama en fazla ${max} karakter olabilir.`);
  };
  // Drafts stay silent, so a mention in one is announced only when the post is published.
  const announce = (post: StoredPost) => {
    if (post.status !== 'visible') return;
    community.notifyMentioned(post.caption, { actorId: post.authorId, postId: post.id });
  };

  route(
    'POST',
    '/posts',
    async ({ account, views, call: { body, files } }) => {
      // Matching is limited to the author's own posts, and an empty client_uuid never counts as a
      // match. A match returns before any validation or photo handling, so a retry adds no second
      // post and its other fields are ignored.
      const clientUuid = text(body.client_uuid);
      const known = community.posts.find((one) => one.authorId === account.id && one.clientUuid === clientUuid);
      const status = body.draft ? 'draft' : 'visible';
      if (clientUuid && known) {
        // The same post sent again; a draft may have become a post meanwhile.
        if (known.status === 'draft' && status === 'visible') known.status = status;
        return { post: views.post(known) };
      }
      const caption = text(body.caption);
      guardCaption(caption);
      const photos = files.filter(({ field }) => field === 'photos[]');
      // Holds for drafts too: a post needs at least one photo or some caption.
      if (!photos.length && !caption) throw refused('Bir fotoğraf ekle ya da bir şeyler yaz.');
      const alts = (body['alts[]'] as string[] | undefined) ?? [];
      const media = [];
      // Photos are handled one after another, which keeps media in upload order. The index counts
      // only the photos[] files, so the second photo takes alts[1] even if another kind of file
      // came between.
      for (const [index, { file }] of photos.entries()) {
        const picture = await access.picture(file);
        media.push({ ...picture, thumb: picture.url, color: '#444a5c', alt: alts[index] ?? '' });
      }
      const place = text(body.place) ? (JSON.parse(text(body.place)) as CommunityPlace) : null;
      const post = community.addPost(account.id, {
        caption,
        media,
        clientUuid,
        status,
        visibility: (text(body.visibility) || 'public') as PostVisibility,
        commentsEnabled: body.comments_enabled !== '0',
        location: text(body.location) || null,
        music: songFor(body.music),
        placeId: place && community.placeFor(place, text(body.location_precision)).id,
      });
      announce(post);
      return { post: views.post(post) };
    },
    true,
  );
  route('GET', '/posts/{}', (visitor) => ({ post: visitor.views.post(postOf(visitor)) }));
  route(
    'PATCH',
    '/posts/{}',
    (visitor) => {
      const post = ownPostOf(visitor);
      const { caption, visibility, comments_enabled, music } = visitor.call.body;
      // An undefined field is left alone. The length check comes before the assignment, so a
      // refused caption changes nothing. Only a caption edit sets editedAt; visibility, comments
      // and music don't.
      if (caption !== undefined) {
        guardCaption(text(caption));
        post.caption = text(caption);
        post.editedAt = world.tick();
      }
      if (AUDIENCES.includes(text(visibility))) post.visibility = visibility as PostVisibility;
      if (comments_enabled !== undefined) post.commentsEnabled = Boolean(comments_enabled);
      if (music !== undefined) post.music = songFor(music);
      return { post: visitor.views.post(post) };
    },
    true,
  );
  route('DELETE', '/posts/{}', (visitor) => community.removePost(ownPostOf(visitor)));
  route(
    'POST',
    '/posts/{}/publish',
    (visitor) => {
      const post = ownPostOf(visitor);
      if (post.status === 'draft') {
        // The time is reset so the post sorts by when it was published, not drafted. Status must
        // change before announce, which returns early for anything not visible. Publishing again
        // does nothing.
        Object.assign(post, { status: 'visible', at: world.tick() });
        announce(post);
      }
      return { post: visitor.views.post(post) };
    },
    true,
  );
  // Ids that match no post are ignored, and a repeated view by the same account is recorded once.
  route('POST', '/posts/seen', ({ account, call }) => {
    for (const post of community.posts) if (numbers(call.body.ids).includes(post.id)) post.views.add(account.id);
  });

  // Likes, saves, reposts and shares -----------------------------------------------

  for (const on of [true, false]) {
    const method = on ? 'POST' : 'DELETE';
    const told = (type: 'like' | 'repost', { account }: Visitor, post: StoredPost) => {
      const target = { actorId: account.id, postId: post.id };
      if (on) community.notify(post.authorId, type, target);
      else community.unnotify(post.authorId, type, target);
    };
    route(
      method,
      '/posts/{}/like',
      (visitor) => {
        const post = postOf(visitor);
        const { id } = visitor.account;
        // Compares with the state before the change, so it must run ahead of the add or delete. A
        // first like gives false !== true and notifies; a repeated like gives true !== true and
        // stays silent.
        if (post.likes.has(id) !== on) told('like', visitor, post);
        if (on) post.likes.add(id);
        else post.likes.delete(id);
        return { liked: on, likes_count: post.likes.size };
      },
      on,
    );
    route(method, '/posts/{}/save', (visitor) => {
      const { saves } = postOf(visitor);
      // Saving again overwrites the time, which moves the post to the top of the saved list.
      if (on) saves.set(visitor.account.id, world.tick());
      else saves.delete(visitor.account.id);
      return { saved: on };
    });
    route(
      method,
      '/posts/{}/repost',
      (visitor) => {
        const post = postOf(visitor);
        if (on) post.reposts.set(visitor.account.id, world.tick());
        else post.reposts.delete(visitor.account.id);
        told('repost', visitor, post);
        return { reposted: on, reposts_count: post.reposts.size };
      },
      on,
    );
    route(
      method,
      '/comments/{}/like',
      (visitor) => {
        // commentOf is declared further down; that works because it is read when a request runs
        // the handler, after registration has finished.
        const comment = commentOf(visitor);
        const target = { actorId: visitor.account.id, postId: comment.postId, commentId: comment.id };
        if (on) {
          comment.likes.add(visitor.account.id);
          community.notify(comment.authorId, 'comment_like', target);
        } else {
          comment.likes.delete(visitor.account.id);
          community.unnotify(comment.authorId, 'comment_like', target);
        }
        return { liked: on, likes_count: comment.likes.size };
      },
      on,
    );
  }
  route('GET', '/posts/{}/likes', (visitor) => {
    const { likes } = postOf(visitor);
    const { items, next_cursor } = page(visitor, [...likes], (id) => id, visitor.views.user, 20);
    return { users: items, next_cursor, locked: false };
  });

  // Returns a function, so the post is looked up anew for each viewer. If it has been removed or
  // that viewer may not see it, the card says unavailable and reveals only the id.
  const cardOf =
    (id: number) =>
    (viewer: Account): MessageCard => {
      const post = community.posts.find((one) => one.id === id);
      if (!post || !community.sees(viewer.id, post))
        return { kind: 'post', ref_id: id, available: false, title: 'Gönderi' };
      const { name } = post.page ? community.page(post.page) : world.account(post.authorId);
      const fields = [{ label: 'Beğeni', value: String(post.likes.size) }];
      return {
        kind: 'post',
        ref_id: id,
        available: true,
        title: name,
        subtitle: post.caption.slice(0, 120),
        thumb: post.media[0]?.thumb ?? null,
        fields,
      };
    };
  route('POST', '/posts/{}/share', (visitor) => {
    const { account, call } = visitor;
    const { id } = postOf(visitor);
    const { conversation } = world.conversationOf(account.id, Number(call.body.conversation_id));
    world.addMessage(conversation, {
      type: 'card',
      userId: account.id,
      body: text(call.body.comment) || null,
      card: cardOf(id),
      cardTitle: 'Topluluk gönderisi',
    });
  });

  // Comments ---------------------------------------------------------------------

  const commentOf = ({ account, call }: Visitor): StoredComment => {
    // A path value that isn't a number becomes NaN, equals no id and ends in the 404.
    const comment = community.comments.find(({ id }) => id === Number(call.params[0]));
    if (!comment) throw new Refusal(404, 'Bu yorum artık yok.', 'not_found');
    // The result is dropped; the call is there so that access to a comment depends on access to
    // its post.
    community.postSeenBy(account, comment.postId);
    return comment;
  };
  const comments = (visitor: Visitor, list: readonly StoredComment[]) => {
    const { items, next_cursor } = page(visitor, list, ({ id }) => id, visitor.views.comment);
    return { comments: items, next_cursor };
  };

  route('GET', '/posts/{}/comments', (visitor) => {
    const post = postOf(visitor);
    // toReversed copies, leaving the source list untouched. The pinned comment is searched in the
    // whole list before paging, so it comes with every page, and is null if its id is no longer
    // there.
    const list = community.commentsOf(visitor.account.id, post.id, null).toReversed();
    const pinned = list.find(({ id }) => id === post.pinnedComment);
    return { ...comments(visitor, list), pinned: pinned ? visitor.views.comment(pinned) : null };
  });
  route('GET', '/comments/{}/replies', (visitor) => {
    const { id, postId } = commentOf(visitor);
    return comments(visitor, community.commentsOf(visitor.account.id, postId, id));
  });
  route(
    'POST',
    '/posts/{}/comments',
    (visitor) => {
      const post = postOf(visitor);
      const { body, parent_id } = visitor.call.body;
      const written = text(body).trim();
      const max = config.limits!.comment_max;
      if (!post.commentsEnabled) throw new Refusal(403, 'Bu gönderi yorumlara kapalı.', 'comments_closed');
      if (!written) throw refused('Bir yorum yaz.');
      if (written.length > max) throw refused(`Yorum en fazla ${max} karakter olabilir.`);
      const parent = community.comments.find(({ id }) => id === Number(parent_id));
      if (parent_id && !parent) throw new Refusal(404, 'Yanıtladığın yorum artık yok.', 'not_found');
      // Keeps threads one level deep: replying to comment 7, itself a reply to 3, stores the new
      // one under 3, as does replying to 3 directly.
      const parentId = parent ? (parent.parentId ?? parent.id) : null;
      return { comment: visitor.views.comment(community.addComment(post, visitor.account.id, written, parentId)) };
    },
    true,
  );
  route('DELETE', '/comments/{}', (visitor) => {
    const { id, authorId, postId } = commentOf(visitor);
    const post = community.postSeenBy(visitor.account, postId);
    // Either the comment's author or the post's author may delete it.
    if (authorId !== visitor.account.id && post.authorId !== visitor.account.id)
      throw new Refusal(403, 'Bu yorumu silemezsin.', 'forbidden');
    // Direct replies go with the comment, which suffices because replies are never nested deeper.
    // The array is replaced, not changed, so an older reference to it goes stale.
    community.comments = community.comments.filter((one) => one.id !== id && one.parentId !== id);
    if (post.pinnedComment === id) post.pinnedComment = null;
  });
  route('POST', '/posts/{}/pin', (visitor) => {
    const post = ownPostOf(visitor);
    // A missing, zero or non-numeric id becomes null, which unpins.
    post.pinnedComment = Number(visitor.call.body.comment_id) || null;
    return { post: visitor.views.post(post) };
  });
}
