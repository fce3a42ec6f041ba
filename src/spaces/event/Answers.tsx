import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Rsvp, SpaceEvent } from '@/api/records/spaces';
import { Check } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { LINE } from '../core/spaceKit';
import { useAnswer } from './useAnswer';

const ANSWERS: [status: Rsvp, label: string][] = [
  ['going', 'Geliyorum'],
  ['maybe', 'Belki'],
  ['no', 'Gelemem'],
];

/** From this width on, at normal letters, the answers stand side by side. */
const ROOMY = 360;

/** Whether the user comes. The choice moves once the server has taken it. */
export function Answers({ event: { id, my_rsvp, space } }: { event: SpaceEvent }) {
  const { bottom } = useSafeAreaInsets();
  const { width, fontScale } = useWindowDimensions();
  const flexBasis = width / fontScale >= ROOMY ? 0 : 'auto';
  const answer = useAnswer(space.id);
  return (
    <View style={[styles.bar, { paddingBottom: bottom + 10 }]}>
      <View style={styles.buttons}>
        {ANSWERS.map(([status, label]) => {
          const chosen = status === my_rsvp;
          return (
            <Pressable
              key={status}
              onPress={() => answer.run({ id, status })}
              disabled={answer.busy}
              role="button"
              aria-pressed={chosen}
              accessibilityState={{ selected: chosen, disabled: answer.busy }}
              style={({ pressed }) => [
                styles.button,
                { flexBasis },
                status === 'going' && styles.wide,
                chosen && styles.chosen,
                (pressed || answer.busy) && styles.dim,
              ]}
            >
              {chosen ? <Check size={17} color="#09090b" /> : null}
              <Text style={[styles.label, chosen && styles.chosenLabel]}>{label}</Text>
            </Pressable>
          );
        })}
      </View>
      <Text style={styles.hint}>1 saat önce ve çıkarken hatırlatırız</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { gap: 8, paddingHorizontal: 16, paddingTop: 12, borderTopWidth: 1, borderTopColor: LINE },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  button: {
    ...layout.row,
    flexGrow: 1,
    minHeight: 48,
    justifyContent: 'center',
    gap: 6,
    paddingHorizontal: 8,
    borderRadius: 14,
    backgroundColor: '#1c1c21',
  },
  wide: { flexGrow: 2 },
  chosen: { backgroundColor: '#f4f4f5' },
  dim: { opacity: 0.7 },
  label: { fontSize: 14, fontWeight: '600', color: colors.text },
  chosenLabel: { fontSize: 15, fontWeight: '700', color: '#09090b' },
  hint: { fontSize: 12, lineHeight: 17, textAlign: 'center', color: colors.textSubtle },
});
