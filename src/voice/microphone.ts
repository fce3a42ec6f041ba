import { errorMessage } from '@/api/errors';
import { within } from '@/api/within';
import { askMicrophone, type RecordedAudio, startRecording, type VoiceRecorder } from '@/platform/audio';
import { deleteFile } from '@/platform/files';
import { tellPermissionNeeded } from '@/services/tellPermissionNeeded';
import { toast } from '@/services/toastStore';

/** Anything shorter was a slip of the finger. */
export const SHORTEST_MS = 800;
const STOP_LIMIT_MS = 3000;

const ignore = () => {};

/** Who records or is about to: the phone has one microphone. */
let holder: Microphone | null = null;
/** The last recorder sets the audio mode back when it closes, which must not reach into the next recording. */
let closing: Promise<unknown> = Promise.resolve();

const finish = (recorder: VoiceRecorder): Promise<RecordedAudio | null> =>
  within(STOP_LIMIT_MS, recorder.stop(), 'Mikrofonla bağlantı koptu.').finally(recorder.release);

/** Deletes a recording that nobody needs any more. */
export async function dropRecording(uri: string | null | undefined): Promise<void> {
  if (uri) await deleteFile(uri).catch(ignore);
}

const discarded = async (recorder: VoiceRecorder): Promise<void> => {
  const file = await finish(recorder).catch(() => null);
  await dropRecording(file?.uri);
};

/** The microphone as one screen uses it, from the question for permission to the finished file. */
export class Microphone {
  private recorder: VoiceRecorder | null = null;
  /** Changes when a recording is given up, so that one still being opened knows. */
  private attempt = {};

  /** Records, unless that is not possible, which the user is told. Null as well when nobody waits for it any more. */
  open(): Promise<VoiceRecorder | null> {
    if (holder === this) return Promise.resolve(null);
    if (holder) {
      toast.info('Başka bir kayıt sürüyor', 'Önce onu bitirin.');
      return Promise.resolve(null);
    }
    holder = this;
    const opened = this.start(closing);
    closing = opened;
    return opened;
  }

  private async start(before: Promise<unknown>): Promise<VoiceRecorder | null> {
    const { attempt } = this;
    const isWanted = () => this.attempt === attempt;
    try {
      await within(STOP_LIMIT_MS, before).catch(ignore);
      const granted = await askMicrophone();
      if (!isWanted()) return null;
      if (!granted) {
        this.letGo();
        tellPermissionNeeded('Mikrofon izni gerekli', 'Ayarlar → Uygulamalar → Mirelo → İzinler');
        return null;
      }
      const recorder = await startRecording();
      if (isWanted()) {
        this.recorder = recorder;
        return recorder;
      }
      await discarded(recorder);
    } catch (error) {
      if (!isWanted()) return null;
      this.letGo();
      toast.error('Kayıt başlatılamadı', errorMessage(error));
    }
    return null;
  }

  /** Ends the recording. Fails when it was lost on its way to a file. */
  close(): Promise<RecordedAudio | null> {
    const recorder = this.letGo();
    if (!recorder) return Promise.resolve(null);
    const closed = finish(recorder);
    closing = closed.catch(ignore);
    return closed;
  }

  /** Ends the recording, also one that is still being opened, and keeps nothing of it. */
  discard(): Promise<void> {
    const recorder = this.letGo();
    if (!recorder) return Promise.resolve();
    const ended = discarded(recorder);
    closing = ended;
    return ended;
  }

  private letGo(): VoiceRecorder | null {
    const { recorder } = this;
    this.recorder = null;
    this.attempt = {};
    if (holder === this) holder = null;
    return recorder;
  }
}
