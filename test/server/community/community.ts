/*
 * Keeps the state of a community in memory and decides who may see and do what in it. One
 * `Community` holds members, follows, posts, comments, notifications, pages and places, and relies
 * on a `World` for accounts, ids, times and waking users. Visibility builds up in steps: blocks
 * and follows decide whose posts one sees, `sees` adds the state of the single post, and the
 * lookups for routes rest on that. Changes such as a follow or a comment store their record first
 * and then pass through `notify`, which drops unwanted news. The age and writing guards are not
 * called from within, so callers run them before they change anything.
 */
import {
  type CommunityConfig,
  type CommunityNotificationType,
  type CommunityPage,
  type CommunityPlace,
  type CommunityRestriction,
  DEFAULT_COMMUNITY_CONFIG,
  type FollowState,
  type MusicTrack,
  type PostMedia,
  type PostStatus,
  type PostVisibility,
} from '@/api/records/community';
import { Refusal } from '../core.ts';
import type { Account, World } from '../world.ts';

/** What an account has in the community, beside what it is known by in messages. */
export interface CommunityMember {
  /** Null until the person has told it. */
  birthYear: number | null;
  verified: boolean;
  /**
   * Turns new follows into requests and keeps the person's own posts from everyone without an
   * active follow. Posts in the name of a page are not affected.
   */
  isPrivate: boolean;
  bio: string | null;
  website: string | null;
  cover: string | null;
  photos: string[];
  newUntil: number | null;
  /**
   * Null for those who may write. A restriction with an `until` lapses by itself once that time
   * has passed; one without it stays until it is removed.
   */
  restricted: CommunityRestriction | null;
  /**
   * Ids of people whose acts cause this member no notifications. Muting does not hide posts or
   * comments; only a block does that.
   */
  muted: Set<number>;
  /** Slugs of the business pages that they follow. */
  pages: Set<string>;
  /** The business page of their own. */
  page: string | null;
}

/**
 * One direction only: `from` follows `to`. No record at all means "none", which is why that state
 * cannot be stored.
 */
export interface StoredFollow {
  id: number;
  from: number;
  to: number;
  at: number;
  state: Exclude<FollowState, 'none'>;
}

export interface StoredPost {
  id: number;
  authorId: number;
  /** The business page in whose name it was posted. */
  page: string | null;
  caption: string;
  media: PostMedia[];
  music: MusicTrack | null;
  placeId: number | null;
  location: string | null;
  /**
   * "private" is for the author alone and "public" for those who may see the author's posts. Any
   * other value takes an active follow, even when the account is open.
   */
  visibility: PostVisibility;
  /**
   * Others see a post only while this is "visible"; its author sees it in any state.
   */
  status: PostStatus;
  at: number;
  editedAt: number | null;
  commentsEnabled: boolean;
  pinnedComment: number | null;
  likes: Set<number>;
  saves: Map<number, number>;
  reposts: Map<number, number>;
  views: Set<number>;
  clientUuid: string | null;
  /** Posted before the server read tags and mentions. */
  isOld: boolean;
}

export interface StoredComment {
  id: number;
  postId: number;
  /**
   * Null for a comment on the post itself, otherwise the comment that it answers.
   */
  parentId: number | null;
  authorId: number;
  body: string;
  at: number;
  likes: Set<number>;
  /**
   * A hidden comment is still shown to the person who wrote it.
   */
  isHidden: boolean;
}

export interface StoredNotification {
  id: number;
  /** Whose notification it is. */
  to: number;
  type: CommunityNotificationType;
  /**
   * Null when no person is behind the news. The tests for oneself, blocks and mutes are then
   * skipped.
   */
  actorId: number | null;
  page: string | null;
  postId: number | null;
  commentId: number | null;
  read: boolean;
  at: number;
}

export interface StoredPage extends Pick<CommunityPage, 'id' | 'name' | 'slug'> {
  ownerId: number;
  fields: Partial<CommunityPage>;
}

export interface StoredPlace extends Omit<CommunityPlace, 'id' | 'page' | 'inside'> {
  id: number;
  /** The larger place around it. */
  inPlace?: number;
  /** Its business page. */
  slug?: string;
}

/**
 * The config, the age check and the text of the refusal all take the limit from here, so they
 * cannot disagree.
 */
const MIN_AGE = 16;

/**
 * A function and not a constant, because each member needs sets of their own; shared ones would
 * make one person's mutes count for all.
 */
const newMember = (): CommunityMember => ({
  birthYear: null,
  verified: false,
  isPrivate: false,
  bio: null,
  website: null,
  cover: null,
  photos: [],
  newUntil: null,
  restricted: null,
  muted: new Set(),
  pages: new Set(),
  page: null,
});

/** Everything that the community knows, and who may see what of it. */
export class Community {
  readonly world: World;
  /** Off until the community is opened. */
  readonly config: CommunityConfig = {
    ...DEFAULT_COMMUNITY_CONFIG,
    min_age: MIN_AGE,
    places: true,
    music: { search: true },
  };
  private readonly members = new Map<number, CommunityMember>();
  /**
   * Removing replaces the whole list, here as for posts, comments and notifications. Read the
   * property afresh instead of holding on to the array.
   */
  follows: StoredFollow[] = [];
  /** Newest first, like all lists of the community. */
  posts: StoredPost[] = [];
  /** Oldest first, as one reads them. */
  comments: StoredComment[] = [];
  notifications: StoredNotification[] = [];
  readonly pages = new Map<string, StoredPage>();
  readonly places = new Map<number, StoredPlace>();
  readonly songs: MusicTrack[] = [];

  constructor(world: World) {
    this.world = world;
  }

  // People ---------------------------------------------------------------------

  memberOf(userId: number): CommunityMember {
    // The record is made on first use, so even a mere question about a user stores one. Callers
    // get the stored object itself, and what they change in it stays changed.
    const known = this.members.get(userId) ?? newMember();
    this.members.set(userId, known);
    return known;
  }

  ageOf({ id }: Account): { required: boolean; ok: boolean } {
    const { birthYear } = this.memberOf(id);
    // Only years are compared, as no birthday is kept: with a limit of 16, the birth year 2010
    // counts from 1 January 2026 on.
    const isOldEnough = birthYear !== null && new Date().getFullYear() - birthYear >= MIN_AGE;
    return { required: birthYear === null, ok: isOldEnough };
  }

  /** Refuses those who may not use the community. */
  guardAge(account: Account): void {
    // The missing year has to be tested first. `ok` is false in that case too, and the person
    // would otherwise be told that they are too young.
    const { required, ok } = this.ageOf(account);
    if (required) throw new Refusal(403, 'Doğum yılını gir.', 'age_required');
    if (!ok) throw new Refusal(403, `Topluluk ${MIN_AGE} yaş ve üzeri içindir.`, 'age_restricted');
  }

  guardWriting({ id }: Account): void {
    const { restricted } = this.memberOf(id);
    if (!restricted || (restricted.until && Date.parse(restricted.until) < Date.now())) return;
    throw new Refusal(403, 'Topluluk hesabın kısıtlandı.', 'community_restricted');
  }

  /**
   * A block works both ways, whichever of the two has set it.
   */
  isBlocked = (a: number, b: number): boolean =>
    this.world.account(a).blocked.has(b) || this.world.account(b).blocked.has(a);

  followState = (from: number, to: number): FollowState =>
    this.follows.find((one) => one.from === from && one.to === to)?.state ?? 'none';

  /**
   * Requests still waiting do not count as followers.
   */
  followers = (userId: number): number[] =>
    this.follows.filter(({ to, state }) => to === userId && state === 'active').map(({ from }) => from);
  followed = (userId: number): number[] =>
    this.follows.filter(({ from, state }) => from === userId && state === 'active').map(({ to }) => to);
  requestsTo = (userId: number): StoredFollow[] =>
    this.follows.filter(({ to, state }) => to === userId && state === 'pending');

  follow(from: number, to: number): void {
    if (from === to) throw new Refusal(422, 'Kendini takip edemezsin.', 'validation_failed');
    // A second follow, or one whose request is still waiting, changes nothing and sends no second
    // notification.
    if (this.followState(from, to) !== 'none') return;
    const state = this.memberOf(to).isPrivate ? 'pending' : 'active';
    this.follows.unshift({ id: this.world.nextId(), from, to, state, at: this.world.tick() });
    this.notify(to, state === 'pending' ? 'follow_request' : 'follow', { actorId: from });
  }

  unfollow(from: number, to: number): void {
    this.follows = this.follows.filter((one) => one.from !== from || one.to !== to);
    // Takes back the news of a request that no longer exists. The news of a follow that was
    // already active stays.
    this.unnotify(to, 'follow_request', { actorId: from });
  }

  /** A person whom the viewer may know of. */
  personSeenBy(viewer: Account, found: Account | undefined): Account {
    // Unknown, blocked and without a birth year all end in the same 404, so the viewer cannot tell
    // which it was.
    if (!found || this.isBlocked(viewer.id, found.id) || this.memberOf(found.id).birthYear === null)
      throw new Refusal(404, 'Bu profil bulunamadı.', 'not_found');
    return found;
  }

  seesPostsOf = (viewer: number, author: number): boolean =>
    viewer === author ||
    (!this.isBlocked(viewer, author) &&
      (!this.memberOf(author).isPrivate || this.followState(viewer, author) === 'active'));

  // Posts ----------------------------------------------------------------------

  sees = (viewer: number, { authorId, page, status, visibility }: StoredPost): boolean => {
    // Has to come first: the tests below would hide an author's own private or not yet visible
    // posts from them.
    if (viewer === authorId) return true;
    if (status !== 'visible' || visibility === 'private' || this.isBlocked(viewer, authorId)) return false;
    // A post in the name of a page does not depend on its author's privacy or on follows. Blocks,
    // status and "private" have been dealt with above.
    if (page) return true;
    return (
      this.seesPostsOf(viewer, authorId) && (visibility === 'public' || this.followState(viewer, authorId) === 'active')
    );
  };

  postSeenBy(viewer: Account, id: number): StoredPost {
    const post = this.posts.find((one) => one.id === id);
    // A post that is hidden from the viewer gives the same answer as one that does not exist.
    if (!post || !this.sees(viewer.id, post)) throw new Refusal(404, 'Bu gönderi artık görünmüyor.', 'not_found');
    return post;
  }

  ownPost(viewer: Account, id: number): StoredPost {
    // Looking first for what the viewer may see keeps hidden posts at 404; only a post that they
    // can see but did not write gives 403.
    const post = this.postSeenBy(viewer, id);
    if (post.authorId !== viewer.id) throw new Refusal(403, 'Bu gönderi senin değil.', 'forbidden');
    return post;
  }

  /** What others have published, as far as the viewer may see it. */
  published = (viewer: number): StoredPost[] =>
    this.posts.filter((post) => post.status === 'visible' && this.sees(viewer, post));

  /**
   * Given fields come last and so replace any default, the id and time included. People named in
   * the caption are not told from here; that takes a call of `notifyMentioned`.
   */
  addPost(authorId: number, fields: Partial<StoredPost>): StoredPost {
    const post: StoredPost = {
      id: this.world.nextId(),
      authorId,
      page: null,
      caption: '',
      media: [],
      music: null,
      placeId: null,
      location: null,
      visibility: 'public',
      status: 'visible',
      at: this.world.tick(),
      editedAt: null,
      commentsEnabled: true,
      pinnedComment: null,
      likes: new Set(),
      saves: new Map(),
      reposts: new Map(),
      views: new Set(),
      clientUuid: null,
      isOld: false,
      ...fields,
    };
    // Goes on top whatever its `at` says, so posts with older times have to be added oldest first
    // to keep the list in order.
    this.posts.unshift(post);
    return post;
  }

  /** Tells those who are named in a new text. */
  notifyMentioned(text: string, target: Pick<StoredNotification, 'actorId' | 'postId'> & { commentId?: number }): void {
    for (const { id } of this.mentionsIn(text)) this.notify(id, 'mention', target);
  }

  mentionsIn(text: string): Account[] {
    const names = new Set([...text.matchAll(/@([a-z0-9._]{3,24})/gi)].map(([, name]) => name!.toLowerCase()));
    return [...names].flatMap((name) => this.world.byUsername(name) ?? []);
  }

  removePost({ id }: StoredPost): void {
    // Comments and notifications go with the post, or they would point to something that can no
    // longer be found.
    this.posts = this.posts.filter((one) => one.id !== id);
    this.comments = this.comments.filter(({ postId }) => postId !== id);
    this.notifications = this.notifications.filter(({ postId }) => postId !== id);
  }

  // Comments -------------------------------------------------------------------

  commentsOf = (viewer: number, postId: number, parentId: number | null): StoredComment[] =>
    this.comments.filter(
      (one) =>
        one.postId === postId &&
        one.parentId === parentId &&
        !this.isBlocked(viewer, one.authorId) &&
        (!one.isHidden || one.authorId === viewer),
    );

  /**
   * Stores without asking whether the post is visible to the author of the comment or open for
   * comments; the caller settles that first.
   */
  addComment(post: StoredPost, authorId: number, body: string, parentId: number | null): StoredComment {
    const comment: StoredComment = {
      id: this.world.nextId(),
      postId: post.id,
      parentId,
      authorId,
      body,
      at: this.world.tick(),
      likes: new Set(),
      isHidden: false,
    };
    this.comments.push(comment);
    const target = { actorId: authorId, postId: post.id, commentId: comment.id };
    const parent = this.comments.find(({ id }) => id === parentId);
    if (parent) this.notify(parent.authorId, 'reply', target);
    // If the post's author also wrote the comment being answered, they have just been told of a
    // reply and do not hear of the same comment twice. Without a parent this always runs.
    if (parent?.authorId !== post.authorId) this.notify(post.authorId, 'comment', target);
    this.notifyMentioned(body, target);
    return comment;
  }

  // Pages and places -----------------------------------------------------------

  page(slug: string): StoredPage {
    const page = this.pages.get(slug);
    if (!page) throw new Refusal(404, 'Bu işletme sayfası bulunamadı.', 'not_found');
    return page;
  }

  pageFollowers = (slug: string): number => [...this.members.values()].filter(({ pages }) => pages.has(slug)).length;

  /** The place of a new post: a known one, or one that is shared for the first time. */
  placeFor(picked: CommunityPlace, precision: string): StoredPlace {
    const area = precision === 'district' ? picked.district : precision === 'city' ? picked.city : undefined;
    // If the picked place lacks the district or city asked for, `area` is empty and the place is
    // treated as an exact one under its own name.
    const name = area || picked.name;
    const known = [...this.places.values()].find((one) =>
      area ? one.name === area : one.id === picked.id || one.ref === picked.ref,
    );
    // The stored place is returned as it is; newer details in `picked` are not taken over.
    if (known) return known;
    const { ref, kind_label, icon, group, lat, lng, district, city } = picked;
    const id = this.world.nextId();
    // An area keeps no coordinates or street-level details. A café picked with precision
    // "district" in Kadıköy becomes "area:Kadıköy", and the next post from that district finds the
    // same record.
    const place: StoredPlace = area
      ? { id, ref: `area:${name}`, name, area: true, group: precision, icon: 'area', city }
      : { id, ref, name, kind_label, icon, group, lat, lng, district, city };
    this.places.set(id, place);
    return place;
  }

  // Notifications --------------------------------------------------------------

  notify(
    to: number,
    type: CommunityNotificationType,
    { actorId = null, page = null, postId = null, commentId = null }: Partial<StoredNotification>,
  ): void {
    // Nobody hears of their own acts, of those of people they muted, or across a block. Callers
    // can therefore notify without checking this themselves.
    if (actorId !== null && (actorId === to || this.isBlocked(actorId, to) || this.memberOf(to).muted.has(actorId)))
      return;
    // The same person's second like of the same thing is no news.
    this.unnotify(to, type, { actorId, page, postId, commentId });
    const id = this.world.nextId();
    this.notifications.unshift({ id, to, type, actorId, page, postId, commentId, read: false, at: this.world.tick() });
    // Comes after the list has changed, so that whoever is woken finds the new entry.
    this.world.wake(to);
  }

  unnotify(to: number, type: CommunityNotificationType, fields: Partial<StoredNotification>): void {
    // Only the fields passed in are compared. `unfollow` gives just the actor and so matches any
    // post, while `notify` passes nulls as well and removes only an exact repeat.
    const wanted = Object.entries({ to, type, ...fields });
    this.notifications = this.notifications.filter(
      (one) => !wanted.every(([name, value]) => one[name as keyof StoredNotification] === value),
    );
  }

  unread = (userId: number): number => this.notifications.filter(({ to, read }) => to === userId && !read).length;
}
