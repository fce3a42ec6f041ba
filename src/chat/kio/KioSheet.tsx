/*
 * Runs one request for a summary, a translation or a transcription and shows its answer, or the
 * reason it failed, in a sheet. The outer component decides which request is on display and
 * numbers each new one; that number is the key of the inner component, so busy state, result and
 * error start afresh with a new request. The inner component calls the `run` it is handed, by
 * itself for summaries and transcriptions, and after a language has been picked for translations.
 * An answer counts only if the sheet has stayed open since the call began.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { errorMessage } from '@/api/errors';
import { trUpper } from '@/api/formatters';
import { KIO_LABEL, LANG_LABELS } from '@/chat/engine/config/proChatSettings';
import type { KioRequest } from '@/chat/thread/threadTypes';
import { copyText } from '@/platform/clipboard';
import { toast } from '@/services/toastStore';
import { Copy, Sparkles } from '@/ui/icons';
import { Sheet } from '@/ui/Sheet';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { haptic, IconButton } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';

/**
 * An empty `label` falls back to the assistant's own, and `count` is read for summaries only.
 */
export interface KioResult {
  text: string;
  /** Source of the text; empty for the default one. */
  label: string;
  /** Messages summarised. */
  count?: number;
}

export interface KioSheetProps {
  /** The sheet is open while there is one. */
  req: KioRequest | null;
  onClose(): void;
  langs: readonly string[];
  /**
   * `lang` is passed only for a translation, once the reader has picked one. A rejection ends up
   * as the error text in the sheet.
   */
  run(req: KioRequest, lang?: string): Promise<KioResult>;
  accent: string;
}

const TITLES: Record<KioRequest['kind'], string> = {
  summary: 'Kio · sohbet özeti',
  translate: 'Kio · çeviri',
  transcribe: 'Kio · yazıya çevir',
};

/** Shows the assistant's answer to one request. */
export function KioSheet({ req, onClose, langs, run, accent }: KioSheetProps) {
  // Keep showing the last request during the closing animation.
  const [shown, setShown] = useState({ req, run: 0 });
  // Setting state while rendering makes React render again at once with the new pair. Requests are
  // compared by identity, so a new object with equal content still counts as a new request. If the
  // sheet begins with null, the first request gets number 1; closing passes null, which leaves
  // both the number and the last request in place.
  if (req && req !== shown.req) setShown({ req, run: shown.run + 1 });
  const last = req ?? shown.req;
  return (
    <Sheet open={req !== null} onClose={onClose} title={last ? TITLES[last.kind] : undefined}>
      {last && <Answer key={shown.run} req={last} isOpen={req !== null} langs={langs} run={run} accent={accent} />}
    </Sheet>
  );
}

interface AnswerProps extends Pick<KioSheetProps, 'langs' | 'run' | 'accent'> {
  req: KioRequest;
  isOpen: boolean;
}

/** State of one request. */
function Answer({ req, isOpen, langs, run, accent }: AnswerProps) {
  // A translation has to wait for a language, so it begins idle with the choice on display. The
  // other kinds show the spinner from the first frame, before the effect has started them.
  const [busy, setBusy] = useState(req.kind !== 'translate');
  const [result, setResult] = useState<KioResult | null>(null);
  const [error, setError] = useState<string | null>(null);
  /** Changes when the sheet closes, so that late answers are dropped. */
  const turn = useRef<object | null>(null);

  // Makes one attempt. The token of the present opening is read before the call and compared after
  // it: closing sets the ref to null and reopening puts another object there, so a late answer or
  // failure changes nothing. When a first translation fails, busy ends with no result, which
  // brings the language choice back beside the error for another try.
  const go = async (lang?: string) => {
    const own = turn.current;
    const isCurrent = () => own !== null && turn.current === own;
    setBusy(true);
    setError(null);
    try {
      const answer = await run(req, lang);
      if (!isCurrent()) return;
      haptic.success();
      setResult(answer);
    } catch (failure) {
      if (!isCurrent()) return;
      setError(errorMessage(failure));
    }
    setBusy(false);
  };
  // An effect event sees the latest `run` and `req` without being a dependency, so a new `run`
  // function from the parent does not start the request again.
  const start = useEffectEvent(() => {
    if (req.kind !== 'translate') void go();
  });

  useEffect(() => {
    if (!isOpen) return;
    // In a double run the first pass leaves object A, the cleanup null and the second pass object
    // B. By the time the deferred checks happen only B matches, so one request goes out.
    const own = {};
    turn.current = own;
    // Deferred, because development builds run each effect twice.
    void Promise.resolve().then(() => turn.current === own && start());
    // Runs on closing and on unmounting. The call under way is not cancelled; only its outcome is
    // ignored.
    return () => {
      turn.current = null;
    };
  }, [isOpen]);

  // Zero means there is no number to show, so a transcription gets the plain caption even if its
  // result carries a count.
  const count = req.kind === 'summary' ? (result?.count ?? 0) : 0;
  return (
    <ScrollView keyboardShouldPersistTaps="handled" style={styles.scroll} contentContainerStyle={styles.content}>
      <View style={[styles.label, { backgroundColor: alpha(accent, 0.14) }]}>
        <Sparkles size={14} color={accent} />
        <Text style={styles.labelText}>{result?.label || KIO_LABEL}</Text>
      </View>

      {req.kind === 'translate' && !result && !busy && (
        <View style={styles.choice}>
          <Text numberOfLines={3} style={styles.preview}>{`“${req.preview}”`}</Text>
          <Text style={type.label}>HANGİ DİLE?</Text>
          <View style={styles.langs}>
            {langs.map((lang) => (
              <Pressable
                key={lang}
                onPress={() => void go(lang)}
                role="button"
                style={({ pressed }) => [styles.lang, pressed && { backgroundColor: alpha(accent, 0.3) }]}
              >
                <Text style={type.bodyStrong}>{LANG_LABELS[lang] ?? trUpper(lang)}</Text>
              </Pressable>
            ))}
          </View>
        </View>
      )}

      {busy && (
        <View style={styles.busy}>
          <Wheel color={accent} />
          <Text style={styles.busyText}>Kio düşünüyor… (isimler sunucuda gizlenir)</Text>
        </View>
      )}
      {error && (
        <Text role="alert" accessibilityLiveRegion="assertive" style={styles.error}>
          {error}
        </Text>
      )}
      {result && (
        <View style={styles.card}>
          <Text selectable style={type.body}>
            {result.text}
          </Text>
          <View style={styles.foot}>
            <Text style={styles.caption}>
              {count > 0
                ? `${count} mesaj özetlendi · yalnızca sana gösterilir, kaydedilmez`
                : 'Yalnızca sana gösterilir, kaydedilmez'}
            </Text>
            <IconButton
              label="Kopyala"
              size={36}
              onPress={async () => {
                if (await copyText(result.text)) toast.success('Kopyalandı');
              }}
            >
              <Copy size={18} color={colors.textMuted} />
            </IconButton>
          </View>
        </View>
      )}
    </ScrollView>
  );
}

/**
 * `flexGrow: 0` takes back the scroll view's own growth, so a short answer keeps the area short.
 */
const styles = StyleSheet.create({
  scroll: { flexGrow: 0 },
  content: { paddingHorizontal: 20, paddingBottom: 12, gap: 14 },
  label: {
    ...layout.row,
    alignSelf: 'flex-start',
    gap: 6,
    paddingHorizontal: 10,
    paddingVertical: 5,
    borderRadius: radius.pill,
  },
  labelText: { ...type.caption, color: colors.textMuted, flexShrink: 1 },
  choice: { gap: 12 },
  preview: { ...type.body, color: colors.textMuted, fontStyle: 'italic' },
  langs: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  lang: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: 16,
    borderRadius: radius.pill,
    backgroundColor: colors.surface2,
    borderWidth: 1,
    borderColor: colors.border,
  },
  busy: { ...layout.row, gap: 12, minHeight: 44 },
  busyText: { ...type.small, flex: 1 },
  error: { ...type.small, color: colors.dangerText },
  card: { padding: 14, gap: 10, borderRadius: radius.md, backgroundColor: colors.surface2 },
  foot: { ...layout.row, gap: 8 },
  caption: { ...type.caption, flex: 1 },
});
