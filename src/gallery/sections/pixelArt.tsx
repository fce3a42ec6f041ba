/*
 * Draws the pixel stickers, the Pemmo mascot and the pixel font on one page, so that their sizes,
 * poses and letters can be compared by eye. The lists come from the drawing modules where they
 * export one, so a new sticker or pose appears here without a change. Two pieces of state drive
 * the first mascot: the chips set its pose, and one extra chip raises a counter. The second mascot
 * has fixed props and ignores both.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { MASCOT_POSES, type MascotPose, PEMMO_LABEL } from '@/ui/pixel/mascotArt';
import { Halo, PemmoMascot, PoseSvg } from '@/ui/pixel/PemmoMascot';
import { PixelText } from '@/ui/pixel/pixelFont';
import { STICKER_KEYS, Sticker, stickerLabel } from '@/ui/pixel/stickers';
import { useReduceMotion } from '@/ui/reduceMotion';
import { colors, layout, type } from '@/ui/theme';
import { Chip } from '@/ui/uiKit';

export const title = 'Piksel çizimler';

/**
 * `Object.keys` returns plain strings, hence the cast. The chips stand in the order in which
 * `PEMMO_LABEL` declares its keys.
 */
const POSES = Object.keys(PEMMO_LABEL) as MascotPose[];
/**
 * Each string is also the React key of its line, so no two may be equal. Q is not among them; the
 * last sample of the page draws it.
 */
const LETTERS = ['ABCÇDEFGĞHIİJKLM', 'NOÖPRSŞTUÜVYZWX', '0123456789', '%!?.:-+/'];

export default function PixelArtSection() {
  const [pose, setPose] = useState<MascotPose>('idle');
  // A counter rather than a flag: two presses pass 1 and then 2, so the prop changes at each press
  // even while the pose stays the same.
  const [beat, setBeat] = useState(0);
  const reduced = useReduceMotion();
  return (
    <View style={styles.page}>
      <Text style={type.heading}>Çıkartmalar</Text>
      <View style={styles.wrap}>
        {STICKER_KEYS.map((key) => (
          <View key={key} style={styles.sticker}>
            <Sticker name={key} size={120} />
            <Text style={type.caption}>{stickerLabel(key)}</Text>
          </View>
        ))}
      </View>
      <View style={styles.wrap}>
        {[34, 76, 150].map((size) => (
          <Sticker key={size} name="kahve" size={size} />
        ))}
      </View>

      <Text style={type.heading}>Pemmo</Text>
      <View style={styles.stage}>
        <PemmoMascot pose={pose} beat={beat} active reduced={reduced} />
        <PemmoMascot pose="sad" beat={0} size={34} active={false} reduced />
      </View>
      <View style={styles.wrap}>
        {POSES.map((name) => (
          <Chip key={name} label={name} active={name === pose} onPress={() => setPose(name)} />
        ))}
        <Chip label="Tepki" onPress={() => setBeat(beat + 1)} />
      </View>
      <View style={styles.wrap}>
        {MASCOT_POSES.map((layer) => (
          <View key={layer} style={styles.sticker}>
            <PoseSvg layer={layer} size={110} />
            <Text style={type.caption}>{layer}</Text>
          </View>
        ))}
        <Halo size={110} />
      </View>

      <Text style={type.heading}>Piksel yazı</Text>
      {LETTERS.map((text) => (
        <PixelText key={text} text={text} />
      ))}
      <PixelText text="Yükleniyor" px={2} color="#c4b5fd" />
      <PixelText text="Yeni rozet!" px={4} color="#fde68a" shadow="rgba(76,29,149,0.95)" />
      <PixelText text="ışık İnci, Q" shadow={null} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { gap: 16, padding: 16 },
  wrap: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  sticker: { alignItems: 'center', backgroundColor: colors.bubbleIn, borderRadius: 14, padding: 4 },
  stage: { ...layout.row, justifyContent: 'space-around', height: 200 },
});
