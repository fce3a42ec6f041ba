import { StyleSheet, View } from 'react-native';

/** The first one lies on top. */
const GLOWS = [
  'radial-gradient(60% 60% at 60% 100%, rgba(245,158,11,0.8) 0%, rgba(245,158,11,0) 100%)',
  'radial-gradient(60% 60% at 85% 20%, rgba(236,72,153,1) 0%, rgba(236,72,153,0) 100%)',
  'radial-gradient(70% 70% at 20% 30%, rgba(139,92,246,1) 0%, rgba(139,92,246,0) 100%)',
];

/** The cover of somebody who has not chosen one. */
export const CoverGlow = () => <View style={styles.ground} />;

const styles = StyleSheet.create({
  ground: { ...StyleSheet.absoluteFill, backgroundColor: '#1e1032', backgroundImage: GLOWS.join(', ') },
});
