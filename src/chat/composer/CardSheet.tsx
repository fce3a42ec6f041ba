/*
 * Lets a user search business records by kind, choose one, and share it with an optional note.
 * `chosen` decides which of two sheets is drawn: the search while it is null, the form with a
 * preview once a result is tapped. The text, the choice and the note live in `CardSheet`, above
 * both views, so switching between them loses nothing. `Results` does the searching and
 * `ShareForm` the sending; a successful share ends in the same `close` as the button of the sheet,
 * which empties the fields for the next opening.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { errorMessage, getApi } from '@/api/apiFactory';
import type { CardKind, CardSearchItem } from '@/api/records/chat';
import { chatKeys } from '@/chat/engine/chatKeys';
import { BizCard } from '@/chat/message/BizCard';
import { PanelScroll } from '@/platform/keyboardScroll';
import { useChange } from '@/services/useChange';
import { ArrowLeft, Plus, SendHorizontal } from '@/ui/icons';
import { Sheet } from '@/ui/Sheet';
import { colors, layout, radius, type } from '@/ui/theme';
import { Button, Chip, ChipRow, Field, haptic, IconButton, PlainButton, SearchBox } from '@/ui/uiKit';
import { useDebounced } from '@/ui/useDebounced';
import { Wheel } from '@/ui/Wheel';
import { CARD_KINDS, cardKindLabel } from './cardRules';

export interface CardSheetProps {
  open: boolean;
  onClose: () => void;
  /** The kinds that can be shared here. */
  kinds: readonly CardKind[];
  /**
   * A rejection keeps the form open with its note, so that the user can try again.
   */
  onShare: (item: CardSearchItem, note: string) => Promise<void>;
  accent: string;
}

const SEARCH_DELAY_MS = 280;
/**
 * For this long the same kind and text are shown from the cache without asking the server again.
 */
const RESULT_STALE_MS = 30_000;
const NOTE_LENGTH = 500;

/** Finds a business record and shares it into the conversation. */
export function CardSheet({ open, onClose, kinds, onShare, accent }: CardSheetProps) {
  // Null until a chip is tapped; the first offered kind counts as active until then.
  const [tapped, setTapped] = useState<CardKind | null>(null);
  const [text, setText] = useState('');
  const [chosen, setChosen] = useState<CardSearchItem | null>(null);
  // A call over the sheet takes its form away until it is over.
  const [note, setNote] = useState('');

  // Filtering the full list, and not `kinds`, keeps the chips in one order whatever order the
  // caller gives.
  const offered = CARD_KINDS.filter(({ kind }) => kinds.includes(kind));
  // Falls back to the first kind also when the tapped one is no longer offered. With no kinds at
  // all it is undefined, and no search is drawn.
  const active = offered.find(({ kind }) => kind === tapped) ?? offered[0];

  // Resets before telling the parent, because this component may stay mounted while closed and
  // would otherwise open on the old form. The tapped kind is kept.
  const close = () => {
    setChosen(null);
    setText('');
    setNote('');
    onClose();
  };

  // The way back clears `chosen` alone, so the search text and the note are still there
  // afterwards.
  if (chosen) {
    return (
      <Sheet
        open={open}
        onClose={close}
        title="Kartı paylaş"
        subtitle="Kart herkes için canlı ve yetkisine göre görünür."
        right={
          <IconButton label="Geri" onPress={() => setChosen(null)}>
            <ArrowLeft size={20} color={colors.text} />
          </IconButton>
        }
        contentStyle={styles.form}
      >
        <ShareForm item={chosen} note={note} onNote={setNote} onShare={onShare} onShared={close} />
      </Sheet>
    );
  }

  // `Results` gets `open` as its `enabled`, so a closed sheet sends no searches even while it
  // stays mounted.
  return (
    <Sheet
      open={open}
      onClose={close}
      title="İşletme kartı"
      subtitle="Kayıt seç; durumu sohbette canlı güncellenir."
      contentStyle={styles.search}
    >
      <ChipRow edge={20}>
        {offered.map(({ kind, label }) => (
          <Chip key={kind} label={label} active={kind === active?.kind} onPress={() => setTapped(kind)} />
        ))}
      </ChipRow>
      <SearchBox
        text={text}
        onChange={setText}
        placeholder={active?.hint ?? 'Ara'}
        keyboardType={active?.kind === 'loyalty_customer' ? 'phone-pad' : 'default'}
        style={styles.field}
      />
      <ScrollView
        keyboardShouldPersistTaps="handled"
        style={styles.results}
        contentContainerStyle={styles.resultsContent}
      >
        {active ? (
          <Results
            enabled={open}
            kind={active.kind}
            text={text}
            accent={accent}
            onChoose={(item) => {
              haptic.select();
              setChosen(item);
            }}
          />
        ) : null}
      </ScrollView>
    </Sheet>
  );
}

interface ShareFormProps extends Pick<CardSheetProps, 'onShare'> {
  item: CardSearchItem;
  note: string;
  onNote(note: string): void;
  onShared(): void;
}

/** Unmounted when the sheet closes, so that a late answer does not close it after it was opened again. */
function ShareForm({ item, note, onNote, onShare, onShared }: ShareFormProps) {
  // `onShared` is passed as `onScreen`, apart from `done`, because it closes the sheet: it must
  // not run for a form that has gone in the meantime.
  const share = useChange({
    send: () => onShare(item, note),
    done: haptic.success,
    onScreen: onShared,
    failure: 'Paylaşılamadı',
  });
  return (
    <>
      <PanelScroll style={styles.fields} contentContainerStyle={styles.fieldsContent}>
        <View style={styles.preview}>
          <BizCard card={{ ...item, available: true }} mine={false} personal />
        </View>
        <Field
          value={note}
          onChangeText={onNote}
          placeholder="Not ekle (isteğe bağlı)"
          maxLength={NOTE_LENGTH}
          multiline
          style={styles.note}
        />
      </PanelScroll>
      <Button
        title="Sohbette paylaş"
        variant="brand"
        icon={<SendHorizontal size={18} color={colors.white} />}
        loading={share.busy}
        onPress={() => share.run()}
      />
    </>
  );
}

interface ResultsProps {
  enabled: boolean;
  kind: CardKind;
  text: string;
  accent: string;
  onChoose: (item: CardSearchItem) => void;
}

function Results({ enabled, kind, text, accent, onChoose }: ResultsProps) {
  // Trimmed before the delay, so a space at the end starts no new search. The kind is not delayed:
  // tapping a chip searches at once with the text that has last settled.
  const q = useDebounced(text.trim(), SEARCH_DELAY_MS);
  // Kind and text are both in the key, so a slow answer for an earlier text is stored under that
  // text and cannot appear below the new one.
  const { data, error } = useQuery({
    queryKey: chatKeys.cardSearch(kind, q),
    queryFn: () => getApi().cardSearch(kind, q),
    staleTime: RESULT_STALE_MS,
    enabled,
  });
  // Data goes before the error: when a refresh fails, the results already there stay visible. The
  // wheel stands for a search that has neither yet.
  if (!data) {
    if (error) return <Text style={styles.message}>{errorMessage(error)}</Text>;
    return <Wheel color={accent} style={styles.busy} />;
  }
  // An empty answer for a customer asks for the whole phone number instead of saying that nobody
  // was found.
  if (data.length === 0) {
    return (
      <Text style={styles.message}>
        {kind === 'loyalty_customer'
          ? 'Müşteriyi bulmak için telefon numarasının tamamını yazın.'
          : `${cardKindLabel(kind)} bulunamadı.`}
      </Text>
    );
  }
  return data.map((item) => (
    <PlainButton key={item.ref_id} onPress={() => onChoose(item)} style={styles.item} fade={0.6}>
      <View style={layout.fill}>
        <Text numberOfLines={1} style={type.bodyStrong}>
          {item.title}
        </Text>
        {item.subtitle ? (
          <Text numberOfLines={1} style={type.small}>
            {item.subtitle}
          </Text>
        ) : null}
      </View>
      <Plus size={19} color={accent} />
    </PlainButton>
  ));
}

/**
 * In the form `fields` may shrink but not grow: a short form stays compact, and in a tight space
 * the fields scroll while the share button below keeps its place.
 */
const styles = StyleSheet.create({
  form: { gap: 14, paddingHorizontal: 20, paddingBottom: 10 },
  fields: { flexGrow: 0, flexShrink: 1 },
  fieldsContent: { gap: 14 },
  preview: {
    padding: 12,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface2,
  },
  note: { minHeight: 70, maxHeight: 130, textAlignVertical: 'top' },
  search: { gap: 12 },
  field: { marginHorizontal: 20 },
  // A fixed height, so that the chips do not move.
  results: { height: 320, flexShrink: 1 },
  resultsContent: { paddingHorizontal: 20, paddingBottom: 10 },
  message: { ...type.small, textAlign: 'center', paddingVertical: 36, paddingHorizontal: 16 },
  busy: { paddingVertical: 36 },
  item: { ...layout.row, gap: 12, minHeight: 58, paddingVertical: 8, borderRadius: radius.sm },
});
