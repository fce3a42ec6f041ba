/*
 * Draws the photo section of the composer. Without a photo at the selected index it shows an
 * invitation with two ways to pick one; otherwise it shows that photo large, with a strip of
 * thumbnails, a row of tools and a field for its description below. It holds no state of its own:
 * the `Photos` object from the caller carries the list, the selected index and the actions, and is
 * handed on whole to the smaller components. Choosing a thumbnail changes the index there, and the
 * large photo, the tools and the field follow on the next render.
 */
import { Image } from 'expo-image';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { sideways } from '@/platform/rowEnds';
import { useAccent } from '@/ui/accent';
import { Camera, ChevronLeft, ChevronRight, ImagePlus, Images, Plus, SlidersHorizontal, Trash2 } from '@/ui/icons';
import { alpha, colors, layout, radius, space, textOn, type } from '@/ui/theme';
import { Button, Field, IconButton, PlainButton } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import { useLimits } from '../core/communityQueries';
import type { PhotoDraft } from '../core/draftRules';
import { photoEditorAvailable } from './PhotoEditor';
import type { Photos } from './usePhotos';

/**
 * Side of a square thumbnail; the tile that adds a photo has it too, so the strip keeps one
 * height.
 */
const THUMB = 68;
/**
 * Upper bound for the height of the large photo. A `width` of 400 gives 360, while 700 would give
 * 630 and is held at 520.
 */
const STAGE_MAX = 520;
/**
 * Read out for both edit buttons: the one on the photo shows just a short word, the one among the
 * tools just an icon.
 */
const EDIT = 'Fotoğrafı düzenle: kırp, filtre, ayarla';

interface PhotoPartProps {
  /**
   * Drawn from and acted on, but never copied into local state, so the caller's list stays the one
   * source.
   */
  photos: Photos;
  /**
   * Used to work out the height of the large photo; its actual width comes from the style, which
   * fills the parent.
   */
  width: number;
  /** Opens the editor for the selected photo. */
  onEdit: () => void;
}

/** The photos of a new post: none yet, or one shown large above the others. */
export function PhotoPart({ photos: list, width, onEdit }: PhotoPartProps) {
  // Read before the early return below, since hooks have to run in the same order on every render,
  // with or without photos.
  const { alt_max } = useLimits();
  // `select` goes by position, `describe` by the photo's key, so text typed for a photo stays with
  // it even if its position changes.
  const { photos, selected, select, describe } = list;
  const accent = useAccent();
  // Undefined for an empty list, where index 0 points at nothing; that alone decides between the
  // two views.
  const photo = photos[selected];
  if (!photo) return <NoPhotos photos={list} />;
  // Positions count from 0, names from 1: index 0 is read out as "Fotoğraf 1". It is the image's
  // label only while the photo has no description.
  const name = `Fotoğraf ${selected + 1}`;
  // Chosen once more, the photo stays selected when others are ready only now.
  const keep = () => select(selected);
  // Selects first and opens the editor second, so the editor is opened for the photo on screen.
  // The button on the photo and the one in `Tools` both come through here.
  const edit = () => {
    keep();
    onEdit();
  };
  return (
    <View style={styles.part}>
      <View>
        <Image
          source={{ uri: photo.uri }}
          contentFit="contain"
          accessible
          accessibilityLabel={photo.alt || name}
          style={[styles.stage, { height: Math.min(Math.round(width * 0.9), STAGE_MAX) }]}
        />
        {photoEditorAvailable() && (
          <PlainButton onPress={edit} aria-label={EDIT} style={[styles.edit, photo.src && { backgroundColor: accent }]}>
            <SlidersHorizontal size={16} color={photo.src ? textOn(accent) : colors.white} />
            <Text style={[styles.editText, photo.src && { color: textOn(accent) }]}>Düzenle</Text>
          </PlainButton>
        )}
      </View>
      <Strip photos={list} />
      <Tools photos={list} photo={photo} onEdit={edit} />
      <Field
        multiline
        value={photo.alt}
        onFocus={keep}
        onChangeText={(typed) => describe(photo.key, typed.replaceAll('\n', ' '))}
        maxLength={alt_max}
        placeholder="Açıklayıcı metin (ekran okuyucular için, isteğe bağlı)"
        aria-label={`${name} için açıklayıcı metin`}
      />
    </View>
  );
}

/**
 * Shown in place of the whole section while there is nothing to select. `isPicking` puts the
 * gallery button alone into its loading state; the camera button does not react to it.
 */
function NoPhotos({ photos: { isPicking, pickLibrary, pickCamera } }: { photos: Photos }) {
  const accent = useAccent();
  // The number in the hint comes from the limits, so the text follows when the limit changes.
  const { photos_max } = useLimits();
  return (
    <View style={styles.none}>
      <ImagePlus size={34} color={accent} />
      <Text role="heading" style={type.heading}>
        Fotoğraf ekle
      </Text>
      <Text style={[type.small, styles.centred]}>
        {`En fazla ${photos_max} fotoğraf · JPG, PNG ya da WEBP. Konum ve cihaz bilgileri silinir.`}
      </Text>
      <View style={styles.sources}>
        <Button
          title="Galeri"
          size="md"
          loading={isPicking}
          icon={<Images size={18} color={textOn(accent)} />}
          onPress={pickLibrary}
        />
        <Button
          title="Kamera"
          size="md"
          variant="secondary"
          icon={<Camera size={18} color={colors.text} />}
          onPress={pickCamera}
        />
      </View>
    </View>
  );
}

/**
 * The thumbnails in the order of the list, scrolled sideways. The tile that adds more comes last
 * and goes away once `remaining` is down to 0. Taps are let through while the keyboard is open, so
 * another photo can be chosen straight from the description field.
 */
function Strip({ photos: { photos, selected, select, remaining, isPicking, pickLibrary } }: { photos: Photos }) {
  const accent = useAccent();
  return (
    <ScrollView {...sideways} keyboardShouldPersistTaps="handled" contentContainerStyle={styles.strip}>
      {photos.map(({ key, uri, alt }, index) => {
        // Turns the border to the accent colour. The others keep a transparent border of the same
        // width, so no thumbnail changes size when the selection moves.
        const isSelected = index === selected;
        return (
          <PlainButton
            key={key}
            onPress={() => select(index)}
            aria-label={`Fotoğraf ${index + 1}${alt && `: ${alt}`}`}
            aria-selected={isSelected}
            style={[styles.thumb, { borderColor: isSelected ? accent : 'transparent' }]}
          >
            <Image source={{ uri }} contentFit="cover" style={StyleSheet.absoluteFill} />
            <Text maxFontSizeMultiplier={1.3} style={styles.number}>
              {index + 1}
            </Text>
          </PlainButton>
        );
      })}
      {remaining > 0 && (
        <PlainButton onPress={pickLibrary} aria-label="Fotoğraf ekle" style={[styles.thumb, styles.more]}>
          {isPicking ? <Wheel color={accent} /> : <Plus size={22} color={colors.textMuted} />}
        </PlainButton>
      )}
    </ScrollView>
  );
}

interface ToolsProps {
  photos: Photos;
  /**
   * The selected photo, already looked up by the parent, so there is no undefined case to handle
   * here.
   */
  photo: PhotoDraft;
  /**
   * The parent's wrapped version, which selects the photo before it opens the editor.
   */
  onEdit: () => void;
}

/**
 * Moves, edits or removes the selected photo, and shows its place and pixel size, for instance
 * "2/5 · 1200×900". Which photo is meant is not passed along: the move and remove actions work on
 * the selection held in `Photos`.
 */
function Tools({ photos: { photos, selected, moveSelected, removeSelected }, photo, onEdit }: ToolsProps) {
  const accent = useAccent();
  // With a single photo this is 0 and equals `selected`, so both arrows are disabled; otherwise
  // just the one pointing past an end is.
  const last = photos.length - 1;
  return (
    <View style={styles.tools}>
      <IconButton label="Sola taşı" disabled={selected === 0} onPress={() => moveSelected(-1)}>
        <ChevronLeft size={22} color={colors.text} />
      </IconButton>
      <Text style={[type.small, styles.size]}>
        {`${selected + 1}/${photos.length} · ${photo.width}×${photo.height}`}
      </Text>
      <IconButton label="Sağa taşı" disabled={selected === last} onPress={() => moveSelected(1)}>
        <ChevronRight size={22} color={colors.text} />
      </IconButton>
      {photoEditorAvailable() && (
        <IconButton label={EDIT} onPress={onEdit}>
          <SlidersHorizontal size={19} color={photo.src ? accent : colors.text} />
        </IconButton>
      )}
      <IconButton label="Bu fotoğrafı kaldır" onPress={removeSelected}>
        <Trash2 size={19} color={colors.danger} />
      </IconButton>
    </View>
  );
}

/**
 * `edit` and `number` are positioned absolutely and lie over their image. `more` is applied after
 * `thumb` and overrides its border and background while keeping its size. `overflow: 'hidden'` on
 * `thumb` clips the image to the rounded corners.
 */
const styles = StyleSheet.create({
  part: { gap: 10 },
  none: {
    alignItems: 'center',
    gap: 8,
    padding: space.xl,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: colors.borderStrong,
    borderRadius: radius.lg,
  },
  centred: { textAlign: 'center' },
  // Just as wide as its buttons, the row would break on some phones.
  sources: {
    alignSelf: 'stretch',
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    gap: 10,
    marginTop: 6,
  },
  stage: { width: '100%', borderRadius: radius.md, backgroundColor: colors.surface },
  edit: {
    ...layout.row,
    position: 'absolute',
    right: 10,
    bottom: 10,
    gap: 6,
    minHeight: 40,
    paddingHorizontal: 14,
    borderRadius: radius.pill,
    backgroundColor: alpha(colors.black, 0.7),
  },
  editText: { color: colors.white, fontSize: 14, fontWeight: '700' },
  strip: { gap: 8 },
  thumb: {
    width: THUMB,
    height: THUMB,
    borderWidth: 2.5,
    borderRadius: radius.sm,
    backgroundColor: colors.surface3,
    overflow: 'hidden',
  },
  number: {
    position: 'absolute',
    left: 3,
    top: 3,
    minWidth: 18,
    paddingHorizontal: 4,
    borderRadius: 9,
    backgroundColor: alpha(colors.black, 0.7),
    color: colors.white,
    fontSize: 11,
    lineHeight: 18,
    fontWeight: '700',
    textAlign: 'center',
    overflow: 'hidden',
  },
  more: {
    ...layout.centred,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: colors.borderStrong,
    backgroundColor: 'transparent',
  },
  tools: { ...layout.row, gap: 4 },
  size: { flex: 1, textAlign: 'center' },
});
