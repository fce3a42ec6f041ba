/*
 * Records a spoken shift note and sends it to the managers. The page reads branch and name from
 * the route, and behind the access gate `Telling` starts the recorder once the splash screen is
 * gone. The recorder's phase then drives the ring, the counter, the status line and the buttons. A
 * successful upload yields the note, which replaces the recording controls with a closing button.
 * A recording that could not be sent is held, to be sent again or dropped for a new one.
 */
import { useRoute } from 'expo-router';
import { useEffect, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import { isUnanswered } from '@/api/errors';
import { formatClock } from '@/api/formatters';
import type { ShiftNote } from '@/api/records/restaurant';
import { useSession } from '@/api/sessionStore';
import { serviceName } from '@/restaurant/core/serviceName';
import { safeBack } from '@/services/backNavigation';
import { useOpening } from '@/services/opening';
import { useKeepAwakeWhen } from '@/services/useKeepAwakeWhen';
import { useTime } from '@/services/useNow';
import { Atmosphere } from '@/ui/atmosphereGlows';
import { X } from '@/ui/icons';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { IconButton, PlainButton } from '@/ui/uiKit';
import { useSpeechRecorder } from '@/voice/speechRecorder';
import { ModuleGate } from '../core/biz';
import { invalidateBiz } from '../core/bizRoutes';
import { contextLine } from './telling/contextLine';
import { MicRing } from './telling/MicRing';
import { NotePanel } from './telling/NotePanel';

/**
 * One limit for the recorder, the progress ring and the counter, so the ring is full just when the
 * recording must end.
 */
const LONGEST_S = 60;
/** The recording begins by itself, but not before the page has slid in and can be seen. */
const SLIDE_MS = 400;
const TICK_MS = 250;
const CLOSE_SIZE = 44;

const GLOWS = [
  { color: '#f472b6', x: 0.5, y: 0, r: 0.5, opacity: 0.14 },
  { color: '#7c3aed', x: 0, y: 1, r: 0.5, opacity: 0.14 },
];

const STATUS = {
  idle: 'Mikrofona dokunun ve anlatın',
  listening: 'Konuşun, maddelere biz ayıralım',
  thinking: 'Kio maddelere ayırıyor…',
};

const HELD = 'Kaydınız henüz gönderilmedi. Gönderin ya da baştan anlatın.';
/**
 * This is the error text at the moment of failure, while `PERHAPS_SENT` stays in the status line
 * as long as the recording is held.
 */
const UNANSWERED = 'Yanıt gelmedi, notunuz ulaşmış olabilir.';
const PERHAPS_SENT = 'Notunuz ulaşmış olabilir. Yeniden gönderin ya da baştan anlatın.';

/** Takes down what happened in a shift, for the managers. */
export default function VardiyaNotu() {
  // Not `useLocalSearchParams`, which decodes them once more and breaks on a branch's name with a "%".
  const { branch, sube } = (useRoute().params ?? {}) as { branch?: string; sube?: string };
  const { top, bottom } = useSafeAreaInsets();
  const person = useSession(({ me }) => me?.user.name);
  return (
    <View style={[styles.screen, { paddingTop: top + space.sm, paddingBottom: bottom + space.md }]}>
      <Atmosphere glows={GLOWS} />
      <View style={styles.head}>
        <IconButton label="Kapat" size={CLOSE_SIZE} tint={colors.surface2} onPress={safeBack}>
          <X size={20} color={colors.text} />
        </IconButton>
        <View style={styles.titles}>
          <Text role="heading" style={styles.title}>
            Vardiya sonu notu
          </Text>
          <Text numberOfLines={2} style={styles.context}>
            {contextLine(serviceName(), sube, person)}
          </Text>
        </View>
      </View>
      {/* A link may bring anybody here, and the recording starts by itself. */}
      <ModuleGate allowed={(access) => access.waiter}>
        <Telling branch={/^[1-9]\d*$/.test(branch ?? '') ? Number(branch) : null} />
      </ModuleGate>
    </View>
  );
}

/**
 * `branch` is the number from the route, or null if that is no positive whole number: "12" arrives
 * as 12, while "0", "1.5" and a missing value arrive as null.
 */
function Telling({ branch }: { branch: number | null }) {
  const [note, setNote] = useState<ShiftNote | null>(null);
  // True once an upload went without an answer, so that the note may have arrived all the same. It
  // changes the wording for a held recording and lasts until the user starts over, since a later
  // failure does not settle whether the first attempt arrived.
  const [isUnsure, setUnsure] = useState(false);
  const { phase, startedAt, endedAt, isHeld, start, stop, discard } = useSpeechRecorder({
    upload: (audio) =>
      getApi()
        .waiterShiftNote(audio, branch)
        .catch((error) => {
          // An error that the server did answer with goes on unchanged. In both cases the promise
          // must still reject, or the recorder would take the upload for a success and pass a
          // missing answer to `onResult`.
          if (!isUnanswered(error)) throw error;
          setUnsure(true);
          throw new Error(UNANSWERED);
        }),
    onResult(answer) {
      // From here on the ring is disabled, the status line reports delivery and the footer offers
      // only "Tamam".
      setNote(answer.note);
      invalidateBiz('biz');
    },
    maxS: LONGEST_S,
    errorTitle: 'Vardiya notu',
    shortHint: 'Biraz daha anlatın, sonra bitirin.',
    keepsUnsent: true,
  });
  const listening = phase === 'listening';
  // A held recording no longer runs, so the clock and the wake lock depend on `running`. The send
  // button looks at `listening` instead, which lets a held recording be sent again.
  const running = listening && !isHeld;
  const now = useTime(running, TICK_MS);
  // While running, time counts up to `now`; afterwards `endedAt` freezes the counter. A start at
  // 10,000 ms and a `now` of 22,500 ms give 12.5 seconds. The bounds keep a `now` slightly older
  // than the start from showing a negative time, and a late tick from passing 60.
  const seconds = Math.min(LONGEST_S, Math.max(0, (running ? now : endedAt) - startedAt) / 1000);
  useKeepAwakeWhen(running, 'mirelo-vardiya-notu');

  const covered = useOpening(({ splashDone }) => !splashDone);
  // Waits for the splash screen, so that recording does not begin behind it. `start` has to keep
  // its identity between renders: a new function would run this effect again and schedule another
  // start.
  useEffect(() => {
    if (covered) return;
    const timer = setTimeout(start, SLIDE_MS);
    // Leaving the page within the delay cancels the timer, so no recording starts after the page
    // has gone.
    return () => clearTimeout(timer);
  }, [covered, start]);

  // The old recording must be discarded before the new one starts, and the doubt about its
  // delivery goes with it. The button is disabled while an upload runs, so nothing is discarded in
  // the middle of sending. `note` needs no reset, because the button is not drawn once a note
  // exists.
  const startOver = async () => {
    await discard();
    setUnsure(false);
    await start();
  };

  return (
    <>
      <ScrollView contentContainerStyle={styles.content}>
        <PlainButton
          aria-label={running ? `Kayıt sürüyor, ${Math.floor(seconds)} saniye` : 'Kaydı başlat'}
          disabled={phase !== 'idle' || note !== null}
          onPress={start}
          fade={0.8}
        >
          <MicRing progress={seconds / LONGEST_S} />
        </PlainButton>
        <Text maxFontSizeMultiplier={1.5} style={styles.counter}>
          {formatClock(seconds)}
          <Text style={styles.limit}> / {formatClock(LONGEST_S)}</Text>
        </Text>
        <Text accessibilityLiveRegion="polite" style={styles.status}>
          {note ? 'Yöneticiye iletildi' : isHeld ? (isUnsure ? PERHAPS_SENT : HELD) : STATUS[phase]}
        </Text>
        <NotePanel note={note} />
      </ScrollView>
      <View style={styles.footer}>
        {note ? (
          <LightButton title="Tamam" onPress={safeBack} />
        ) : (
          <>
            <Pressable
              role="button"
              disabled={phase === 'thinking'}
              onPress={startOver}
              style={({ pressed }) => [styles.button, (pressed || phase === 'thinking') && styles.faded]}
            >
              <Text style={styles.again}>Baştan</Text>
            </Pressable>
            <LightButton
              title={phase === 'thinking' ? 'Gönderiliyor…' : 'Bitir, yöneticiye gönder'}
              disabled={!listening}
              busy={phase === 'thinking'}
              onPress={stop}
            />
          </>
        )}
      </View>
    </>
  );
}

interface LightButtonProps {
  title: string;
  disabled?: boolean;
  busy?: boolean;
  onPress(): void;
}

/**
 * `busy` is only announced to assistive technology; `disabled` is what blocks the tap and fades
 * the button. A caller that is busy must pass both, as the send button does while the recorder is
 * thinking.
 */
const LightButton = ({ title, disabled = false, busy = false, onPress }: LightButtonProps) => (
  <Pressable
    role="button"
    disabled={disabled}
    aria-busy={busy}
    onPress={onPress}
    style={({ pressed }) => [styles.button, styles.light, (pressed || disabled) && styles.faded]}
  >
    <Text style={styles.lightText}>{title}</Text>
  </Pressable>
);

/**
 * In the footer the two buttons share spare width one to three through `flexGrow`: of 80 spare
 * points, "Baştan" gets 20 and the light button 60. If they do not fit side by side, they wrap.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: '#08080a' },
  head: { flexDirection: 'row', paddingHorizontal: space.lg },
  // The button stands only at the left; as much room at the right keeps the title in the middle.
  titles: { flex: 1, alignItems: 'center', paddingLeft: space.sm, paddingRight: CLOSE_SIZE + space.sm },
  title: { ...type.heading, textAlign: 'center' },
  context: { ...type.caption, textAlign: 'center', fontFamily: 'monospace' },
  content: { flexGrow: 1, alignItems: 'center', gap: space.sm, padding: space.lg },
  counter: { ...type.hero, fontFamily: 'monospace' },
  limit: { fontSize: 18, color: colors.textSubtle },
  status: { ...type.body, marginBottom: space.md, textAlign: 'center', color: colors.textMuted },
  footer: { flexDirection: 'row', flexWrap: 'wrap', gap: space.md, paddingHorizontal: space.lg, paddingTop: space.md },
  button: {
    ...layout.centred,
    flexGrow: 1,
    maxWidth: '100%',
    minHeight: 54,
    padding: space.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.borderStrong,
  },
  light: { flexGrow: 3, backgroundColor: colors.text, borderColor: colors.text },
  faded: { opacity: 0.5 },
  again: type.bodyStrong,
  lightText: { ...type.bodyStrong, textAlign: 'center', color: colors.bg },
});
