import { StyleSheet } from 'react-native';
import { useAccent } from '../accent';
import { Wheel } from '../Wheel';

/** Stands where the rest of a list, or a list without a shape of its own, will be. */
export const LoadingWheel = () => <Wheel color={useAccent()} style={styles.wheel} />;

const styles = StyleSheet.create({ wheel: { marginVertical: 20 } });
