/*
 * A section heading that is also a link: the label fills the line, an arrow closes it, and the
 * caller decides through `onPress` where a tap leads.
 */
import { StyleSheet, Text } from 'react-native';
import { ChevronRight } from '@/ui/icons';
import { colors, layout, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';

export function SectionLink({ label, onPress }: { label: string; onPress: () => void }) {
  return (
    <PlainButton role="link" hitSlop={8} onPress={onPress} style={styles.link} fade={0.7}>
      <Text role="heading" style={[type.label, layout.fill]}>
        {label}
      </Text>
      <ChevronRight size={16} color={colors.textSubtle} />
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  link: { ...layout.row, gap: 4, paddingHorizontal: 4 },
});
