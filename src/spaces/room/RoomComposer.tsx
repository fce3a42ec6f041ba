import { StyleSheet, Text, View } from 'react-native';
import { SwappedButton } from '@/chat/composer/SwappedButton';
import { Foot } from '@/chat/shared/Foot';
import { keepFocus } from '@/platform/keepFocus';
import { returnSends } from '@/platform/keyPress';
import { ArrowUp, Mic, Plus, Trash2 } from '@/ui/icons';
import { GrowingInput } from '@/ui/kit/GrowingInput';
import { colors, layout } from '@/ui/theme';
import { IconButton, PlainButton } from '@/ui/uiKit';
import { UNSENT, UNSENT_VOICE, useLeaveGuard } from '@/ui/useLeaveGuard';
import { useVoiceRecorder } from '@/voice/voiceRecorder';
import type { RoomTheme } from '../core/roomTheme';
import { matchCommands } from '../core/slashCommands';
import { rgba } from '../core/spaceColors';
import { MONO } from '../core/spaceKit';
import { clipTime } from '../core/spaceRules';
import type { Writing } from './useWriting';

const TEXT_MAX = 2000;
const HELD = 'Kayıt durdu';

interface RoomComposerProps {
  writing: Writing;
  placeholder: string;
  theme: RoomTheme;
  /** Opens the menu of everything else that can be posted. */
  onPlus: () => void;
}

/** Where members write, with the commands that the text may become. */
export function RoomComposer({ writing, placeholder, theme, onPlus }: RoomComposerProps) {
  const { text, unsent } = writing;
  const voice = useVoiceRecorder();
  useLeaveGuard(voice.recording || text.trim() !== '' || unsent !== undefined, {
    ...(voice.recording ? UNSENT_VOICE : UNSENT),
    onLeave: writing.clear,
  });
  const record = async () => {
    if (await voice.start()) voice.onAutoStop(writing.sendVoice);
  };

  return (
    <View>
      <Suggestions text={text} theme={theme} onPick={writing.write} />
      {unsent && !voice.recording && (
        <View style={[styles.bar, styles.unsent]}>
          <VoiceBar
            title={`Gönderilemedi, ${clipTime(unsent.duration_ms)}`}
            time={clipTime(unsent.duration_ms)}
            theme={theme}
            onDrop={() => writing.drop(unsent)}
            onSend={() => void writing.sendVoice(unsent)}
          >
            <Note text="Gönderilemedi" />
          </VoiceBar>
        </View>
      )}
      <View style={styles.bar}>
        <IconButton label="Ekle" size={44} tint={theme.card} onPress={onPlus}>
          <Plus size={21} color={theme.light} />
        </IconButton>
        {voice.recording ? (
          <VoiceBar
            title={`${voice.held ? HELD : 'Kaydediliyor'}, ${clipTime(voice.ms)}`}
            time={clipTime(voice.ms)}
            theme={theme}
            onDrop={() => void voice.stop(false)}
            onSend={async () => writing.sendVoice(await voice.stop(true))}
          >
            {voice.held && <Note text={HELD} />}
            {voice.recent.map((level, i) => (
              <View
                key={i}
                style={[styles.level, { height: Math.max(3, (level / 255) * 22), backgroundColor: theme.light }]}
              />
            ))}
          </VoiceBar>
        ) : (
          <>
            <Writer writing={writing} placeholder={placeholder} theme={theme} />
            <View {...keepFocus}>
              {text.trim() ? (
                <IconButton label="Gönder" size={44} tint={theme.main} onPress={() => void writing.submit()}>
                  <ArrowUp size={21} color={theme.onMain} />
                </IconButton>
              ) : (
                <SwappedButton label="Sesli mesaj kaydet" tint={theme.main} onPress={record}>
                  <Mic size={21} color={theme.onMain} />
                </SwappedButton>
              )}
            </View>
          </>
        )}
      </View>
      <Foot />
    </View>
  );
}

function Writer({ writing, placeholder, theme }: Pick<RoomComposerProps, 'writing' | 'placeholder' | 'theme'>) {
  const { text, write, submit } = writing;
  const isCommand = text.startsWith('/');
  return (
    <View
      style={[
        styles.box,
        { backgroundColor: theme.card, borderColor: isCommand ? theme.main : rgba(theme.main, 0.25) },
      ]}
    >
      <GrowingInput
        {...returnSends(() => void submit())}
        value={text}
        onChangeText={write}
        maxLength={TEXT_MAX}
        placeholder={placeholder}
        placeholderTextColor={theme.faint}
        selectionColor={theme.main}
        cursorColor={theme.light}
        aria-label="Mesaj"
        style={[styles.field, { color: theme.text }, isCommand && [styles.command, { color: theme.light }]]}
      />
    </View>
  );
}

interface SuggestionsProps {
  text: string;
  theme: RoomTheme;
  onPick: (text: string) => void;
}

function Suggestions({ text, theme, onPick }: SuggestionsProps) {
  const matches = matchCommands(text);
  if (!matches.length) return null;
  return (
    <View role="region" aria-label="Komutlar" style={[styles.panel, { backgroundColor: theme.card }]}>
      <Text style={[styles.heading, { color: theme.faint }]}>KOMUTLAR</Text>
      {matches.map(({ cmd, hint, by }, i) => (
        <PlainButton
          {...keepFocus}
          key={cmd}
          onPress={() => onPick(`${cmd} `)}
          style={[styles.suggestion, i === 0 && { backgroundColor: rgba(theme.main, 0.12) }]}
        >
          <Text style={[styles.cmd, { color: theme.light }]}>{cmd}</Text>
          <Text numberOfLines={2} style={[styles.hint, { color: theme.muted }]}>
            {hint}
          </Text>
          <Text style={[styles.by, { color: theme.faint }]}>{by}</Text>
        </PlainButton>
      ))}
    </View>
  );
}

const Note = ({ text }: { text: string }) => (
  <Text numberOfLines={2} style={styles.note}>
    {text}
  </Text>
);

interface VoiceBarProps {
  /** Read aloud. */
  title: string;
  time: string;
  theme: RoomTheme;
  onDrop: () => void;
  onSend: () => void;
  children: React.ReactNode;
}

/** A recording: while it runs, in place of the text field, and above it when it could not be sent. */
function VoiceBar({ title, time, theme, onDrop, onSend, children }: VoiceBarProps) {
  return (
    <>
      <View accessible aria-label={title} style={[styles.box, styles.recording, { backgroundColor: theme.card }]}>
        <View style={styles.dot} />
        <Text style={[styles.clock, { color: theme.text }]}>{time}</Text>
        <View style={styles.meter}>{children}</View>
      </View>
      <IconButton label="Kaydı sil" size={44} onPress={onDrop}>
        <Trash2 size={20} color={colors.danger} />
      </IconButton>
      <SwappedButton label="Sesli mesajı gönder" tint={theme.main} onPress={onSend}>
        <ArrowUp size={21} color={theme.onMain} />
      </SwappedButton>
    </>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'flex-end', gap: 7, paddingHorizontal: 10, paddingVertical: 8 },
  unsent: { paddingBottom: 0 },
  box: { flex: 1, minWidth: 0, minHeight: 44, borderWidth: 1, borderRadius: 14 },
  field: {
    minHeight: 42,
    maxHeight: 140,
    paddingHorizontal: 13,
    paddingVertical: 10,
    fontSize: 15,
    lineHeight: 21,
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  command: { fontFamily: MONO, fontSize: 15.5, fontWeight: '500' },
  panel: { marginHorizontal: 10, padding: 6, borderRadius: 14 },
  heading: { fontFamily: MONO, fontSize: 10.5, letterSpacing: 1, padding: 6 },
  suggestion: { ...layout.row, minHeight: 44, gap: 10, paddingHorizontal: 8, borderRadius: 9 },
  cmd: { fontFamily: MONO, fontSize: 13.5, fontWeight: '600' },
  hint: { flex: 1, fontSize: 13 },
  by: { fontSize: 11.5 },
  recording: {
    ...layout.row,
    gap: 8,
    paddingHorizontal: 11,
    borderColor: colors.danger,
  },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: colors.danger },
  clock: { fontFamily: MONO, fontSize: 13 },
  meter: { ...layout.row, flex: 1, minWidth: 0, justifyContent: 'flex-end', gap: 3, overflow: 'hidden' },
  level: { width: 3, borderRadius: 2 },
  note: { flex: 1, fontSize: 12.5, color: colors.dangerText },
});
