/*
 * Lets the user pick one song and hands it to `finishMusicPick`, then goes back. A song comes
 * either from a search, offered if the configuration allows it, or from a pasted link, which is
 * offered in both cases. Both ways end in the same `choose`, and leaving the screen without a
 * choice reports null instead. The search text is held by the screen because the search and the
 * link area below it both depend on it.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import type { MusicTrack } from '@/api/records/community';
import { KeyboardRoom } from '@/platform/keyboard';
import { List } from '@/platform/list';
import { safeBack } from '@/services/backNavigation';
import { toast } from '@/services/toastStore';
import { searchedList } from '@/ui/searchedList';
import { colors, layout, space, type } from '@/ui/theme';
import { Button, EmptyLine, Field, FootBar, Header, PlainButton, SearchBox } from '@/ui/uiKit';
import { useColumn } from '../core/column';
import { useCommunityConfig } from '../core/communityQueries';
import { MusicCover } from '../core/music/musicCard';
import { finishMusicPick } from '../core/music/musicPicker';
import { useTypedSearch } from '../core/useTypedSearch';
import { LINK_EXAMPLE, trackFromLink } from './trackLink';

/**
 * Milliseconds, handed to the search hook as its pause.
 */
const PAUSE_MS = 350;
/**
 * Counted after trimming: " a " has one character left and starts no search, "ab" does.
 */
const LONG_ENOUGH = 2;
const COVER = 48;

/** Finds the song of a post, by its name or by a copied link. */
export default function SarkiSec() {
  // While the configuration has not arrived the value is undefined and counts as no search, so the
  // instructions for copying a link are shown until then.
  const canSearch = useCommunityConfig().data?.music?.search === true;
  const { side } = useColumn();
  // Raw text with its spaces. Any of it, even a single blank, makes the link area brief.
  const [typed, setTyped] = useState('');
  // A ref and not state: the cleanup below was created on the first render and would see a state
  // value from that time, whereas it reads the ref as it is at the end.
  const isAnswered = useRef(false);
  // The empty dependency list makes the cleanup run when the screen goes away, whichever way the
  // user left it.
  useEffect(
    () => () => {
      // Skipped after a choice, as the null would otherwise follow the track that was just handed
      // over.
      if (!isAnswered.current) finishMusicPick(null);
    },
    [],
  );
  // The first choice counts. A second tap while the screen is closing would hand over another
  // track and go back one screen too far, so the flag is set before anything else happens.
  const choose = (track: MusicTrack) => {
    if (isAnswered.current) return;
    isAnswered.current = true;
    finishMusicPick(track);
    safeBack();
  };
  return (
    <View style={layout.screen}>
      <KeyboardRoom>
        <Header title="Şarkı ekle" />
        {canSearch ? (
          <SongSearch typed={typed} onType={setTyped} side={side} onChoose={choose} />
        ) : (
          <Text style={[type.body, styles.how, { marginHorizontal: side + space.lg }]}>
            Spotify’da şarkıyı aç → Paylaş → Bağlantıyı kopyala, sonra aşağıya yapıştır.
          </Text>
        )}
        <LinkArea side={side} canSearch={canSearch} isBrief={typed !== ''} onChoose={choose} />
      </KeyboardRoom>
    </View>
  );
}

interface PartProps {
  /** The column's margin. */
  side: number;
  /**
   * Called with a found song as well as with one read from a link.
   */
  onChoose: (track: MusicTrack) => void;
}

interface SongSearchProps extends PartProps {
  typed: string;
  onType: (text: string) => void;
}

/**
 * Search box, error line and results. The list is emptied as soon as the text gets too short,
 * whatever the hook still holds, and "Sonuç yok." waits for an answer, so it does not flash up
 * while the first one is on its way.
 */
function SongSearch({ typed, onType, side, onChoose }: SongSearchProps) {
  const text = typed.trim();
  const isLong = text.length >= LONG_ENOUGH;
  // Null stands for nothing to search. The `signal` goes on to the request so that a search can be
  // aborted.
  const { items, busy, error, isAnswered } = useTypedSearch(
    isLong ? text : null,
    PAUSE_MS,
    async (q, signal) => (await getApi().community.musicSearch(q, { signal })).tracks,
  );
  // The rows add `space.lg` of their own inside the list, which is padded by `side` alone, so box,
  // error and results start on the same line.
  const margin = { marginHorizontal: side + space.lg };
  return (
    <>
      <SearchBox
        text={typed}
        onChange={onType}
        placeholder="Şarkı ya da sanatçı ara"
        label="Şarkı ara"
        busy={busy}
        autoFocus
        style={margin}
      />
      {error && (
        <Text role="alert" accessibilityLiveRegion="assertive" style={[styles.error, margin]}>
          {error}
        </Text>
      )}
      <View style={layout.fill}>
        <List
          data={isLong ? items : []}
          keyExtractor={({ id }) => id}
          renderItem={({ item }) => <SongRow track={item} onPress={() => onChoose(item)} />}
          {...searchedList}
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={{ paddingHorizontal: side, paddingVertical: space.sm }}
          ListEmptyComponent={isLong && isAnswered ? <EmptyLine text="Sonuç yok." /> : null}
        />
      </View>
    </>
  );
}

/**
 * An empty artist is left out of both the second line and the label, which would otherwise end in
 * a stray comma.
 */
function SongRow({ track, onPress }: { track: MusicTrack; onPress: () => void }) {
  const { title, artist } = track;
  return (
    <PlainButton onPress={onPress} aria-label={artist ? `${title}, ${artist}` : title} style={styles.row} fade={0.7}>
      <MusicCover music={track} size={COVER} />
      <View style={layout.fill}>
        <Text numberOfLines={1} style={type.bodyStrong}>
          {title}
        </Text>
        {artist !== '' && (
          <Text numberOfLines={1} style={type.small}>
            {artist}
          </Text>
        )}
      </View>
    </PlainButton>
  );
}

interface LinkAreaProps extends PartProps {
  /**
   * Affects just the line that offers the link as the other way; the field itself is there in
   * either case.
   */
  canSearch: boolean;
  /** Leaves the room above the keyboard to what has been found. */
  isBrief: boolean;
}

/**
 * Footer with the field for a copied link. The button stays disabled while the field holds nothing
 * but blanks.
 */
function LinkArea({ side, canSearch, isBrief, onChoose }: LinkAreaProps) {
  const [link, setLink] = useState('');
  // A link that yields no track leaves the text in the field, so it can be corrected after the
  // message.
  const add = () => {
    const track = trackFromLink(link);
    if (track) onChoose(track);
    else
      toast.error(
        'Bağlantı tanınmadı',
        'Spotify’da şarkı → Paylaş → Bağlantıyı kopyala ile aldığın bağlantıyı yapıştır.',
      );
  };
  return (
    <FootBar room={space.md} style={[styles.link, { paddingHorizontal: side + space.lg }]}>
      {canSearch && !isBrief && <Text style={type.caption}>Ya da Spotify’dan kopyaladığın bağlantıyı yapıştır:</Text>}
      <View style={styles.linkLine}>
        <View style={styles.field}>
          <Field
            value={link}
            onChangeText={setLink}
            placeholder={LINK_EXAMPLE}
            aria-label="Spotify şarkı bağlantısı"
            autoCapitalize="none"
            autoCorrect={false}
          />
        </View>
        <Button title="Ekle" variant="secondary" disabled={!link.trim()} onPress={add} />
      </View>
      {!isBrief && (
        <Text style={type.caption}>
          Şarkı gönderide Spotify oynatıcısıyla çalar; dinleyen dokununca Spotify’a gider.
        </Text>
      )}
    </FootBar>
  );
}

/**
 * In `linkLine` the field asks for 180 and grows into what is left; where the button no longer
 * fits beside it, the button wraps below.
 */
const styles = StyleSheet.create({
  how: { marginVertical: space.md },
  error: { ...type.small, marginTop: space.sm, color: colors.dangerText },
  row: {
    ...layout.row,
    gap: 12,
    paddingHorizontal: space.lg,
    paddingVertical: space.sm,
  },
  link: { gap: 8, paddingTop: space.md, borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
  linkLine: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  field: { flexGrow: 1, flexBasis: 180 },
});
