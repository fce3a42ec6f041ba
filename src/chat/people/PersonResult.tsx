import { router } from 'expo-router';
import { StyleSheet, Text } from 'react-native';
import { handleLine } from '@/api/displayNames';
import type { Person } from '@/api/records/people';
import { colors, layout, radius, textOn } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import { PersonRow } from './PersonRow';
import { searchOffer } from './peopleRules';
import { useTalk } from './talkTo';

/** A person found by a search, with a button to write to them. */
export function PersonResult({ p, accent }: { p: Person; accent: string }) {
  const { run, busy } = useTalk(p);
  const { text, enabled, strong } = searchOffer(p.relation);
  const color = strong ? textOn(accent) : enabled ? colors.text : colors.textSubtle;

  return (
    <PersonRow
      person={p}
      facts={[handleLine(p.name, p.handle), p.personal ? 'Kişisel hesap' : p.business]}
      onPress={() => router.push({ pathname: '/kisi/[id]', params: { id: String(p.id) } })}
      action={
        <PlainButton
          onPress={() => run()}
          disabled={!enabled || busy}
          hitSlop={8}
          aria-label={`${text}: ${p.name}`}
          aria-busy={busy}
          style={[styles.pill, strong && { backgroundColor: accent }]}
          fade={0.8}
        >
          {busy ? (
            <Wheel size="small" color={color} />
          ) : (
            <Text numberOfLines={1} style={[styles.text, { color }]}>
              {text}
            </Text>
          )}
        </PlainButton>
      }
    />
  );
}

const styles = StyleSheet.create({
  pill: {
    ...layout.centred,
    minWidth: 64,
    minHeight: 36,
    paddingHorizontal: 14,
    borderRadius: radius.pill,
    backgroundColor: colors.surface2,
  },
  text: { fontSize: 13.5, fontWeight: '700' },
});
