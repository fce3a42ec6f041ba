import { create, type StoreApi, type UseBoundStore } from 'zustand';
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

type Id = number | string;

/** `isWaiting`: the server has not confirmed the last choice yet. */
type Patch<Item> = Partial<Item> & { isWaiting?: boolean };

/**
 * The same post stands in many cached lists. What has changed of it is kept here once, and every view lays it over its
 * own copy, until a newer answer of the server replaces it.
 */
interface Patches<Item> {
  m: ReadonlyMap<Id, Patch<Item>>;
  /** Deleted or hidden on this phone: no list shows them. */
  gone: ReadonlySet<Id>;
  patch(id: Id, fields: Patch<Item>): void;
  remove(id: Id): void;
  reset(): void;
}

export const patchStore = <Item extends { deleted?: boolean }>() =>
  create<Patches<Item>>()((set, get) => ({
    m: new Map(),
    gone: new Set(),
    patch: (id, fields) => set(({ m }) => ({ m: new Map(m).set(id, { ...m.get(id), ...fields }) })),
    remove(id) {
      get().patch(id, { deleted: true } as Partial<Item>);
      set(({ gone }) => ({ gone: new Set(gone).add(id) }));
    },
    reset: () => set({ m: new Map(), gone: new Set() }),
  }));

export type CommentPatch = Partial<CommunityComment>;
export type PatchStore<Item> = UseBoundStore<StoreApi<Patches<Item>>>;

export const usePostPatches: PatchStore<CommunityPost> = patchStore();
export const useCommentPatches: PatchStore<CommunityComment> = patchStore();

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

/**
 * Puts the server's values into an item's patch. `before` holds the patches at the time of the request: what has changed
 * here since then is newer, and stays, and so does a choice that was on its way at that time.
 */
export function renewPatch<Item extends { id: Id; deleted?: boolean }>(
  patches: PatchStore<Item>,
  item: Item,
  before: Patches<Item>,
  /** Written in any case, for lists that hold an older copy; also absent ones, which hide that copy's values. */
  shown: readonly (keyof Item)[] = [],
): void {
  const { m, patch } = patches.getState();
  const now = m.get(item.id);
  const old = before.m.get(item.id);
  if (now?.deleted || now?.isWaiting || old?.isWaiting) return;
  const names = new Set([...shown, ...(Object.keys(now ?? {}) as (keyof Item)[])]);
  const older = [...names].filter((name) => now?.[name] === old?.[name]);
  if (older.length) patch(item.id, Object.fromEntries(older.map((name) => [name, item[name]])) as Partial<Item>);
}

const SHOWN_IN_LISTS: readonly (keyof CommunityPost)[] = [
  'liked',
  'likes_count',
  'saved',
  'comments_count',
  'caption',
  'entities',
  'comments_enabled',
  'pinned_comment_id',
  'edited_at',
  'like_summary',
];

/** Shows a freshly fetched post's values in every list that still holds an older copy. */
export const absorbPost = (post: CommunityPost, before = usePostPatches.getState()): void =>
  renewPatch(usePostPatches, post, before, SHOWN_IN_LISTS);

// Another account ------------------------------------------------------------

function resetCommunityState(): void {
  usePostPatches.getState().reset();
  useCommentPatches.getState().reset();
  useCommunityUnread.getState().set({ n: 0, requests: 0 });
}

/** Runs whenever somebody signs in or out. */
export const whenAccountChanges = (listener: () => void): (() => void) =>
  useSession.subscribe((now, before) => {
    if (now.token !== before.token) listener();
  });

whenAccountChanges(resetCommunityState);
