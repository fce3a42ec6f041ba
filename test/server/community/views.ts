/*
 * Turns stored community records into the shapes that one viewer receives, with flags such as
 * liked, saved or is_mine worked out for that person. The methods build on each other: brief gives
 * the author in posts and comments, postsAt gives the counts for places, and place extends
 * foundPlace. They read the shared Community at the time of the call and return new objects, so a
 * view shows the state of that moment. Stored times are milliseconds and leave as text through
 * iso.
 */
import type {
  CommunityComment,
  CommunityMe,
  CommunityNotification,
  CommunityPage,
  CommunityPlace,
  CommunityPost,
  CommunityProfile,
  CommunityUser,
} from '@/api/records/community';
import { iso } from '../views.ts';
import type { Account } from '../world.ts';
import type { Community, StoredComment, StoredNotification, StoredPage, StoredPlace, StoredPost } from './community.ts';

/**
 * Compares with null itself, so a time of 0 would still be formatted.
 */
const isoOrNull = (ms: number | null) => (ms === null ? null : iso(ms));

/**
 * The entries differ on purpose in form: since is a full time, a bare date or null, and the first
 * has neither color nor icon.
 */
const BADGES = [
  { key: 'verified', label: 'Doğrulanmış', rarity: 'rare', level: 1, since: '2026-02-01T09:00:00Z' },
  { key: 'gezgin', label: 'Gezgin', rarity: 'common', level: 2, color: 'emerald', icon: 'map', since: '2026-03-04' },
  { key: 'gurme', label: 'Gurme', rarity: 'epic', level: 3, color: 'amber', icon: 'utensils', since: '2026-04-12' },
  { key: 'kurucu', label: 'Kurucu üye', rarity: 'legendary', level: 1, color: 'violet', icon: 'crown', since: null },
];

/** The records as one person gets them. Addresses begin with the server's own, which is known once it listens. */
export class CommunityViews {
  private readonly community: Community;
  private readonly viewer: Account;
  /**
   * Must not end in a slash, because the paths added to it begin with one.
   */
  private readonly origin: string;

  constructor(community: Community, viewer: Account, origin: string) {
    this.community = community;
    this.viewer = viewer;
    this.origin = origin;
  }

  // People ---------------------------------------------------------------------

  private brief({ id, username, name, avatar }: Account): CommunityUser {
    // The verified mark comes from the member record, not from the account.
    return { id, username, name, avatar, verified: this.community.memberOf(id).verified };
  }

  /**
   * An arrow property keeps its this when handed over bare, as comment is to map further down. The
   * same holds for the other arrow members.
   */
  user = (userId: number): CommunityUser => {
    const { community, viewer } = this;
    return {
      ...this.brief(community.world.account(userId)),
      is_private: community.memberOf(userId).isPrivate,
      // One cannot follow oneself.
      ...(userId !== viewer.id && { following: community.followState(viewer.id, userId) }),
    };
  };

  profile(account: Account): CommunityProfile {
    const { community, viewer } = this;
    const { id, username, name, avatar } = account;
    const { isPrivate, bio, website, cover, photos } = community.memberOf(id);
    const isSelf = id === viewer.id;
    // Others show the first two badges when their id is even and none when it is odd, so both
    // cases turn up. One's own profile ignores this and shows the whole list with the collection.
    const badges = id % 2 === 0 ? BADGES.slice(0, 2) : [];
    return {
      id,
      username,
      name,
      avatar,
      photos: [...(avatar ? [avatar] : []), ...photos],
      cover,
      bio,
      website,
      is_self: isSelf,
      is_private: isPrivate,
      can_view_posts: community.seesPostsOf(viewer.id, id),
      relation: isSelf
        ? null
        : {
            following: community.followState(viewer.id, id),
            followed_by: community.followState(id, viewer.id) === 'active',
            muted: community.memberOf(viewer.id).muted.has(id),
          },
      counts: {
        posts: community.posts.filter((post) => post.authorId === id && !post.page && post.status === 'visible').length,
        followers: community.followers(id).length,
        following: community.followed(id).length,
      },
      badges: isSelf ? BADGES : badges,
      badge_collection: isSelf ? { items: BADGES, catalog_total: 24 } : null,
    };
  }

  /**
   * Passing the viewer to profile makes it the viewer's own: relation is null and the badge
   * collection is filled in.
   */
  me(): CommunityMe {
    const { community, viewer } = this;
    const { page, newUntil, restricted } = community.memberOf(viewer.id);
    return {
      profile: this.profile(viewer),
      unread: community.unread(viewer.id),
      requests: community.requestsTo(viewer.id).length,
      age: community.ageOf(viewer),
      page: page
        ? { name: community.page(page).name, slug: page, status: 'published', verification: 'verified' }
        : null,
      new_account_until: isoOrNull(newUntil),
      restricted,
    };
  }

  // Posts ----------------------------------------------------------------------

  post = (post: StoredPost, repostedBy?: number): CommunityPost => {
    // Do not hand this function to map bare: the index would arrive as repostedBy and be looked up
    // as an account. Without a second argument, repost is null.
    const { community, viewer } = this;
    const { id, caption, likes, saves, reposts, status, visibility } = post;
    // Decides more than is_mine: the numbers of saves and views go to the author alone and are
    // null for others, and one's own post cannot be reposted.
    const isMine = post.authorId === viewer.id;
    const page = post.page ? community.page(post.page) : null;
    // A placeId that is not in the map gives undefined, and the post then goes out with place
    // null, as if it had none.
    const place = post.placeId === null ? undefined : community.places.get(post.placeId);
    // Entities are null for an empty caption or an old post. A hashtag has 2 to 50 letters, digits
    // or underscores and may not follow one of these or an ampersand, so "#moda" counts but
    // "a#moda" and "&#39" do not. comments_count takes in replies and hidden comments too.
    return {
      id,
      author: this.brief(community.world.account(post.authorId)),
      page: page && { name: page.name, slug: page.slug, logo: page.fields.logo, verified: page.fields.verified },
      caption,
      entities:
        caption && !post.isOld
          ? {
              hashtags: [...caption.matchAll(/(?<![\p{L}\p{N}_&])#([\p{L}\p{N}_]{2,50})/gu)].map(([, tag]) => tag!),
              mentions: community.mentionsIn(caption).map(({ username }) => ({ username })),
            }
          : null,
      media: post.media,
      music: post.music && this.song(post.music),
      place: place ? { id: place.id, label: place.name, name: place.name, mirelo: place.mirelo } : null,
      location: post.location,
      visibility,
      status,
      created_at: iso(post.at),
      edited_at: isoOrNull(post.editedAt),
      liked: likes.has(viewer.id),
      likes_count: likes.size,
      like_summary: this.likeSummary(likes),
      comments_enabled: post.commentsEnabled,
      comments_count: community.comments.filter(({ postId }) => postId === id).length,
      pinned_comment_id: post.pinnedComment,
      can_repost: !isMine && status === 'visible' && visibility === 'public',
      reposted: reposts.has(viewer.id),
      reposts_count: reposts.size,
      repost: repostedBy === undefined ? null : { by: this.brief(community.world.account(repostedBy)) },
      saved: saves.has(viewer.id),
      saves_count: isMine ? saves.size : null,
      views_count: isMine ? post.views.size : null,
      is_mine: isMine,
      share_path: `/topluluk/p/${id}`,
    };
  };

  /**
   * Names the first person the viewer follows who likes the post, or returns null if there is
   * none. That person is part of likes.size, hence the minus 1: 27 likes read as the name and 26
   * more. The viewer's own like is counted among the others.
   */
  private likeSummary(likes: Set<number>): CommunityPost['like_summary'] {
    const known = this.community.followed(this.viewer.id).find((id) => likes.has(id));
    if (known === undefined) return null;
    const { name } = this.community.world.account(known);
    return { text: likes.size > 1 ? `${name} ve ${likes.size - 1} kişi daha beğendi` : `${name} beğendi` };
  }

  /**
   * Builds a copy, which matters because posts share the stored songs: writing to the original
   * would put the origin in front again with each view.
   */
  song = (song: NonNullable<StoredPost['music']>) => ({
    ...song,
    url: this.origin + song.url,
    embed: this.origin + song.embed,
  });

  comment = (comment: StoredComment): CommunityComment => {
    const { community, viewer } = this;
    const { id, parentId, postId, authorId, body, likes, isHidden } = comment;
    // May be undefined. Then pinned is false, and the right to delete rests on authorship alone.
    const post = community.posts.find((one) => one.id === postId);
    // Asked for on behalf of the viewer. Replies go out just for a comment without a parent, so
    // the call of comment on the first two ends one level down.
    const replies = community.commentsOf(viewer.id, postId, id);
    const isMine = authorId === viewer.id;
    return {
      id,
      parent_id: parentId,
      body,
      author: this.brief(community.world.account(authorId)),
      created_at: iso(comment.at),
      ...(parentId === null && {
        replies_count: replies.length,
        replies_preview: replies.slice(0, 2).map(this.comment),
      }),
      pinned: post?.pinnedComment === id,
      liked: likes.has(viewer.id),
      likes_count: likes.size,
      status: isHidden ? 'hidden' : 'visible',
      can_delete: isMine || post?.authorId === viewer.id,
      is_mine: isMine,
    };
  };

  // Pages, places and notifications ----------------------------------------------

  page = ({ id, slug, name, fields }: StoredPage): CommunityPage => ({
    id,
    slug,
    name,
    ...fields,
    menu_url: fields.menu_url?.startsWith('/') ? this.origin + fields.menu_url : fields.menu_url,
    posts_count: this.community.posts.filter((post) => post.page === slug).length,
    followers_count: this.community.pageFollowers(slug),
    following: this.community.memberOf(this.viewer.id).pages.has(slug),
  });

  /**
   * Starts from the posts published to the viewer, so counts can differ between people. A post
   * counts for its own place and for the one directly around it: one at Moda Sahili also counts
   * for Kadıköy, but not for İstanbul.
   */
  postsAt = ({ id }: { id: number }): StoredPost[] =>
    this.community.published(this.viewer.id).filter(({ placeId }) => {
      const place = placeId === null ? undefined : this.community.places.get(placeId);
      return place?.id === id || place?.inPlace === id;
    });

  /** As the search lists it. */
  foundPlace = (place: StoredPlace, section: string): CommunityPlace => {
    // inPlace and slug serve the links between stored records and are taken out of the answer.
    const { inPlace: _inPlace, slug: _slug, ...fields } = place;
    return { ...fields, section, posts_count: this.postsAt(place).length };
  };

  /** As its own page shows it. */
  place(place: StoredPlace): CommunityPlace {
    const { community } = this;
    // Kept in a variable to count people: the Set makes several posts by one author a single
    // person.
    const posts = this.postsAt(place);
    // A place with a slug must have its page in the community, since the page is read straight
    // away.
    const page = place.slug ? this.page(community.page(place.slug)) : null;
    return {
      ...this.foundPlace(place, 'known'),
      people_count: new Set(posts.map(({ authorId }) => authorId)).size,
      maps_url: `${this.origin}/harita?yer=${place.id}`,
      page,
      inside: [...community.places.values()]
        .filter(({ inPlace }) => inPlace === place.id)
        .map((inner) => ({
          ref: inner.ref ?? '',
          id: inner.id,
          name: inner.name,
          icon: inner.icon,
          posts_count: this.postsAt(inner).length,
        })),
    };
  }

  notification = (one: StoredNotification): CommunityNotification => {
    const { community } = this;
    // The sentence begins with the actor's name, else the page's, else a fixed name. A like from
    // komsu1 therefore starts with that person's name, followed by the words for its type.
    const actor = one.actorId === null ? null : community.world.account(one.actorId);
    const page = one.page === null ? null : community.page(one.page);
    // May find nothing, which gives post null. A post without photos is still sent, with thumb
    // undefined.
    const post = community.posts.find(({ id }) => id === one.postId);
    return {
      id: one.id,
      type: one.type,
      text: `${actor?.name ?? page?.name ?? 'Mirelo'} ${WHAT_HAPPENED[one.type]}`,
      read: one.read,
      created_at: iso(one.at),
      actor: actor && this.brief(actor),
      page: page && { slug: page.slug, name: page.name, logo: page.fields.logo },
      post: post ? { id: post.id, thumb: post.media[0]?.thumb } : null,
      comment_id: one.commentId,
    };
  };
}

/**
 * Each text continues a sentence that begins with a name. The Record type demands an entry for
 * each notification type, so a new type fails the type check until it has one. Standing below the
 * class is fine, as it is read when notification runs, after the module has loaded.
 */
const WHAT_HAPPENED: Record<StoredNotification['type'], string> = {
  like: 'gönderini beğendi.',
  comment_like: 'yorumunu beğendi.',
  comment: 'gönderine yorum yaptı.',
  reply: 'yorumunu yanıtladı.',
  mention: 'senden bahsetti.',
  page_post: 'yeni bir duyuru paylaştı.',
  repost: 'gönderini yeniden paylaştı.',
  follow: 'seni takip etmeye başladı.',
  follow_accept: 'takip isteğini kabul etti.',
  follow_request: 'seni takip etmek istiyor.',
};
