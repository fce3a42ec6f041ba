/*
 * Shows what can be attached as a grid of tiles and reports the chosen one once the sheet has had
 * time to close. A tap closes the sheet at once and leaves `onPick` to a timer, whose handle lives
 * in a ref so that it outlasts redraws. The tiles come from `attachChoices`, fed with the props
 * that are not the sheet's own.
 */
import { useEffect, useRef } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import Animated, { FadeIn, ReduceMotion } from 'react-native-reanimated';
import { useLargeLetters } from '@/ui/largeLetters';
import { Sheet } from '@/ui/Sheet';
import { alpha, layout, radius, type } from '@/ui/theme';
import { haptic } from '@/ui/uiKit';
import { type AttachKey, type AttachOffer, attachChoices } from './attachChoices';

/** A picker must not open over a sheet that is still closing. */
const CLOSING_MS = 220;
/**
 * Each tile starts to fade in this much after the one before it: the fourth, with index 3, after
 * 75 ms.
 */
const STAGGER_MS = 25;

export interface AttachSheetProps extends AttachOffer {
  open: boolean;
  onClose: () => void;
  onPick: (key: AttachKey) => void;
}

export function AttachSheet({ open, onClose, onPick, ...offer }: AttachSheetProps) {
  const large = useLargeLetters();
  const picking = useRef<ReturnType<typeof setTimeout>>(undefined);
  // A pick still waiting when the sheet is unmounted is dropped, so that no picker opens for a
  // screen that is gone.
  useEffect(() => () => clearTimeout(picking.current), []);
  const pick = (key: AttachKey) => {
    haptic.select();
    onClose();
    // A second tap while the sheet closes replaces the first, so one picker opens, for the tile
    // tapped last.
    clearTimeout(picking.current);
    picking.current = setTimeout(() => onPick(key), CLOSING_MS);
  };
  return (
    <Sheet open={open} onClose={onClose} title="Paylaş" contentStyle={styles.tiles}>
      {attachChoices(offer).map(({ key, label, icon: Icon, color }, i) => (
        <Animated.View
          key={key}
          entering={FadeIn.delay(i * STAGGER_MS)
            .duration(160)
            .reduceMotion(ReduceMotion.System)}
          style={large ? styles.widePlace : styles.place}
        >
          <Pressable
            onPress={() => pick(key)}
            role="button"
            aria-label={label}
            style={({ pressed }) => [styles.tile, pressed && styles.pressed]}
          >
            <View style={[styles.icon, { backgroundColor: alpha(color, 0.16) }]}>
              <Icon size={25} color={color} />
            </View>
            <Text numberOfLines={2} maxFontSizeMultiplier={1.7} style={styles.label}>
              {label}
            </Text>
          </Pressable>
        </Animated.View>
      ))}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: 10, paddingTop: 6, paddingBottom: 8 },
  place: { width: '25%' },
  widePlace: { width: '33.3%' },
  tile: { alignItems: 'center', gap: 8, paddingVertical: 10, paddingHorizontal: 2 },
  pressed: { transform: [{ scale: 0.94 }] },
  icon: { ...layout.centred, width: 60, height: 60, borderRadius: radius.lg },
  label: { ...type.caption, fontWeight: '600', textAlign: 'center' },
});
