/*
 * Route screen that reads the post's id from the address and shows the post behind the community
 * gate.
 */
import { useLocalSearchParams } from 'expo-router';
import { View } from 'react-native';
import { layout } from '@/ui/theme';
import { Header } from '@/ui/uiKit';
import { CommunityGate } from '../core/communityGate';
import { PostDetail } from './PostDetail';

/** One post. */
export default function GonderiEkrani() {
  // Parameters arrive as text; `yorum=1` asks for open comments. The id is also the key, so
  // another post starts with fresh state.
  const { id, yorum } = useLocalSearchParams<{ id: string; yorum?: string }>();
  return (
    <View style={layout.screen}>
      <Header title="Gönderi" />
      <CommunityGate>
        <PostDetail key={id} id={Number(id)} openComments={yorum === '1'} />
      </CommunityGate>
    </View>
  );
}
