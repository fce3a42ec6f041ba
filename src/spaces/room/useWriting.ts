import { useStore } from 'zustand';
import { errorMessage } from '@/api/errors';
import type { SpaceMessageInput } from '@/api/records/spaces';
import { toast } from '@/services/toastStore';
import { haptic } from '@/ui/uiKit';
import { dropRecording } from '@/voice/microphone';
import type { VoiceRecording } from '@/voice/voiceRecorder';
import { isBotCommand, parseCommand } from '../core/slashCommands';
import { attemptAt, withReturned, withTyped } from './drafts';
import type { RoomSender } from './roomSender';

/** Example lines for commands that are not complete. */
function commandHint(text: string): string {
  if (text.startsWith('/anket')) return 'Örnek: /anket Hangi akşam? | Cuma | Cumartesi';
  if (text.startsWith('/kura')) return 'Örnek: /kura Ali, Ece, Can, Su';
  return 'Bilinen komutlar: /anket, /kura, /zar';
}

/** What the typed text posts, or null for an unknown or incomplete command. */
export function postOf(body: string): SpaceMessageInput | null {
  if (!body.startsWith('/')) return { body };
  const command = parseCommand(body);
  if (command?.kind === 'poll') return command;
  if (command) return { body: command.body };
  return isBotCommand(body) ? { body } : null;
}

/** The text field of a room, and voice messages that could not be sent. */
export function useWriting(sender: RoomSender) {
  const [draft] = useStore(sender.store, ({ drafts }) => drafts);
  const unsent = useStore(sender.store, ({ voices }) => voices[0]);

  const submit = async () => {
    const typed = draft?.text.trim();
    if (!draft || !typed) return;
    const input = postOf(typed);
    if (!input) return toast.info('Komut tamamlanmadı', commandHint(typed));
    const { key, turn } = attemptAt(draft);
    sender.write((now) => withTyped(now, ''));
    try {
      await sender.post(input, key);
      haptic.light();
    } catch (error) {
      haptic.error();
      toast.error('Gönderilemedi', errorMessage(error));
      // A draw or a die keeps its result.
      const text = input.kind === 'poll' ? typed : input.body;
      sender.write((now) => withReturned(now, { text, key, turn }));
    }
  };

  const drop = (recording: VoiceRecording) => {
    sender.keepVoices((now) => now.filter((one) => one !== recording));
    void dropRecording(recording.uri);
  };
  const sendVoice = async (recording: VoiceRecording | null) => {
    if (!recording) return;
    sender.keepVoices((now) => now.filter((one) => one !== recording));
    try {
      await sender.postVoice(recording);
      void dropRecording(recording.uri);
    } catch (error) {
      haptic.error();
      toast.error('Sesli mesaj gönderilemedi', errorMessage(error));
      sender.keepVoices((now) => [...now, recording]);
    }
  };

  return {
    text: draft?.text ?? '',
    write: (text: string) => sender.write((now) => withTyped(now, text)),
    submit,
    /** Forgets what could not be sent as well. */
    clear() {
      sender.write(() => []);
      sender.store.getState().voices.forEach(drop);
    },
    /** Clears the text when it has been posted otherwise, unless something new was written. */
    posted: (text: string) => sender.write((now) => (now[0]?.text === text ? withTyped(now, '') : now)),
    /** The oldest recording that waits for another try. */
    unsent,
    sendVoice,
    drop,
  };
}

export type Writing = ReturnType<typeof useWriting>;
