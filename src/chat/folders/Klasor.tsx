import { useLocalSearchParams } from 'expo-router';
import { View } from 'react-native';
import { errorMessage } from '@/api/errors';
import { useFolders } from '@/chat/engine/conversations/chatFolders';
import { layout } from '@/ui/theme';
import { ErrorBanner, Header, ListSkeleton } from '@/ui/uiKit';
import { FolderForm } from './FolderForm';

/** Makes a folder of conversations, or with the parameter `id` changes one. */
export default function Klasor() {
  const { id } = useLocalSearchParams<{ id?: string }>();
  const folderId = id ? Number(id) : null;
  const { data: folders, error, refetch } = useFolders(true);
  // A folder whose content is unknown must not be edited: saving it would empty it.
  if (folderId === null || folders) {
    return <FolderForm id={folderId} folder={folders?.find((one) => one.id === folderId)} />;
  }
  return (
    <View style={layout.screen}>
      <Header title="Klasörü düzenle" />
      {error ? <ErrorBanner text={errorMessage(error)} onRetry={() => void refetch()} /> : <ListSkeleton rows={6} />}
    </View>
  );
}
