/*
 * Lets the user search for a place and reports exactly one result to whoever waits for the pick.
 * Typing runs a delayed search whose results become rows of headings and places. A tap either
 * finishes at once or, for places that ask for it, opens the precision step over the hidden
 * search. Leaving without a choice reports null.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import { trUpper } from '@/api/formatters';
import type { CommunityPlace, LocationPrecision } from '@/api/records/community';
import { KeyboardRoom } from '@/platform/keyboard';
import { List } from '@/platform/list';
import { safeBack, useBackOverlay } from '@/services/backNavigation';
import { searchedList } from '@/ui/searchedList';
import { TapShield } from '@/ui/TapShield';
import { colors, layout, space, type } from '@/ui/theme';
import { Header, PlainButton, SearchBox } from '@/ui/uiKit';
import { useColumn } from '../core/column';
import { useTypedSearch } from '../core/useTypedSearch';
import { PlaceBadge } from './PlaceBadge';
import { MireloMark, VerifiedPlace } from './PlaceMarks';
import { Precision } from './Precision';
import { asksPrecision, finishPlacePick, type PlaceRow, placeDetails, placeRows } from './placeKit';

/**
 * The pause after typing before a search goes out, so that a quickly typed word does not cost a
 * request per letter.
 */
const PAUSE_MS = 300;
const LONG_ENOUGH = 2;

const START = 'Yazmaya başla: kafe, park, semt ya da şehir. Mirelo’daki işletmeler en üstte çıkar.';

/** Finds the place of a post. */
export default function KonumSec() {
  const [typed, setTyped] = useState('');
  // The place whose precision is being asked; null means that the search is in front.
  const [held, setHeld] = useState<CommunityPlace | null>(null);
  // A ref, because the cleanup below belongs to the first render: it would see the first value of
  // a state, not the latest one.
  const isAnswered = useRef(false);
  // Runs on unmount, however the screen is left, so the waiting side gets an answer then too.
  useEffect(
    () => () => {
      if (!isAnswered.current) finishPlacePick(null);
    },
    [],
  );
  const drop = () => setHeld(null);
  // While a place is held, a step back returns to the search instead of leaving the screen.
  useBackOverlay(held !== null, drop);

  const finish = (place: CommunityPlace, precision: LocationPrecision) => {
    // A second tap while the screen is closing must not report or go back again.
    if (isAnswered.current) return;
    // Set before going back, since the unmount that follows runs the cleanup, which would
    // otherwise report null after the choice.
    isAnswered.current = true;
    finishPlacePick({ place, precision });
    safeBack();
  };
  // Places that need no question are reported with the precision 'place'.
  const choose = (place: CommunityPlace) => (asksPrecision(place) ? setHeld(place) : finish(place, 'place'));

  return (
    <View style={layout.screen}>
      {/* It stays as it is: a step back leads to what has been found. */}
      <View style={held ? styles.hidden : layout.fill}>
        <Search typed={typed} onType={setTyped} onChoose={choose} />
      </View>
      {held && <Precision place={held} onBack={drop} onChoose={(precision) => finish(held, precision)} />}
      <TapShield key={held?.ref} />
    </View>
  );
}

interface SearchProps {
  /**
   * The text as typed, spaces included. It lives in the parent, and only the search works with a
   * trimmed copy.
   */
  typed: string;
  onType: (text: string) => void;
  onChoose: (place: CommunityPlace) => void;
}

function Search({ typed, onType, onChoose }: SearchProps) {
  const { side } = useColumn();
  const { bottom } = useSafeAreaInsets();
  const text = typed.trim();
  // Counted after trimming: "a " has one character and is still short. A short text gets the
  // starting hint under an empty list, a longer one the message that nothing was found.
  const isLong = text.length >= LONG_ENOUGH;
  // The hook gets a pause of 300 ms for long texts and 0 for short ones. Its isAnswered says that
  // the list belongs to an answer; until then the empty list shows no hint, so "no results" does
  // not flash up during a search.
  const { items, busy, error, isAnswered } = useTypedSearch(
    text,
    isLong ? PAUSE_MS : 0,
    async (q, signal) => (await getApi().community.placesSearch(q, { signal })).results,
  );
  return (
    <KeyboardRoom>
      <Header title="Konum ekle" />
      <SearchBox
        text={typed}
        onChange={onType}
        placeholder="Yer, işletme, semt ya da şehir ara"
        label="Konum ara"
        busy={busy}
        autoFocus
        style={{ marginHorizontal: side + space.lg }}
      />
      {error && (
        <Text
          role="alert"
          accessibilityLiveRegion="assertive"
          style={[styles.error, { marginHorizontal: side + space.lg }]}
        >
          {error}
        </Text>
      )}
      <View style={layout.fill}>
        <List
          data={placeRows(items)}
          keyExtractor={({ key }) => key}
          getItemType={(row) => ('place' in row ? 'place' : 'heading')}
          renderItem={({ item }) => <ResultRow row={item} onChoose={onChoose} />}
          {...searchedList}
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={{ paddingHorizontal: side, paddingVertical: space.sm }}
          ListEmptyComponent={
            isAnswered ? <Text style={styles.hint}>{isLong ? 'Sonuç yok. Farklı yazmayı dene.' : START}</Text> : null
          }
        />
      </View>
      <Text style={[styles.source, { paddingBottom: bottom + space.sm }]}>
        Yer verisi © OpenStreetMap katkıda bulunanlar.
      </Text>
    </KeyboardRoom>
  );
}

function ResultRow({ row, onChoose }: { row: PlaceRow; onChoose: (place: CommunityPlace) => void }) {
  // Rows are told apart by the property they have, which also narrows the type for the code below.
  // A heading may be empty, and then nothing is drawn.
  if ('heading' in row)
    return row.heading ? (
      <Text role="heading" style={styles.heading}>
        {trUpper(row.heading)}
      </Text>
    ) : null;
  const { place } = row;
  const { name, icon, mirelo } = place;
  // May be an empty string; the spoken label is then the name alone, without a trailing comma, and
  // the second line is left out.
  const details = placeDetails(place);
  return (
    <PlainButton
      onPress={() => onChoose(place)}
      aria-label={details ? `${name}, ${details}` : name}
      style={styles.row}
      fade={0.7}
    >
      <PlaceBadge icon={icon} mirelo={Boolean(mirelo)} />
      <View style={styles.texts}>
        <View style={styles.nameLine}>
          <Text numberOfLines={1} style={[type.bodyStrong, styles.name]}>
            {name}
          </Text>
          {mirelo && <MireloMark />}
          {mirelo?.verified && <VerifiedPlace />}
        </View>
        {details !== '' && <Text style={type.small}>{details}</Text>}
      </View>
    </PlainButton>
  );
}

/**
 * The hidden style takes the search out of the layout while React keeps it mounted, so its results
 * outlive the precision step.
 */
const styles = StyleSheet.create({
  hidden: { display: 'none' },
  error: { ...type.small, marginTop: space.sm, color: colors.dangerText },
  hint: { ...type.small, padding: 32, textAlign: 'center' },
  source: { ...type.caption, paddingHorizontal: space.lg, paddingTop: space.sm, textAlign: 'center' },
  heading: { ...type.label, paddingHorizontal: space.lg, paddingTop: space.md, paddingBottom: space.xs },
  row: { ...layout.row, gap: 12, minHeight: 60, paddingHorizontal: space.lg, paddingVertical: space.sm },
  texts: { flex: 1, gap: 1 },
  nameLine: { ...layout.row, gap: 6 },
  name: { flexShrink: 1 },
});
