/*
 * Shows the message requests under a header, in a scroll view that can be pulled down to load them
 * again.
 */
import { RefreshControl, ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { queryClient } from '@/api/serverCache';
import { layout } from '@/ui/theme';
import { Header } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { REQ_KEY, RequestsList } from './RequestsList';

export default function Istekler() {
  const { bottom } = useSafeAreaInsets();
  // The pull only marks the cached requests as stale by their key; the list below reads them from
  // the cache itself.
  const pull = usePullToRefresh(() => [queryClient.invalidateQueries({ queryKey: REQ_KEY })]);
  // `flexGrow` lets short content fill the height, and the padding keeps the last card clear of
  // the bottom edge.
  return (
    <View style={layout.screen}>
      <Header title="Mesaj istekleri" subtitle="Seninle ilk kez yazışmak isteyenler" />
      <ScrollView
        refreshControl={<RefreshControl {...pull} />}
        contentContainerStyle={{ flexGrow: 1, paddingBottom: bottom }}
      >
        <RequestsList />
      </ScrollView>
    </View>
  );
}
