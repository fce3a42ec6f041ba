/*
 * Turns a press on like, save or repost into a patch that every view shows at once, and into a
 * request to the server. Each toggle reads the item as it is shown now, works out the opposite
 * value and hands both to `chooseField`, which passes them to `choose`. The server's answer or the
 * earlier values then go into the same patch. Liking and reposting ask `canWrite` first; taking
 * back and saving do not.
 */
import { getApi } from '@/api/apiFactory';
import type { CommunityComment, CommunityPost } from '@/api/records/community';
import { choose } from '@/services/lastChoice';
import { toast } from '@/services/toastStore';
import { haptic } from '@/ui/kit/haptic';
import { communityErrorKind } from './communityErrors';
import { CK } from './communityKeys';
import { currentComment, currentPost, type PatchStore, useCommentPatches, usePostPatches } from './communityStores';
import { canWrite, refresh, reportWriteError } from './communityWrites';

const DONE_MS = 1800;

const told = (title: string, body?: string) => toast.show({ kind: 'success', title, body, duration: DONE_MS });

/**
 * Never goes below zero: taking back from a stale count of 0 gives 0, not -1, and a like on 7
 * gives 8.
 */
const counted = (count: number, on: boolean) => Math.max(0, count + (on ? 1 : -1));

interface FieldChoice<Item, Name extends keyof Item> {
  kind: 'post' | 'comment';
  /** The item as it is shown now. */
  item: Item;
  /** What the user sets, and what changes with it. */
  fields: Record<Name, Item[Name]> & Partial<Item>;
  /**
   * Resolves to the server's own values, which then replace the guessed ones, such as a count that
   * others have changed meanwhile.
   */
  send(value: Item[Name]): Promise<Partial<Item>>;
  done?(): void;
  failure?: string;
}

/** Shows a choice about a post or comment at once in every list, and sends it. The last choice wins. */
function chooseField<Item extends { id: number }, Name extends keyof Item & string>(
  patches: PatchStore<Item>,
  name: Name,
  { kind, item, fields, send, done, failure }: FieldChoice<Item, Name>,
): void {
  const { id } = item;
  const { patch, remove } = patches.getState();
  // Keeps exactly the fields of this choice, absent ones as undefined. If a first repost fails,
  // `reposts_count: undefined` overwrites the shown 1; a key left out would leave that 1 in the
  // patch.
  const shownOf = (from: Partial<Item>) =>
    Object.fromEntries(Object.keys(fields).map((field) => [field, from[field as keyof Item]])) as Partial<Item>;
  // The name carries field, kind and id, so a like and a save of one post stay apart, as do a post
  // and a comment with the same id.
  void choose<Item[Name], Partial<Item>, Partial<Item>>(`${name} of ${kind} ${id}`, {
    value: fields[name] as Item[Name],
    before: shownOf(item),
    meanwhile: fields,
    // Compares by identity: only the very object given as `meanwhile` counts as waiting. A copy of
    // it would clear `isWaiting` too early, and `renewPatch` could then overwrite the choice.
    show: (now) => patch(id, { ...shownOf(now), isWaiting: now === fields }),
    send,
    done,
    failed(error) {
      if (communityErrorKind(error) === 'gone') remove(id);
      reportWriteError(error, failure);
    },
  });
}

type PostChoice<Name extends keyof CommunityPost> = Omit<FieldChoice<CommunityPost, Name>, 'kind' | 'item'>;

/** Sets something of a post. */
export const choosePost = <Name extends keyof CommunityPost>(
  post: CommunityPost,
  name: Name,
  choice: PostChoice<Name>,
): void =>
  chooseField(usePostPatches, name, {
    kind: 'post',
    item: currentPost(post),
    ...choice,
  });

/** Likes a post or takes the like back. With `on` it does nothing when that is so already. */
export function toggleLike(post: CommunityPost, on?: boolean): void {
  const { id, liked, likes_count } = currentPost(post);
  const value = on ?? !liked;
  // Repeating the present state sends nothing, and only a new like needs the right to write.
  if (value === liked || (value && !canWrite())) return;
  choosePost(post, 'liked', {
    fields: { liked: value, likes_count: counted(likes_count, value) },
    send: (liked) => getApi().community.like(id, liked),
    done: () => refresh(CK.people('begenenler', id)),
    failure: value ? 'Beğenilemedi' : 'Beğeni geri alınamadı',
  });
}

export function toggleSave(post: CommunityPost): void {
  const { id, saved } = currentPost(post);
  haptic.select();
  choosePost(post, 'saved', {
    fields: { saved: !saved },
    send: (on) => getApi().community.save(id, on),
    done() {
      refresh(CK.saved);
      // `saved` is the value from before the press, so true means that the post has just been
      // taken out.
      if (saved) told('Kayıtlardan çıkarıldı');
      else told('Kaydedildi', 'Kaydedilenler yalnızca sana görünür.');
    },
    failure: 'Kaydedilemedi',
  });
}

export function toggleRepost(post: CommunityPost): void {
  const { id, reposted, reposts_count = 0 } = currentPost(post);
  if (!reposted && !canWrite()) return;
  haptic.select();
  choosePost(post, 'reposted', {
    fields: { reposted: !reposted, reposts_count: counted(reposts_count, !reposted) },
    send: (on) => getApi().community.repost(id, on),
    done() {
      if (reposted) told('Paylaşım geri alındı');
      else told('Yeniden paylaşıldı', 'Takipçilerinin akışında görünür.');
    },
    failure: reposted ? 'Paylaşım geri alınamadı' : 'Yeniden paylaşılamadı',
  });
}

export function toggleCommentLike(comment: CommunityComment): void {
  const item = currentComment(comment);
  const { id, liked, likes_count } = item;
  if (!liked && !canWrite()) return;
  haptic.light();
  // Goes past `choosePost`, which writes to the patches of posts.
  chooseField(useCommentPatches, 'liked', {
    kind: 'comment',
    item,
    fields: { liked: !liked, likes_count: counted(likes_count, !liked) },
    send: (on) => getApi().community.likeComment(id, on),
    failure: 'Beğenilemedi',
  });
}
