import { StyleSheet, View } from 'react-native';
import { colors } from './theme';

/** The short bar at the top edge of a sheet. */
export const GrabHandle = () => <View style={styles.handle} />;

const styles = StyleSheet.create({
  handle: {
    width: 40,
    height: 4,
    borderRadius: 2,
    backgroundColor: colors.borderStrong,
    alignSelf: 'center',
    marginBottom: 8,
  },
});
