/*
 * Shows the profile's cover and lets the user choose, replace or remove it. Upload and removal are
 * separate changes that carry the same `ORDER`, and each writes its result into the own profile
 * once it is done. The upload hook holds the picker, the progress and an abort controller that
 * lives as long as the component. The picture box and the button for replacing both start the same
 * `pick`.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import type { CommunityProfile } from '@/api/records/community';
import type { FilePart } from '@/platform/fileParts';
import { removal } from '@/services/repeated';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { useAccent } from '@/ui/accent';
import { actionSheet } from '@/ui/actionSheets';
import { ImagePlus, Trash2 } from '@/ui/icons';
import { useLargeLetters } from '@/ui/largeLetters';
import { colors, layout, radius, type } from '@/ui/theme';
import { Button, PlainButton } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import { canWrite, reportWriteError } from '../core/communityWrites';
import { imageSource } from '../core/imageSource';
import { Photo } from '../core/Photo';
import { pickPhoto } from './pickPhoto';
import { showInOwnProfile } from './showInOwnProfile';

/** A removal that is sent again takes away no newer cover. */
const ORDER = 'community cover';

/** The profile's cover photo. */
export function CoverPart({ profile }: { profile: CommunityProfile }) {
  const accent = useAccent();
  const cover = imageSource(profile.cover);
  // With large letters each button gets a line of its own; otherwise both grow from a basis of 110
  // and share a line where they fit.
  const shape = useLargeLetters() ? styles.wholeLine : styles.button;
  const { progress, isBusy, pick } = useCoverUpload();
  // The cover is set to null in `done` and not before, so the old picture stays in view if the
  // removal fails. `run` needs no input, since a profile has a single cover.
  const removing = useChange({
    order: ORDER,
    ...removal<void>(() => getApi().community.deleteCover()),
    done() {
      showInOwnProfile({ cover: null });
      toast.info('Kapak kaldırıldı');
    },
    failed: (error) => reportWriteError(error),
  });
  const remove = () =>
    actionSheet.show({
      title: 'Kapak fotoğrafı kaldırılsın mı?',
      options: [{ label: 'Kaldır', icon: Trash2, destructive: true, onPress: () => removing.run() }],
    });
  // During an upload the dark layer with the percentage lies over the old cover, and the buttons
  // are gone, so no removal can be started from here meanwhile. A progress of 0.426 reads as 43.
  return (
    <View style={styles.part}>
      <Text style={styles.title}>Kapak fotoğrafı</Text>
      <PlainButton
        onPress={pick}
        aria-label={cover ? 'Kapak fotoğrafını değiştir' : 'Kapak fotoğrafı seç'}
        aria-busy={isBusy}
        style={styles.box}
        fade={0.8}
      >
        {cover && <Photo source={cover} style={StyleSheet.absoluteFill} />}
        {isBusy ? (
          <View style={styles.uploading}>
            <Wheel color={colors.white} />
            <Text style={styles.percent}>%{Math.round(progress * 100)}</Text>
          </View>
        ) : (
          !cover && (
            <>
              <ImagePlus size={24} color={accent} />
              <Text style={[type.small, { color: accent }]}>Kapak seç</Text>
            </>
          )
        )}
      </PlainButton>
      {cover && !isBusy && (
        <View style={styles.buttons}>
          <Button title="Değiştir" variant="secondary" size="md" onPress={pick} style={shape} />
          <Button title="Kaldır" variant="ghost" size="md" loading={removing.busy} onPress={remove} style={shape} />
        </View>
      )}
    </View>
  );
}

/** Ends with the screen: an upload that nobody sees can be neither followed nor cancelled. */
function useCoverUpload() {
  const [progress, setProgress] = useState(0);
  // Covers the time in which the picker is open and `upload.busy` is still false. A ref changes at
  // once, so a second tap before the next render is turned away as well.
  const isPicking = useRef(false);
  // The initialiser runs once, which gives all uploads of this mount the same controller.
  const [leaving] = useState(() => new AbortController());
  // The empty list keeps the abort for the unmount. An aborted signal stays aborted, so an earlier
  // one would end later uploads too.
  useEffect(() => () => leaving.abort(), []);
  const upload = useChange({
    order: ORDER,
    repeatable: true,
    send: (file: FilePart) => getApi().community.uploadCover(file, { signal: leaving.signal, onProgress: setProgress }),
    done({ cover }) {
      showInOwnProfile({ cover });
      toast.success('Kapak güncellendi');
    },
    failed: (error) => reportWriteError(error, 'Kapak yüklenemedi'),
  });
  // `pickPhoto` turns its errors into null, so the flag is also cleared when the gallery fails.
  // The crop of 3 to 1 matches the box's aspect ratio. The signal is looked at again after the
  // wait, because the screen may have closed while the picker was open. The progress goes back to
  // 0 before the run, or a second upload would begin with the figure of the last one.
  const pick = async () => {
    if (!canWrite() || upload.busy || isPicking.current) return;
    isPicking.current = true;
    const file = await pickPhoto('kapak', [3, 1]);
    isPicking.current = false;
    if (!file || leaving.signal.aborted) return;
    setProgress(0);
    upload.run(file);
  };
  return { progress, isBusy: upload.busy, pick: () => void pick() };
}

const styles = StyleSheet.create({
  part: { gap: 8 },
  title: { ...type.small, fontWeight: '600' },
  box: {
    ...layout.centred,
    aspectRatio: 3,
    gap: 6,
    overflow: 'hidden',
    borderRadius: radius.md,
    backgroundColor: colors.surface2,
  },
  uploading: { ...StyleSheet.absoluteFill, ...layout.centred, gap: 6, backgroundColor: 'rgba(8,8,10,0.6)' },
  percent: { color: colors.white, fontSize: 14, fontWeight: '700' },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  button: { flexGrow: 1, flexShrink: 1, flexBasis: 110 },
  wholeLine: { flexBasis: '100%' },
});
