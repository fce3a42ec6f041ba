import { ActivityIndicator, StyleSheet } from 'react-native';
import { useAccent } from '../accent';

/** Stands where the rest of a list, or a list without a shape of its own, will be. */
export const LoadingWheel = () => <ActivityIndicator color={useAccent()} style={styles.wheel} />;

const styles = StyleSheet.create({ wheel: { marginVertical: 20 } });
