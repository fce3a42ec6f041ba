import { useQuery } from '@tanstack/react-query';
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import type { CommunityPost } from '@/api/records/community';
import { KeyboardScroll } from '@/platform/keyboardScroll';
import { useBackFromHere } from '@/services/backNavigation';
import { toast } from '@/services/toastStore';
import { useSoleChange } from '@/services/useChange';
import { colors, layout, space, type } from '@/ui/theme';
import { Button, ErrorBanner, Field, Header, haptic, ListSkeleton } from '@/ui/uiKit';
import { useLeaveGuard } from '@/ui/useLeaveGuard';
import { useColumn } from '../core/column';
import { communityErrorText } from '../core/communityErrors';
import { CommunityGate } from '../core/communityGate';
import { postQuery, useLimits } from '../core/communityQueries';
import { currentPost } from '../core/communityStores';
import { canWrite, putPost, reportWriteError } from '../core/communityWrites';

const COLUMN_MAX = 640;

const head = <Header title="Açıklamayı düzenle" />;
const waiting = <ListSkeleton rows={2} />;

/** Another caption for a post of the user's own. */
export default function AciklamaDuzenle() {
  const id = Number(useLocalSearchParams<{ post: string }>().post);
  return (
    <View style={layout.screen}>
      <CommunityGate chrome={head} loading={waiting}>
        <Loaded key={id} id={id} />
      </CommunityGate>
    </View>
  );
}

function Loaded({ id }: { id: number }) {
  const { data, error, refetch } = useQuery(postQuery(id));
  if (data) return <Editor post={data} />;
  return (
    <>
      {head}
      {waiting}
      {error && <ErrorBanner text={communityErrorText(error)} onRetry={() => void refetch()} />}
    </>
  );
}

function Editor({ post }: { post: CommunityPost }) {
  const { caption_max: max } = useLimits();
  const { side } = useColumn(COLUMN_MAX);
  const stored = currentPost(post).caption;
  const [typed, setTyped] = useState<string>();
  const caption = typed ?? stored;
  const isChanged = caption !== stored;
  const goBack = useBackFromHere();

  const saving = useSoleChange(`caption of post ${post.id}`, {
    repeatable: true,
    send: (text: string) => getApi().community.updatePost(post.id, { caption: text }),
    done(answer) {
      haptic.success();
      putPost(answer, 'caption', 'entities', 'edited_at');
      toast.success('Gönderi güncellendi');
    },
    onScreen() {
      setTyped(undefined);
      goBack();
    },
    failed: (error) => reportWriteError(error, 'Kaydedilemedi'),
  });
  useLeaveGuard(isChanged && !saving.busy);
  const save = () => {
    if (caption.length > max) toast.error('Açıklama çok uzun', `En fazla ${max} karakter olabilir.`);
    else if (canWrite()) saving.run(caption);
  };
  return (
    <>
      <Header
        title="Açıklamayı düzenle"
        action={<Button title="Kaydet" size="md" loading={saving.busy} disabled={!isChanged} onPress={save} />}
      />
      <KeyboardScroll contentContainerStyle={[styles.form, { paddingHorizontal: side + space.lg }]}>
        <Field
          multiline
          autoFocus
          value={caption}
          onChangeText={setTyped}
          // What would be typed now would be lost.
          editable={!saving.busy}
          placeholder="Açıklama"
          aria-label="Açıklama"
          style={styles.text}
        />
        <Text style={[type.caption, styles.count, caption.length > max && styles.tooLong]}>
          {caption.length}/{max}
        </Text>
        <Text style={type.small}>Fotoğraflar değiştirilemez. #etiket ve @kullanıcı kullanabilirsin.</Text>
      </KeyboardScroll>
    </>
  );
}

const styles = StyleSheet.create({
  form: { gap: 6, paddingVertical: space.sm },
  text: { minHeight: 180, textAlignVertical: 'top' },
  count: { textAlign: 'right' },
  tooLong: { color: colors.danger },
});
