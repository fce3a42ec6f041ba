import { StyleSheet, View } from 'react-native';
import { colors } from '@/ui/theme';

/** On the corner of the chat's icon: somebody has written. */
export const UnreadDot = ({ show, color }: { show: boolean; color: string }) =>
  show ? <View style={[styles.dot, { backgroundColor: color }]} /> : null;

const styles = StyleSheet.create({
  dot: {
    position: 'absolute',
    top: -2,
    right: -3,
    width: 9,
    height: 9,
    borderRadius: 5,
    borderWidth: 1.5,
    borderColor: colors.bg,
  },
});
