import { ActivityIndicator, type ActivityIndicatorProps } from 'react-native';

/** Turns while something is under way, and says so to whoever cannot see it. */
export const Wheel = (props: ActivityIndicatorProps) => <ActivityIndicator aria-label="Yükleniyor" {...props} />;
