import { StyleSheet, Text, View } from 'react-native';
import { cut } from '@/api/cut';
import { MapPin, MessageCircle } from '@/ui/icons';
import { colors, type } from '@/ui/theme';
import { Field, Row } from '@/ui/uiKit';
import { RowFrame } from '../core/AddRow';
import { useCommunityConfig, useLimits } from '../core/communityQueries';
import { MusicChip, pickMusic } from '../core/music/musicPicker';
import { PlaceChip } from '../places/PlaceChip';
import { pickPlace } from '../places/placeKit';
import { Audience } from './Audience';
import type { ComposerState } from './useComposer';

/** The field takes a little more than may be sent, so that one sees what is too much. */
const OVERLENGTH = 100;

/** What is said about the photos, and who may see and answer it. */
export function ComposerForm({ post }: { post: ComposerState }) {
  const { choices, choose } = post;
  const addMusic = async () => {
    const music = await pickMusic();
    if (music) choose({ music });
  };
  return (
    <>
      <CaptionField text={post.caption} onChange={post.setCaption} />
      <Place post={post} />
      <Audience value={choices.visibility} onChange={(visibility) => choose({ visibility })} />
      <MusicChip music={choices.music} onPick={() => void addMusic()} onClear={() => choose({ music: null })} />
      <RowFrame>
        <Row
          icon={<MessageCircle size={18} color={colors.textMuted} />}
          title="Yorumlara izin ver"
          on={choices.comments_enabled}
          onPress={() => choose({ comments_enabled: !choices.comments_enabled })}
          last
        />
      </RowFrame>
    </>
  );
}

function CaptionField({ text, onChange }: { text: string; onChange: (text: string) => void }) {
  const { caption_max: max } = useLimits();
  return (
    <View style={styles.caption}>
      <Field
        multiline
        value={text}
        onChangeText={(typed) => onChange(cut(typed, max + OVERLENGTH))}
        placeholder="Bir şeyler yaz… #etiket ve @kullanıcı kullanabilirsin"
        aria-label="Açıklama"
        style={styles.captionText}
      />
      <Text style={[type.caption, styles.count, text.length > max && styles.tooLong]}>
        {text.length}/{max}
      </Text>
    </View>
  );
}

function Place({ post: { place, setPlace, location, setLocation } }: { post: ComposerState }) {
  const hasPlaces = useCommunityConfig().data?.places;
  const { location_max } = useLimits();
  const addPlace = async () => {
    const picked = await pickPlace();
    if (picked) setPlace(picked);
  };
  if (hasPlaces) return <PlaceChip value={place} onPick={() => void addPlace()} onClear={() => setPlace(null)} />;
  return (
    <Field
      value={location}
      onChangeText={(typed) => setLocation(cut(typed, location_max))}
      maxLength={location_max}
      placeholder="Konum ekle (isteğe bağlı, ör. Kadıköy)"
      aria-label="Konum"
      right={<MapPin size={18} color={colors.textMuted} />}
    />
  );
}

const styles = StyleSheet.create({
  caption: { gap: 4 },
  captionText: { minHeight: 110, textAlignVertical: 'top' },
  count: { textAlign: 'right' },
  tooLong: { color: colors.danger },
});
