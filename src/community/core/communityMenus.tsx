/*
 * Builds the action sheets for a post and for a profile, and hands each choice to the function
 * that carries it out. Which options appear depends on who owns the post, whether a page published
 * it and how the user stands to the profile. Some options open a further step first, such as the
 * music picker, a second sheet or a confirmation. Nothing is changed by opening a menu; the work
 * begins in an option's onPress.
 */
import { type Href, router } from 'expo-router';
import type { CommunityPost, CommunityProfile, PostVisibility } from '@/api/records/community';
import { queryClient } from '@/api/serverCache';
import { copyText } from '@/platform/clipboard';
import { toast } from '@/services/toastStore';
import { type ActionSheetOption, actionSheet } from '@/ui/actionSheets';
import {
  Ban,
  Bell,
  BellOff,
  Copy,
  Flag,
  Globe,
  Lock,
  type LucideIcon,
  MessageCircle,
  MessageCircleOff,
  Music,
  Pencil,
  SendHorizontal,
  Trash2,
  UserMinus,
  Users,
} from '@/ui/icons';
import {
  AUDIENCE_LABELS,
  confirmBlock,
  confirmDeletePost,
  confirmRemoveFollower,
  copyPostLink,
  reportPost,
  reportProfile,
  setCommentsEnabled,
  setMusic,
  setMuted,
  setVisibility,
  webLink,
} from './communityActions';
import { CK } from './communityKeys';
import { CommunityRoutes } from './communityRoutes';
import { currentPost } from './communityStores';
import { refresh } from './communityWrites';
import { pickMusic } from './music/musicPicker';

/**
 * The two builders differ only in the destructive flag, which danger sets for deleting, blocking
 * and reporting.
 */
const option = (label: string, Icon: LucideIcon, onPress: () => void): ActionSheetOption => ({
  label,
  icon: Icon,
  onPress,
});

const danger = (label: string, Icon: LucideIcon, onPress: () => void): ActionSheetOption => ({
  label,
  icon: Icon,
  destructive: true,
  onPress,
});

const AUDIENCE_ICONS: Record<PostVisibility, LucideIcon> = { public: Globe, followers: Users, private: Lock };

/**
 * A second sheet, opened from the post's menu. It marks the audience the post has at the moment as
 * chosen.
 */
function askAudience(post: CommunityPost): void {
  actionSheet.show({
    title: 'Kimler görebilir?',
    options: (['public', 'followers', 'private'] as const).map((audience) => ({
      label: AUDIENCE_LABELS[audience],
      icon: AUDIENCE_ICONS[audience],
      chosen: audience === post.visibility,
      onPress: () => setVisibility(post, audience),
    })),
  });
}

/**
 * When the picker gives no track, the post keeps its song. Otherwise only the track's id is passed
 * on.
 */
async function changeSong(post: CommunityPost): Promise<void> {
  const track = await pickMusic();
  if (track) await setMusic(post, track.id);
}

/**
 * Two options for a post without a song, three for one that has a song, which can then be removed
 * as well. Removing is the same call as changing, with null for the track.
 */
function songAndAudience(post: CommunityPost): ActionSheetOption[] {
  const { music, visibility } = post;
  return [
    option(music ? 'Şarkıyı değiştir' : 'Şarkı ekle', Music, () => void changeSong(post)),
    ...(music ? [option('Şarkıyı kaldır', Trash2, () => void setMusic(post, null))] : []),
    option(`Kimler görebilir: ${AUDIENCE_LABELS[visibility]}`, visibility === 'private' ? Lock : Globe, () =>
      askAudience(post),
    ),
  ];
}

interface PostMenuOptions {
  /** Offered for the user's own posts. */
  onEditCaption?: () => void;
  /**
   * Handed on to confirmDeletePost and not called here, so choosing the option alone does not
   * trigger it.
   */
  onDeleted?: () => void;
}

/** What can be done with a post. */
export function openPostMenu(shown: CommunityPost, { onEditCaption, onDeleted }: PostMenuOptions = {}): void {
  // Everything below uses this post and not the copy that the caller has on screen, so labels,
  // such as the one for comments, and the changes they start agree with each other.
  const post = currentPost(shown);
  const { id, author, page, is_mine, comments_enabled } = post;
  const everybody = [
    option('Bağlantıyı kopyala', Copy, () => void copyPostLink(post)),
    option('Mesajlar’a gönder', SendHorizontal, () => router.push(CommunityRoutes.share(id) as Href)),
  ];
  // A function, as is the list for other people's posts, so that only the one needed is built. An
  // own post without a page or a song, whose caption can be edited, gets seven options: caption,
  // add a song, audience, comments, copy, send and delete.
  const own = () => [
    ...(onEditCaption ? [option('Açıklamayı düzenle', Pencil, onEditCaption)] : []),
    ...(page ? [] : songAndAudience(post)),
    comments_enabled
      ? option('Yorumları kapat', MessageCircleOff, () => setCommentsEnabled(post, false))
      : option('Yorumları aç', MessageCircle, () => setCommentsEnabled(post, true)),
    ...everybody,
    danger('Gönderiyi sil', Trash2, () => confirmDeletePost(post, onDeleted)),
  ];
  // Muting and blocking are aimed at the author as a person, so a page's post offers neither.
  // After a block the post's query is reset instead of refreshed: a reset drops the held post at
  // once, while a refresh would leave it on screen until the new answer.
  const theirs = () => [
    ...everybody,
    ...(page
      ? []
      : [
          option(`${author.name} sessize al`, BellOff, () => void setMuted(author, true)),
          danger(`${author.name} engelle`, Ban, () =>
            confirmBlock(author, () => void queryClient.resetQueries({ queryKey: CK.post(id) })),
          ),
        ]),
    danger('Gönderiyi bildir', Flag, () => reportPost(post)),
  ];
  // A page's name goes before the author's as the title.
  actionSheet.show({ title: page?.name ?? author.name, options: is_mine ? own() : theirs() });
}

/**
 * The toast appears only if copyText reports success.
 */
async function copyProfileLink({ username }: CommunityProfile): Promise<void> {
  if (await copyText(webLink(`/@${username}`))) toast.success('Bağlantı kopyalandı');
}

/** What can be done with somebody else's profile. */
export function openProfileMenu(profile: CommunityProfile, { onBlocked }: { onBlocked?: () => void } = {}): void {
  // Without a relation the menu has a single option, copying the link, because the others depend
  // on it or act on it.
  const { name, username, relation } = profile;
  const options = [option('Profil bağlantısını kopyala', Copy, () => void copyProfileLink(profile))];
  if (relation) {
    options.push(
      relation.muted
        ? option('Sessizden çıkar', Bell, () => void setMuted(profile, false))
        : option('Sessize al', BellOff, () => void setMuted(profile, true)),
    );
    // Offered only if this profile follows the user. Afterwards the profile is refreshed, so that
    // its relation is read anew.
    if (relation.followed_by)
      options.push(
        option('Takipçilerimden çıkar', UserMinus, () =>
          confirmRemoveFollower(profile, () => refresh(CK.user(username))),
        ),
      );
    options.push(
      danger('Engelle', Ban, () => confirmBlock(profile, onBlocked)),
      danger('Profili bildir', Flag, () => reportProfile(profile)),
    );
  }
  actionSheet.show({ title: name, options });
}
