import { StyleSheet, View } from 'react-native';
import { colors } from '@/ui/theme';
import { Header } from '@/ui/uiKit';
import { CommunityGate } from '../core/communityGate';
import { Composer } from './Composer';

/** A new post. */
export default function YeniGonderi() {
  return (
    <View style={styles.screen}>
      <CommunityGate chrome={<Header title="Yeni gönderi" />}>
        <Composer />
      </CommunityGate>
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: colors.bg } });
