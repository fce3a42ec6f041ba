import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { covered } from '@/platform/dialog';
import { KeyboardScroll } from '@/platform/keyboardScroll';
import { safeBack } from '@/services/backNavigation';
import { TapShield } from '@/ui/TapShield';
import { space, type } from '@/ui/theme';
import { Button, ErrorBanner, Header } from '@/ui/uiKit';
import { useColumn } from '../core/column';
import { RestrictionBanner } from '../core/communityGate';
import { useCommunityConfig } from '../core/communityQueries';
import { REQUEST_LIMIT_BYTES } from '../core/draftRules';
import { ComposerForm } from './ComposerForm';
import { PhotoEditor } from './PhotoEditor';
import { PhotoPart } from './PhotoPart';
import { UploadProgress } from './UploadProgress';
import { type ComposerState, useComposer } from './useComposer';

const COLUMN_MAX = 640;

/** Where a post is written and sent. */
export function Composer() {
  const post = useComposer();
  const { photos, isUploading, isEmpty, share } = post;
  const [isEditing, setEditing] = useState(false);
  const photo = photos.photos[photos.selected];
  const { width, side } = useColumn(COLUMN_MAX);
  const { bottom } = useSafeAreaInsets();
  const margin = side + space.lg;
  return (
    <>
      <Header
        title="Yeni gönderi"
        action={
          <Button
            title="Paylaş"
            size="md"
            loading={isUploading}
            disabled={isEmpty || photos.isPicking}
            onPress={() => share(false)}
            style={styles.share}
          />
        }
      />
      {/* Above the form, where it is seen however far one has scrolled. */}
      {isUploading && (
        <View style={{ marginHorizontal: margin, marginBottom: space.sm }}>
          <UploadProgress progress={post.progress} onCancel={safeBack} />
        </View>
      )}
      <KeyboardScroll
        scrollEnabled={!isUploading}
        contentContainerStyle={[styles.content, { paddingHorizontal: margin, paddingBottom: bottom + 32 }]}
      >
        <RestrictionBanner />
        <View {...(isUploading && covered)} style={[styles.form, isUploading && styles.locked]}>
          <PhotoPart photos={photos} width={width - 2 * space.lg} onEdit={() => setEditing(true)} />
          <ComposerForm post={post} />
          <Notes post={post} />
        </View>
        <SendButtons post={post} />
      </KeyboardScroll>
      {/* Once a photo is removed, the next one or another button lies beneath the finger, and so it is after its editor. */}
      <TapShield key={`${photos.photos.length} ${isEditing}`} />
      {isEditing && photo && (
        <PhotoEditor
          key={photo.key}
          source={photo.src ?? photo}
          state={photo.edit}
          onClose={() => setEditing(false)}
          onDone={(edited) => {
            setEditing(false);
            photos.applyEdit(photo.key, edited);
          }}
        />
      )}
    </>
  );
}

const MB = 1_048_576;
const LARGE = 0.8 * REQUEST_LIMIT_BYTES;
const POSTS_OF_NEW_ACCOUNTS = 3;

function Notes({ post: { isNewAccount, photos } }: { post: ComposerState }) {
  const perDay = useCommunityConfig().data?.rates?.posts_per_day_new ?? POSTS_OF_NEW_ACCOUNTS;
  const bytes = photos.photos.reduce((sum, { size }) => sum + (size ?? 0), 0);
  return (
    <>
      {isNewAccount && (
        <Text style={type.small}>
          {`Yeni hesaplar ilk 24 saatte günde en fazla ${perDay} gönderi paylaşabilir ve bağlantı ekleyemez.`}
        </Text>
      )}
      {bytes > LARGE && (
        <Text style={type.small}>{`Toplam boyut: ${Math.round(bytes / MB)} MB (en fazla 40 MB).`}</Text>
      )}
    </>
  );
}

function SendButtons({ post: { photos, failure, isUploading, isEmpty, share } }: { post: ComposerState }) {
  // What failed is tried again, so that nobody publishes what was to be a draft.
  const again = failure && photos.photos.length > 0 ? failure : null;
  return (
    <View style={styles.buttons}>
      {failure && <ErrorBanner inPage text={failure.text} />}
      <Button
        title={again ? 'Yeniden dene' : 'Paylaş'}
        loading={isUploading}
        disabled={photos.isPicking}
        onPress={() => share(again?.draft ?? false)}
      />
      <Button
        title="Taslağa kaydet"
        variant="secondary"
        disabled={isUploading || isEmpty || photos.isPicking}
        onPress={() => share(true)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  share: { minWidth: 92 },
  content: { gap: space.lg, paddingTop: space.sm },
  locked: { opacity: 0.6, pointerEvents: 'none' },
  form: { gap: space.lg },
  buttons: { gap: 10 },
});
