/*
 * Holds the search box and the row of kinds, and passes both choices on to Results, which sits
 * inside the community gate. Typed text reaches Results trimmed and only after a pause, while a
 * change of kind reaches it at once. The box and the chips lie outside the gate, so they can be
 * used while the gate is still loading.
 */
import { useIsFetching } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { CommunitySearchKind } from '@/api/records/community';
import { KeyboardRoom } from '@/platform/keyboard';
import { safeBack } from '@/services/backNavigation';
import { ChevronLeft } from '@/ui/icons';
import { colors, layout, space } from '@/ui/theme';
import { Chip, ChipRow, IconButton, ListSkeleton, SearchBox } from '@/ui/uiKit';
import { useDebounced } from '@/ui/useDebounced';
import { useColumn } from '../core/column';
import { CommunityGate } from '../core/communityGate';
import { CK } from '../core/communityKeys';
import { Results } from './Results';

const PAUSE_MS = 350;
const LONGEST = 60;

/**
 * The chips appear in this order. Each entry pairs the kind given to Results with its label.
 */
const KINDS: [CommunitySearchKind, string][] = [
  ['all', 'Tümü'],
  ['people', 'Kişiler'],
  ['tags', 'Etiketler'],
  ['posts', 'Gönderiler'],
  ['pages', 'İşletmeler'],
];

/** Finds people, hashtags, posts and businesses. */
export default function Ara() {
  // The box shows this raw text, so that spaces can be typed; only the copy below is trimmed.
  const [typed, setTyped] = useState('');
  const [kind, setKind] = useState<CommunitySearchKind>('all');
  // Trimmed before the wait, so "ece" and "ece " give the same search text.
  const text = useDebounced(typed.trim(), PAUSE_MS);
  // Counts the running fetches whose key begins with CK.searches, so the box can show work that is
  // started elsewhere.
  const busy = useIsFetching({ queryKey: CK.searches }) > 0;
  const { side } = useColumn();
  // There is no Header here, so the bar itself has to keep clear of the status bar.
  const { top } = useSafeAreaInsets();
  return (
    <View style={layout.screen}>
      <KeyboardRoom>
        <View style={[styles.bar, { paddingTop: top + 6, marginHorizontal: side }]}>
          <IconButton label="Geri" onPress={safeBack}>
            <ChevronLeft size={26} color={colors.text} />
          </IconButton>
          <SearchBox
            text={typed}
            onChange={setTyped}
            placeholder="Kişi, #etiket, gönderi ya da işletme ara"
            label="Toplulukta ara"
            maxLength={LONGEST}
            busy={busy}
            autoFocus
            style={styles.box}
          />
        </View>
        <ChipRow edge={side + space.lg} style={styles.chips}>
          {KINDS.map(([key, label]) => (
            <Chip key={key} label={label} active={key === kind} onPress={() => setKind(key)} />
          ))}
        </ChipRow>
        <CommunityGate loading={<ListSkeleton rows={6} />}>
          <Results text={text} kind={kind} />
        </CommunityGate>
      </KeyboardRoom>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { ...layout.row, gap: 4, paddingLeft: 8, paddingRight: space.lg },
  box: { flex: 1, marginHorizontal: 0 },
  chips: { paddingVertical: 10 },
});
