import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { Keyboard, StyleSheet, type TextInputInstance, View } from 'react-native';
import { useStore } from 'zustand';
import { activeMention } from '@/chat/engine/messages/mentionRules';
import type { ComposerProps } from '@/chat/thread/threadTypes';
import { keepFocus } from '@/platform/keepFocus';
import { useBackOverlay } from '@/services/backNavigation';
import { preloadSfx } from '@/ui/chatSounds';
import { Keyboard as KeyboardIcon, Mic, Plus, Smile } from '@/ui/icons';
import { GrowingInput } from '@/ui/kit/GrowingInput';
import { colors, radius } from '@/ui/theme';
import { haptic, IconButton } from '@/ui/uiKit';
import { UNSENT_VOICE, useLeaveGuard } from '@/ui/useLeaveGuard';
import { useVoiceRecorder, type VoiceRecording } from '@/voice/voiceRecorder';
import { chooseDocument, choosePhotos, photoLeftBehind, voiceUpload } from './attachments';
import { ContextBar } from './ContextBar';
import { ComposerDraft } from './composerDraft';
import { type AttachKey, AttachSheet, CardSheet, PollSheet, ScheduleSheet } from './composerSheets';
import { EmojiStickerPanel } from './EmojiStickerPanel';
import { FormatBar } from './FormatBar';
import { focusSoon } from './focusSoon';
import { KeyboardPlace } from './KeyboardPlace';
import { MentionSuggest, useMentionSuggestions } from './MentionSuggest';
import { METER_BARS, RecordingBar } from './RecordingBar';
import { SendButton } from './SendButton';
import { SwappedButton } from './SwappedButton';

/** The bars around the field are animated first. */
const FOCUS_DELAY = 50;
const MAX_LENGTH = 4000;
const NO_KINDS: NonNullable<ComposerProps['cardKinds']> = [];

type SheetName = 'attach' | 'poll' | 'card' | 'schedule';

/** The writing bar of a conversation. The key resets it for another one. */
export function Composer(props: ComposerProps) {
  return <Writer key={props.conversationId} {...props} />;
}

function Writer(props: ComposerProps) {
  const { conversationId, replyTo, editing, accent, pro, myId, onWatch } = props;
  const { mentions = false, canPoll = true, cardKinds = NO_KINDS, maxLength = MAX_LENGTH, stickers } = props;
  const [draft] = useState(() => new ComposerDraft(props));
  const { text, selection, pushed, dismissedAt } = useStore(draft.store);
  const [panel, setPanel] = useState(false);
  const [sheet, setSheet] = useState<SheetName | null>(null);
  const field = useRef<TextInputInstance>(null);
  const voice = useVoiceRecorder({
    recentLevels: METER_BARS,
    sentLevels: Number.POSITIVE_INFINITY,
    shortHint: 'Kaydetmek için mikrofona dokunup konuşun, bitince gönderin.',
  });

  useLayoutEffect(() => draft.follow(props));
  useEffect(() => {
    preloadSfx(['send', 'receive']);
    return () => draft.leave();
  }, [draft]);
  useEffect(() => {
    void photoLeftBehind(conversationId).then((photos) => draft.keepFiles(photos));
  }, [draft, conversationId]);
  useLayoutEffect(() => {
    if (editing) draft.startEditing(editing);
  }, [draft, editing]);
  useEffect(() => (editing ? focusSoon(field, FOCUS_DELAY) : undefined), [editing]);
  useEffect(() => (replyTo ? focusSoon(field, FOCUS_DELAY) : undefined), [replyTo]);

  const hasCaret = selection.start === selection.end;
  const typed = pro && mentions && hasCaret ? activeMention(text, selection.start) : null;
  const mention = typed?.start === dismissedAt ? null : typed;
  const people = useMentionSuggestions(conversationId, mention, myId);

  useLeaveGuard(
    voice.recording || (editing !== null && text !== editing.body),
    voice.recording ? UNSENT_VOICE : undefined,
  );
  useBackOverlay(panel, () => setPanel(false));
  useBackOverlay(people.length > 0, () => mention && draft.dismissMention(mention));
  useBackOverlay(voice.recording, () => voice.stop(false));

  const openSheet = (name: SheetName) => {
    Keyboard.dismiss();
    setSheet(name);
  };
  /** Closes only its own sheet, because a late answer may arrive while another one is open. */
  const closing = (name: SheetName) => () => setSheet((open) => (open === name ? null : open));

  const sendVoice = (recording: VoiceRecording | null) => {
    if (recording) draft.sendFiles([voiceUpload(recording)]);
  };
  const startVoice = async () => {
    if (await voice.start()) voice.onAutoStop(sendVoice);
  };

  const attach = async (key: AttachKey) => {
    switch (key) {
      case 'camera':
      case 'gallery':
      case 'once': {
        const photos = await choosePhotos(key, conversationId);
        if (photos) draft.sendFiles(photos);
        return;
      }
      case 'file': {
        const document = await chooseDocument();
        if (document) draft.sendFiles([document]);
        return;
      }
      case 'watch':
        return onWatch?.();
      default:
        setSheet(key);
    }
  };

  const context = editing ?? replyTo;
  const schedules = pro !== null && !editing;
  return (
    <View style={styles.composer}>
      <MentionSuggest
        items={people}
        accent={accent}
        onPick={(person) => {
          if (mention) draft.mention(mention, person.username);
        }}
      />
      {pro && !hasCaret && text ? <FormatBar onFormat={(key) => draft.format(key)} /> : null}
      {context ? (
        <ContextBar message={context} editing={editing !== null} accent={accent} onCancel={() => draft.cancel()} />
      ) : null}
      <View style={styles.bar}>
        {voice.recording ? (
          <RecordingBar
            ms={voice.ms}
            held={voice.held}
            recent={voice.recent}
            accent={accent}
            onCancel={() => voice.stop(false)}
            onSend={async () => sendVoice(await voice.stop(true))}
          />
        ) : (
          <>
            <IconButton
              label="Ek ekle"
              size={44}
              onPress={() => {
                setPanel(false);
                openSheet('attach');
              }}
            >
              <Plus size={24} color={colors.textMuted} />
            </IconButton>
            <View style={styles.box}>
              <GrowingInput
                ref={field}
                value={text}
                onChangeText={(next) => draft.type(next)}
                selection={pushed ?? undefined}
                onSelectionChange={({ nativeEvent }) => draft.select(nativeEvent.selection)}
                onFocus={() => setPanel(false)}
                maxLength={maxLength}
                placeholder="Mesaj yaz"
                placeholderTextColor={colors.textFaint}
                selectionColor={accent}
                cursorColor={accent}
                style={styles.field}
              />
              <IconButton
                label={panel ? 'Klavye' : 'Emoji ve çıkartmalar'}
                size={44}
                onPress={() => {
                  setPanel(!panel);
                  if (panel) field.current?.focus();
                  else Keyboard.dismiss();
                }}
              >
                {panel ? (
                  <KeyboardIcon size={22} color={colors.textMuted} />
                ) : (
                  <Smile size={22} color={colors.textMuted} />
                )}
              </IconButton>
            </View>
            {editing || text.trim() ? (
              <View {...keepFocus}>
                <SendButton
                  editing={editing !== null}
                  accent={accent}
                  onSend={() => draft.send()}
                  onMore={
                    schedules
                      ? () => {
                          haptic.medium();
                          openSheet('schedule');
                        }
                      : undefined
                  }
                />
              </View>
            ) : (
              <SwappedButton label="Sesli mesaj kaydet" onPress={startVoice}>
                <Mic size={23} color={colors.textMuted} />
              </SwappedButton>
            )}
          </>
        )}
      </View>
      <KeyboardPlace open={panel} hasKeyboard={() => field.current?.isFocused() === true}>
        {panel && (
          <EmojiStickerPanel
            onEmoji={(emoji) => draft.appendEmoji(emoji)}
            onSticker={(key) => draft.sendSticker(key)}
            stickers={stickers}
            accent={accent}
          />
        )}
      </KeyboardPlace>

      <AttachSheet
        open={sheet === 'attach'}
        onClose={closing('attach')}
        onPick={attach}
        pro={pro !== null}
        canCards={cardKinds.length > 0}
        canPoll={canPoll}
        canSchedule={schedules}
        canWatch={onWatch !== undefined}
      />
      {pro ? (
        <>
          <PollSheet
            open={sheet === 'poll'}
            onClose={closing('poll')}
            onCreate={(poll) => draft.sendPoll(poll)}
            pro={pro}
          />
          <CardSheet
            open={sheet === 'card'}
            onClose={closing('card')}
            kinds={cardKinds}
            onShare={(card, comment) => draft.shareCard(card, comment)}
            accent={accent}
          />
          <ScheduleSheet
            open={sheet === 'schedule'}
            onClose={closing('schedule')}
            // The closed sheet does not re-render while the user types.
            initialText={sheet === 'schedule' ? text : ''}
            onSchedule={(body, at, silent) => draft.schedule(body, at, silent)}
            onSilent={(body) => draft.send({ text: body, silent: true })}
            pro={pro}
            accent={accent}
          />
        </>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  // There may be no room for all: then the people offered for a mention get less, and so does the panel.
  composer: {
    flexShrink: 1,
    backgroundColor: colors.bg,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
  bar: { flexDirection: 'row', alignItems: 'flex-end', gap: 4, paddingHorizontal: 6, paddingVertical: 7 },
  box: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'flex-end',
    minHeight: 44,
    borderRadius: 22,
    backgroundColor: colors.surface2,
  },
  field: {
    flex: 1,
    minWidth: 0,
    minHeight: 44,
    maxHeight: 140,
    paddingLeft: 16,
    paddingVertical: 11,
    borderRadius: radius.xs,
    outlineStyle: 'solid',
    outlineWidth: 0,
    color: colors.text,
    fontSize: 16,
    lineHeight: 22,
  },
});
