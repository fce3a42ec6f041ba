import { router, usePathname } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useCall } from '@/calls/core/callStore';
import { useGroupCall } from '@/calls/core/groupCallStore';
import { ONE_SCREEN } from '@/calls/core/openCall';
import { useTime } from '@/services/useNow';
import { MonitorUp, Phone, UsersRound } from '@/ui/icons';
import { layout } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { callPill } from './callPillRules';

const ICONS = { phone: Phone, share: MonitorUp, group: UsersRound };

/** Largest font scale that fits the pill. */
const LARGEST = 1.3;
const TOP = 6;
const HEIGHT = 34;
/** Height that screens leave free for the pill. */
export const PILL_ROOM = TOP + HEIGHT;

export const usePillShown = (): boolean => callPill(usePathname(), useCall(), useGroupCall(), 0) !== null;

/** Leads back to the running call. */
export const CallReturnPill = () => (usePillShown() ? <Pill /> : null);

function Pill() {
  const path = usePathname();
  const insets = useSafeAreaInsets();
  const now = useTime(true);
  const pill = callPill(path, useCall(), useGroupCall(), now);
  if (!pill) return null;
  const Icon = ICONS[pill.icon];
  return (
    // Without a view of its own for the strip, a phone would lift the pill above the toasts, too.
    <View collapsable={false} style={[styles.strip, { top: insets.top + TOP }]}>
      <PlainButton
        accessibilityLabel={pill.label}
        onPress={() => router.push(pill.href, ONE_SCREEN)}
        style={styles.pill}
        fade={0.85}
      >
        <Icon size={15} color="#ffffff" />
        <View style={styles.texts}>
          <Text numberOfLines={1} maxFontSizeMultiplier={LARGEST} style={[styles.text, styles.name]}>
            {pill.name}
          </Text>
          <Text numberOfLines={1} maxFontSizeMultiplier={LARGEST} style={styles.text}>
            · {pill.facts}
          </Text>
        </View>
        <Text maxFontSizeMultiplier={LARGEST} style={styles.back}>
          Dön
        </Text>
      </PlainButton>
    </View>
  );
}

const styles = StyleSheet.create({
  strip: { position: 'absolute', left: 0, right: 0, alignItems: 'center', pointerEvents: 'box-none' },
  pill: {
    ...layout.row,
    gap: 8,
    maxWidth: '92%',
    height: HEIGHT,
    paddingHorizontal: 14,
    borderRadius: 17,
    backgroundColor: '#15803d',
    elevation: 8,
  },
  texts: { flexDirection: 'row', flexShrink: 1, gap: 4 },
  text: { color: '#ffffff', fontSize: 13, fontWeight: '700', fontVariant: ['tabular-nums'], flexShrink: 0 },
  name: { flexShrink: 1 },
  back: { color: '#dcfce7', fontSize: 13, fontWeight: '800' },
});
