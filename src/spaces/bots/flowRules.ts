import type { BotFlow, BotRoom, BotStep, BotTrigger } from '@/api/records/spaces';

export const NEW_BOT = 'Yeni bot';
/** Stands for the member's name in a text. */
export const NAME_TOKEN = '{isim}';
export const SUPPORTER = 'Destekçi';

const PROMPT_MIN = 6;
const WORD_MIN = 2;
const DAYS_MAX = 30;

/** What is asked for in place of sending something incomplete. */
export interface Missing {
  title: string;
  text: string;
}

export const promptMissing = (prompt: string): Missing | null =>
  prompt.trim().length < PROMPT_MIN
    ? { title: 'Biraz daha anlat', text: 'Örnek: Biri katılınca selam versin, 3 gün yazmazsa hatır sorsun.' }
    : null;

export const NO_STEPS: Missing = { title: 'Önce blok ekle', text: 'Yukarıya anlat ya da "+ Blok ekle".' };

/** What the panel of a block holds while it is open. Each kind of block uses its own fields. */
export interface StepForm {
  text: string;
  roomId: number;
  days: string;
  /** Null until it is typed: the assistant may name the bot meanwhile. */
  name: string | null;
  isKeyword: boolean;
  word: string;
}

type Bot = Pick<BotFlow, 'name' | 'trigger'>;

export const formOf = (step: BotStep | null, trigger: BotTrigger): StepForm => ({
  text: step && 'text' in step ? step.text : '',
  roomId: step?.type === 'message' ? step.room_id : 0,
  days: String(step?.type === 'wait' ? step.days : 3),
  name: null,
  isKeyword: trigger.type === 'keyword',
  word: trigger.type === 'keyword' ? trigger.word : '',
});

/** The form with what stands in it as long as nothing else was chosen. */
export const shownForm = (form: StepForm, name: string, rooms: readonly BotRoom[]): StepForm => ({
  ...form,
  name: form.name ?? name,
  roomId: form.roomId || (rooms[0]?.id ?? 0),
});

/** The bot's name and trigger as typed, or what is missing. */
export function finishedBot({ name, isKeyword, word }: StepForm): Bot | Missing {
  const wanted = word.trim();
  if (isKeyword && wanted.length < WORD_MIN) return { title: 'Kelime gerekli', text: 'En az 2 harf.' };
  return {
    name: name?.trim() || NEW_BOT,
    trigger: isKeyword ? { type: 'keyword', word: wanted } : { type: 'join' },
  };
}

/** The block as typed, or what is missing. */
export function finishedStep(step: BotStep, form: StepForm): BotStep | Missing {
  const text = form.text.trim();
  switch (step.type) {
    case 'wait':
      return { type: 'wait', days: Math.min(DAYS_MAX, Math.max(1, Number(form.days) || 1)) };
    case 'message':
    case 'if_silent':
    case 'dm':
      if (!text) return { title: 'Metin gerekli', text: 'Ne yazacağını gir.' };
      return step.type === 'message' ? { type: 'message', room_id: form.roomId, text } : { type: step.type, text };
    default:
      return step;
  }
}

export const isMissing = (result: object): result is Missing => 'title' in result;

/** Up to two digits. */
export const daysTyped = (text: string): string => text.replace(/\D/g, '').slice(0, 2);

export function triggerTitle(trigger: BotTrigger): string {
  if (trigger.type === 'keyword') return `Mesajda “${trigger.word}” geçince`;
  return trigger.type === 'join' ? 'Biri topluluğa katıldığında' : 'Bu sürümün tanımadığı bir durumda';
}

/** When a bot that has just been switched on will do something. */
export const startsWhen = (trigger: BotTrigger): string =>
  trigger.type === 'keyword' ? `"${trigger.word}" geçince çalışacak.` : 'Yeni katılan herkes için çalışacak.';

/** Cuts a text at the places that the member's name will take. */
export const textParts = (text: string): string[] => text.split(NAME_TOKEN);
