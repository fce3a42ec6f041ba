/*
 * Holds the whole state of a post being written and turns it into the input of the upload. Text,
 * place and choices live here, the photos in usePhotos and the upload in useSendPost, and all of
 * it is handed to the screen as one object. Sharing runs through the checks first, and a problem
 * lands in the same failure state that a refused upload uses. The leave guard reads the same state
 * to decide whether leaving needs a question, and which one.
 */
import { useLocalSearchParams } from 'expo-router';
import { useEffect, useState } from 'react';
import { Keyboard } from 'react-native';
import type { MusicTrack, PostVisibility } from '@/api/records/community';
import { useNow } from '@/services/useNow';
import { haptic } from '@/ui/uiKit';
import { useLeaveGuard } from '@/ui/useLeaveGuard';
import { canWrite, useCommunityMe, useLimits } from '../core/communityCore';
import { isFuture } from '../core/communityFigures';
import { draftProblem } from '../core/draftRules';
import { presetPlace, takePresetPlace } from '../places/placeKit';
import type { NewPost } from './createPost';
import { usePhotos } from './usePhotos';
import { useSendPost } from './useSendPost';

/** Everything about the post that is not text or photo. */
const CHOICES = {
  visibility: 'public' as PostVisibility,
  comments_enabled: true,
  music: null as MusicTrack | null,
};

/** The post that is being written, and what becomes of it. Leaving the screen discards it. */
export function useComposer() {
  const { etiket } = useLocalSearchParams<{ etiket?: string }>();
  // A leading # is dropped and set again, so both "kahve" and "#kahve" give "#kahve ". The space
  // at the end lets one type on behind the tag.
  const presetCaption = etiket ? `#${etiket.replace(/^#/, '')} ` : '';
  const limits = useLimits();
  const newUntil = useCommunityMe().data?.new_account_until;
  const isNewAccount = useNow((now) => isFuture(newUntil, now));
  const [caption, setCaption] = useState(presetCaption);
  const [location, setLocation] = useState('');
  // Handed over as a function, so React calls it as the initializer and later renders keep the
  // state.
  const [place, setPlace] = useState(presetPlace);
  // Runs after the first commit, when the state above has its place already.
  useEffect(() => void takePresetPlace(), []);
  const [choices, setChoices] = useState(CHOICES);
  const sending = useSendPost();
  const { isUploading, setFailure } = sending;
  // Also goes to usePhotos, so that photos which were added clear an old failure just as typing
  // does.
  const clearFailure = () => setFailure(null);
  const photos = usePhotos(clearFailure);

  const text = caption.trim();
  // The caption is compared with the preset one, so a tag that came with the link does not count
  // as work. Photos that are still being picked do count, though the list is empty until they are
  // ready.
  const isDirty = Boolean(
    photos.photos.length || photos.isPicking || text !== presetCaption.trim() || location.trim() || place,
  );
  // A preset tag is text too: with "#kahve " in the caption the post is not empty.
  const isEmpty = photos.photos.length === 0 && text === '';

  // A chosen place wins over a typed location, which then stays out of the post. The alts follow
  // the order of the photos, one for each, so both have to be mapped from the same list.
  const input = (draft: boolean): NewPost => ({
    caption: text || undefined,
    photos: photos.photos.map(({ uri, name, type }) => ({ uri, name, type })),
    alts: photos.photos.map(({ alt }) => alt),
    visibility: choices.visibility,
    comments_enabled: choices.comments_enabled,
    location: place ? undefined : location.trim() || undefined,
    place: place?.place,
    location_precision: place?.precision,
    draft,
    music: choices.music?.id,
  });

  const share = (draft: boolean) => {
    // Photos that are still being made ready belong to the post.
    if (isUploading || photos.isPicking || !canWrite()) return;
    // Checked before anything is sent. The failure keeps `draft`, which says whether saving or
    // sharing was tried.
    const problem = draftProblem({ photos: photos.photos, caption, location }, limits, isNewAccount);
    if (problem) {
      haptic.error();
      setFailure({ text: problem, draft });
      return;
    }
    // What would be typed now would be lost.
    Keyboard.dismiss();
    // The input is built here, from the values of this render, and clearing the last failure is
    // left to send.
    sending.send(input(draft));
  };

  // isUploading stays true once the post is made, so isSent has to come first. Otherwise the guard
  // would still be up when useSendPost moves on to the new post. The upload is asked about before
  // the unsaved text, since its question is the more urgent one.
  useLeaveGuard(
    !sending.isSent && (isUploading || isDirty),
    isUploading
      ? {
          title: 'Yükleme sürüyor',
          message: 'Gönderi henüz paylaşılmadı. Yükleme iptal edilsin mi?',
          leave: 'Yüklemeyi iptal et ve çık',
          onLeave: sending.cancel,
        }
      : {
          title: 'Gönderi paylaşılmadı',
          message: 'Seçtiğin fotoğraflar ve yazdıkların silinir. Çıkmak istiyor musun?',
          leave: 'Taslağı sil ve çık',
          onLeave: sending.cancel,
        },
  );

  return {
    photos,
    caption,
    // The name inside the body is the state setter from above, not this method, so nothing calls
    // itself.
    setCaption(typed: string) {
      setCaption(typed);
      clearFailure();
    },
    location,
    setLocation,
    place,
    setPlace,
    choices,
    // Merges into the latest choices: { comments_enabled: false } leaves visibility and music as
    // they were.
    choose: (chosen: Partial<typeof CHOICES>) => setChoices((before) => ({ ...before, ...chosen })),
    isNewAccount,
    isEmpty,
    isUploading,
    progress: sending.progress,
    failure: sending.failure,
    share,
  };
}

export type ComposerState = ReturnType<typeof useComposer>;
