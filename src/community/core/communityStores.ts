import { create } from 'zustand';
import type { CommunityComment, CommunityPost } from '@/api/records/community';
import { useSession } from '@/api/sessionStore';
import { kv } from '@/api/storage';

// The community's switch -----------------------------------------------------

const ENABLED_KEY = 'community.enabled.v1';

interface CommunitySwitch {
  /** The app offers the community. */
  on: boolean;
  set(on: boolean): void;
}

function storedSwitch(): boolean {
  try {
    return kv.getString(ENABLED_KEY) === '1';
  } catch {
    return false;
  }
}

/** Kept on the phone, so that a start shows the tabs of the last time. */
export const useCommunityEnabled = create<CommunitySwitch>()((set, get) => ({
  on: storedSwitch(),
  set(on) {
    if (on === get().on) return;
    set({ on });
    try {
      if (on) kv.set(ENABLED_KEY, '1');
      else kv.remove(ENABLED_KEY);
    } catch {
      // The next answer of the server decides anew.
    }
  },
}));

// Unread notifications -------------------------------------------------------

interface CommunityUnread {
  /** Unread notifications. */
  n: number;
  /** Follow requests that wait for an answer. */
  requests: number;
  set(values: { n?: number | null; requests?: number | null }): void;
}

export const useCommunityUnread = create<CommunityUnread>()((set) => ({
  n: 0,
  requests: 0,
  set: (values) => set((old) => ({ n: values.n ?? old.n, requests: values.requests ?? old.requests })),
}));

// What has changed on this phone ---------------------------------------------

/**
 * The same post stands in many cached lists. A change is kept here once, and every view lays it over its own copy.
 * A field stays as it was set here until `absorbPost` or another change replaces it.
 */
export type PostPatch = Partial<CommunityPost>;
export type CommentPatch = Partial<CommunityComment>;

type Patches<Patch> = ReadonlyMap<number, Patch>;

const patched = <Patch extends object>(patches: Patches<Patch>, id: number, fields: Patch): Patches<Patch> =>
  new Map(patches).set(id, { ...patches.get(id), ...fields });

interface PostPatches {
  m: Patches<PostPatch>;
  /** Posts deleted or hidden on this phone: no list shows them. */
  gone: ReadonlySet<number>;
  patch(id: number, fields: PostPatch): void;
  remove(id: number): void;
  reset(): void;
}

export const usePostPatches = create<PostPatches>()((set) => ({
  m: new Map(),
  gone: new Set(),
  patch: (id, fields) => set(({ m }) => ({ m: patched(m, id, fields) })),
  remove: (id) => set(({ m, gone }) => ({ m: patched(m, id, { deleted: true }), gone: new Set(gone).add(id) })),
  reset: () => set({ m: new Map(), gone: new Set() }),
}));

interface CommentPatches {
  m: Patches<CommentPatch>;
  patch(id: number, fields: CommentPatch): void;
}

export const useCommentPatches = create<CommentPatches>()((set) => ({
  m: new Map(),
  patch: (id, fields) => set(({ m }) => ({ m: patched(m, id, fields) })),
}));

const merge = <Item extends object>(item: Item, patch: Partial<Item> | undefined): Item =>
  patch ? { ...item, ...patch } : item;

/** The post as every view shows it. Only changes of this post draw the caller again. */
export function useLivePost(post: CommunityPost): CommunityPost {
  return merge(
    post,
    usePostPatches(({ m }) => m.get(post.id)),
  );
}

export function useLiveComment(comment: CommunityComment): CommunityComment {
  return merge(
    comment,
    useCommentPatches(({ m }) => m.get(comment.id)),
  );
}

/** For actions: the post as it is shown now. */
export const currentPost = (post: CommunityPost): CommunityPost =>
  merge(post, usePostPatches.getState().m.get(post.id));

export const currentComment = (comment: CommunityComment): CommunityComment =>
  merge(comment, useCommentPatches.getState().m.get(comment.id));

/** Shows a freshly fetched post's values in every list that still holds an older copy. */
export function absorbPost(post: CommunityPost): void {
  const { m, patch } = usePostPatches.getState();
  if (m.get(post.id)?.deleted) return;
  // Absent fields are written, too: they hide the older copies' values.
  patch(post.id, {
    liked: post.liked,
    likes_count: post.likes_count,
    saved: post.saved,
    comments_count: post.comments_count,
    caption: post.caption,
    entities: post.entities,
    comments_enabled: post.comments_enabled,
    pinned_comment_id: post.pinned_comment_id,
    edited_at: post.edited_at,
    like_summary: post.like_summary,
  });
}

// Another account ------------------------------------------------------------

function resetCommunityState(): void {
  usePostPatches.getState().reset();
  useCommentPatches.setState({ m: new Map() });
  useCommunityUnread.getState().set({ n: 0, requests: 0 });
}

/** Runs whenever somebody signs in or out. */
export const whenAccountChanges = (listener: () => void): (() => void) =>
  useSession.subscribe((now, before) => {
    if (now.token !== before.token) listener();
  });

whenAccountChanges(resetCommunityState);
