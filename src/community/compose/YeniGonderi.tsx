/*
 * Puts the composer behind the community gate, which is given the header as its `chrome` because
 * the screen draws none itself.
 */
import { View } from 'react-native';
import { layout } from '@/ui/theme';
import { Header } from '@/ui/uiKit';
import { CommunityGate } from '../core/communityGate';
import { Composer } from './Composer';

/** A new post. */
export default function YeniGonderi() {
  return (
    <View style={layout.screen}>
      <CommunityGate chrome={<Header title="Yeni gönderi" />}>
        <Composer />
      </CommunityGate>
    </View>
  );
}
