/*
 * Takes a description in plain words, sends it to the server and passes the flow that comes back
 * to the parent. The prompt itself belongs to the parent: typing goes out through `onPrompt` and
 * returns as `prompt`. The only local state is the text that was last turned into blocks, and
 * comparing it with the current prompt decides whether the build button is shown.
 */
import { useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import type { BotDraft } from '@/api/records/spaces';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { Sparkles } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { haptic, PlainButton, PlainInput } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import { CARD } from '../core/spaceKit';
import { promptMissing } from './flowRules';

/**
 * The input stops accepting characters here, so a longer text never reaches `onPrompt` through
 * typing.
 */
const PROMPT_MAX = 500;
/** At normal letters, after which the text scrolls. */
const INPUT_MAX_HEIGHT = 150;

interface AssistantProps {
  spaceId: number;
  prompt: string;
  onPrompt: (text: string) => void;
  onDraft: (draft: BotDraft['flow']) => void;
}

/** Builds the blocks from what the user tells. */
export function Assistant({ spaceId, prompt, onPrompt, onDraft }: AssistantProps) {
  const { fontScale } = useWindowDimensions();
  // Starts as the prompt given at mount, so a bot that opens with a description shows no build
  // button until the text is changed.
  const [drafted, setDrafted] = useState(prompt);
  // Spaces at the ends do not count as a change: with "selam" already drafted, "selam " keeps the
  // button hidden and "selam ver" brings it up.
  const wanted = prompt.trim();
  // `text` is the prompt that was sent, not the one now in the input. If the user goes on typing
  // during the request, `drafted` gets the older text and the button stays for the newer one.
  // `drafted` is set only here, so after a failure the button remains and the user can try again.
  const draft = useChange({
    send: (text: string) => getApi().spaces.draftBot(spaceId, text),
    onScreen({ flow }, text) {
      haptic.success();
      setDrafted(text);
      onDraft(flow);
    },
    failure: 'Bloklar kurulamadı',
  });
  // `promptMissing` judges the text first; if it reports something, the user gets that as a notice
  // and no request is made. Otherwise the trimmed text is sent.
  const build = () => {
    const missing = promptMissing(prompt);
    if (missing) toast.info(missing.title, missing.text);
    else draft.run(wanted);
  };
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <Sparkles size={17} color={colors.brandText} />
        <Text style={styles.title}>Ne yapsın? Anlat, Kio blokları kursun</Text>
        {wanted && wanted !== drafted.trim() ? (
          <PlainButton
            onPress={build}
            disabled={draft.busy}
            aria-label="Blokları kur"
            aria-busy={draft.busy}
            hitSlop={8}
            style={styles.build}
            fade={0.8}
          >
            {draft.busy ? <Wheel size="small" color={colors.white} /> : <Text style={styles.buildText}>Kur</Text>}
          </PlainButton>
        ) : null}
      </View>
      <PlainInput
        multiline
        value={prompt}
        onChangeText={onPrompt}
        maxLength={PROMPT_MAX}
        placeholder="Biri katılınca selam versin, Yeni gelen rolü versin. 3 gün hiç yazmazsa özelden hatır sorsun."
        placeholderTextColor={colors.textSubtle}
        aria-label="Bot ne yapsın"
        style={[styles.input, { maxHeight: INPUT_MAX_HEIGHT * Math.max(1, fontScale) }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    gap: 8,
    padding: 14,
    borderWidth: 1,
    borderColor: 'rgba(167,139,250,0.3)',
    borderRadius: 16,
    backgroundColor: CARD,
  },
  head: { ...layout.row, minHeight: 36, gap: 9 },
  title: { flex: 1, minWidth: 0, fontSize: 13.5, lineHeight: 19, fontWeight: '600', color: colors.text },
  build: {
    ...layout.centred,
    minWidth: 56,
    minHeight: 36,
    paddingHorizontal: 14,
    borderRadius: 11,
    backgroundColor: '#6d28d9',
  },
  buildText: { fontSize: 13.5, fontWeight: '700', color: colors.white },
  input: { flex: 0, flexBasis: 'auto', minHeight: 66, fontSize: 14.5, lineHeight: 21, textAlignVertical: 'top' },
});
