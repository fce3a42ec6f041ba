/*
 * Shows the main profile photo beside the extra ones and lets the user add or remove extras. Both
 * changes carry the same `ORDER` and write their result into the own profile. They do so
 * differently: the answer to an upload replaces the whole list, while a removal takes one entry
 * out of the list as it is at that moment. The tile for adding is there only while fewer than
 * `EXTRA_MAX` extras exist.
 */
import { useRef } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import type { CommunityProfile } from '@/api/records/community';
import type { FilePart } from '@/platform/fileParts';
import { removal } from '@/services/repeated';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { useMountedRef } from '@/services/useMountedRef';
import { useAccent } from '@/ui/accent';
import { actionSheet } from '@/ui/actionSheets';
import { ImagePlus, Trash2 } from '@/ui/icons';
import { colors, layout, radius, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import { myCommunity } from '../core/communityQueries';
import { canWrite, reportWriteError } from '../core/communityWrites';
import { imageSource } from '../core/imageSource';
import { Photo } from '../core/Photo';
import { pickPhoto } from './pickPhoto';
import { extraPhotos, photoName } from './settingsRules';
import { showInOwnProfile } from './showInOwnProfile';

/** Beside the main photo. */
const EXTRA_MAX = 2;

/** One after the other: the answer to a new photo lists them all. */
const ORDER = 'community photos';

/** The photos that visitors leaf through. */
export function PhotosPart({ profile }: { profile: CommunityProfile }) {
  // The limit is compared with this list, which leaves out the main photo: with the main one and
  // two extras, the tile for adding is gone.
  const extra = extraPhotos(profile);
  const removing = useChange({
    order: ORDER,
    ...removal((photo: string) => getApi().community.deletePhoto(photoName(photo))),
    // Starts from the cached profile and not from the prop, because the list may have changed
    // between the tap and the answer. If the cache has gained `c` since `a` and `b` were drawn,
    // removing `a` leaves `b` and `c`; the prop would have lost `c`. The prop serves only when no
    // profile is cached.
    done(_, photo) {
      const { photos } = myCommunity()?.profile ?? profile;
      showInOwnProfile({ photos: photos.filter((one) => one !== photo) });
      toast.info('Fotoğraf kaldırıldı');
    },
    failed: (error) => reportWriteError(error),
  });
  const remove = (photo: string) =>
    actionSheet.show({
      title: 'Bu fotoğraf kaldırılsın mı?',
      options: [{ label: 'Kaldır', icon: Trash2, destructive: true, onPress: () => removing.run(photo) }],
    });
  // `removing.input` is the photo being removed, so that tile alone stays faded, while all extra
  // tiles are disabled until the removal ends. The main photo has no press handler here.
  return (
    <View style={styles.part}>
      <Text style={styles.title}>Profil fotoğrafları</Text>
      <Text style={type.caption}>
        Profilinde en fazla 3 fotoğraf görünür; ziyaretçiler dokunarak sıradakine geçer. İlki Mesajlar’daki profil
        fotoğrafındır.
      </Text>
      <View style={styles.tiles}>
        {profile.avatar ? (
          <Photo source={imageSource(profile.avatar)} label="Ana profil fotoğrafı" style={styles.tile} />
        ) : null}
        {extra.map((photo) => (
          <Pressable
            key={photo}
            onPress={() => remove(photo)}
            disabled={removing.busy}
            role="button"
            aria-label="Ek profil fotoğrafı. Kaldırmak için dokun"
            aria-busy={removing.input === photo}
            style={({ pressed }) => (pressed || removing.input === photo) && styles.pressed}
          >
            <Photo source={imageSource(photo)} style={styles.tile} />
            <View style={styles.badge}>
              <Trash2 size={14} color={colors.white} />
            </View>
          </Pressable>
        ))}
        {extra.length < EXTRA_MAX && <AddPhoto known={extra} />}
      </View>
    </View>
  );
}

/** `known`: the photos that are there. */
function AddPhoto({ known }: { known: string[] }) {
  const accent = useAccent();
  const mounted = useMountedRef();
  // Set while the picker is open, when `adding.busy` does not disable the tile yet.
  const isPicking = useRef(false);
  const adding = useChange({
    order: ORDER,
    // No abort signal is passed, so an upload that has begun is not cancelled when the screen
    // closes.
    send: (file: FilePart) => getApi().community.addPhoto(file),
    // Tells from the server's own list whether a new photo has arrived: it gives the profile if an
    // extra photo has a name that is not among the known ones, and otherwise false. With `2.jpg`
    // known, a list of `2.jpg` and `3.jpg` gives the profile. Names are compared because the
    // address of the same file may carry a different query. The profile has the `photos` that
    // `done` reads.
    async find() {
      const { profile } = await getApi().community.me();
      const names = known.map(photoName);
      return extraPhotos(profile).some((photo) => !names.includes(photoName(photo))) && profile;
    },
    done({ photos }) {
      showInOwnProfile({ photos });
      toast.success('Profil fotoğrafı eklendi');
    },
    failed: (error) => reportWriteError(error, 'Fotoğraf yüklenemedi'),
  });
  // No test for a running upload is needed, since the tile is disabled during one. The flag is
  // cleared as soon as the picker returns, with or without a file. `mounted` is read after the
  // wait, because the tile may have gone by then. The crop is square like the tiles.
  const add = async () => {
    if (!canWrite() || isPicking.current) return;
    isPicking.current = true;
    const file = await pickPhoto('profil', [1, 1]);
    isPicking.current = false;
    if (file && mounted.current) adding.run(file);
  };
  return (
    <PlainButton
      onPress={() => void add()}
      disabled={adding.busy}
      aria-label="Profil fotoğrafı ekle"
      aria-busy={adding.busy}
      style={[styles.tile, styles.add]}
      fade={0.5}
    >
      {adding.busy ? <Wheel color={accent} /> : <ImagePlus size={24} color={accent} />}
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  part: { gap: 8 },
  title: { ...type.small, fontWeight: '600' },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  tile: { width: 84, height: 84, borderRadius: radius.md, backgroundColor: colors.surface2 },
  add: { ...layout.centred, borderWidth: 1, borderStyle: 'dashed', borderColor: colors.borderStrong },
  pressed: { opacity: 0.5 },
  badge: {
    ...layout.centred,
    position: 'absolute',
    top: 4,
    right: 4,
    width: 24,
    height: 24,
    borderRadius: 12,
    backgroundColor: 'rgba(8,8,10,0.7)',
  },
});
