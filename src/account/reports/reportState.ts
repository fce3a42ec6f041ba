/*
 * Holds the draft of a report and decides what may happen to it: a pure reducer takes it through
 * four input steps, then 'sending', then 'done'. An action goes first to always, which handles
 * answers from the server whatever the step. What is left is dropped while sending, apart from
 * progress, and handled as an edit or a move otherwise. Moving on with 'next' depends on
 * stepError, and validateDraft applies the same rules to the whole draft before it is sent. A
 * failure brings its messages by field, and these decide the step on which the user lands.
 */
import { cut } from '@/api/cut';
import type { ReportTarget } from '../core/reportTarget';
import { impersonationLine } from './reportBodies';
import {
  canBlock,
  DEFAULT_LIMITS,
  type EvidenceImage,
  IMPERSONATION,
  isImageSizeOk,
  type ReportLimits,
  validateDescription,
  validateImages,
  validateImpersonating,
  validateMessages,
} from './reportRules';

/**
 * Array order is screen order: stepIndex, the moves and firstFaultyStep go by position. 'sending'
 * and 'done' are left out, so 'next' and 'back' cannot land on them.
 */
const INPUT_STEPS = ['category', 'description', 'evidence', 'summary'] as const;
export type ReportStep = (typeof INPUT_STEPS)[number] | 'sending' | 'done';

export type DraftField = 'category' | 'impersonating' | 'description' | 'images' | 'message_ids' | 'block';
export type FieldErrors = Partial<Record<DraftField, string>>;

export interface SubmitError {
  kind: 'network' | 'rate' | 'gone' | 'other' | 'validation';
  message: string;
  fields: FieldErrors;
}

export interface ReportState {
  step: ReportStep;
  /** The sheet is to go. */
  closed: boolean;
  /** The list of messages to choose from is open. */
  picker: boolean;
  category: string | null;
  /**
   * Holds text only while the category is IMPERSONATION: choosing another one empties it, and
   * typing is ignored without it.
   */
  impersonating: string;
  description: string;
  images: readonly EvidenceImage[];
  messageIds: readonly number[];
  block: boolean;
  /** From 0 to 1. */
  progress: number;
  error: SubmitError | null;
  /**
   * Set on success. sendReport gives id 0 for a legacy server, so 0 names no report.
   */
  result: { id: number; merged: boolean } | null;
  limits: ReportLimits;
}

export const initialReportState = (limits: ReportLimits = DEFAULT_LIMITS): ReportState => ({
  step: 'category',
  closed: false,
  picker: false,
  category: null,
  impersonating: '',
  description: '',
  images: [],
  messageIds: [],
  block: false,
  progress: 0,
  error: null,
  result: null,
  limits,
});

export type ReportAction =
  | { type: 'limits'; limits: ReportLimits }
  | { type: 'category'; category: string }
  | { type: 'impersonating' | 'description'; value: string }
  | { type: 'addImages'; images: readonly EvidenceImage[] }
  | { type: 'removeImage'; uri: string }
  | { type: 'toggleMessage'; id: number }
  | { type: 'openPicker' | 'closePicker' | 'next' | 'back' | 'close' | 'submit' }
  | { type: 'block'; value: boolean }
  | { type: 'goto'; step: ReportStep }
  | { type: 'progress'; value: number }
  | { type: 'success'; id: number; merged: boolean }
  | { type: 'failure'; error: SubmitError };

/** 1 to 4; null while sending and at the end. */
export function stepIndex(step: ReportStep): number | null {
  const at = (INPUT_STEPS as readonly ReportStep[]).indexOf(step);
  return at === -1 ? null : at + 1;
}

/** The most characters that the description may have. */
export const longestDescription = (state: ReportState): number =>
  Math.max(0, state.limits.descMax - (state.limits.nameInDescription ? impersonationLine(state).length : 0));

/**
 * With nameInDescription the impersonation line shares the description's allowance, so the user's
 * own text is checked against the rest: a descMax of 1000 and a line of 40 characters leave 960.
 */
export const descriptionProblem = (state: ReportState): string | null =>
  validateDescription(state.description, { ...state.limits, descMax: longestDescription(state) });

const NO_CATEGORY = 'Bir kategori seçin.';

/** What keeps the user on the step; null when they may go on. */
export function stepError(state: ReportState): string | null {
  const { step, category, impersonating, images, messageIds, limits } = state;
  switch (step) {
    case 'category':
      return category ? validateImpersonating(category, impersonating, limits) : NO_CATEGORY;
    case 'description':
      return descriptionProblem(state);
    case 'evidence':
      return validateImages(images, limits) ?? validateMessages(messageIds, limits);
    default:
      return null;
  }
}

/** All that is wrong with the draft, the first fault first. */
export function validateDraft(state: ReportState, target: ReportTarget): FieldErrors {
  const { category, impersonating, images, messageIds, block, limits } = state;
  // Order counts: the entries keep it in the returned object, and useReport shows the first
  // message as the main one.
  const checks: [DraftField, string | null][] = [
    ['category', category ? null : NO_CATEGORY],
    ['impersonating', validateImpersonating(category, impersonating, limits)],
    ['description', descriptionProblem(state)],
    ['images', validateImages(images, limits)],
    ['message_ids', validateMessages(messageIds, limits)],
    ['block', block && !canBlock(target) ? 'Engelleme yalnızca kişi bildirirken seçilebilir.' : null],
  ];
  return Object.fromEntries(checks.filter(([, message]) => message));
}

function stepOfField(field: DraftField): ReportStep {
  if (field === 'category' || field === 'impersonating') return 'category';
  if (field === 'description') return 'description';
  return field === 'block' ? 'summary' : 'evidence';
}

function firstFaultyStep({ fields }: SubmitError): ReportStep {
  const faulty = (Object.keys(fields) as DraftField[]).map(stepOfField);
  // Takes the earliest step, not the first field: faults in images and description give 'evidence'
  // and 'description', and the user goes to 'description'. Without fields it is the summary.
  return INPUT_STEPS.find((step) => faulty.includes(step)) ?? 'summary';
}

function withImages(state: ReportState, added: readonly EvidenceImage[]): ReportState {
  const images = [...state.images];
  for (const image of added) {
    // Looks in the growing copy, so a uri that occurs twice within added is caught too.
    const isKnown = images.some(({ uri }) => uri === image.uri);
    if (!isKnown && isImageSizeOk(image, state.limits)) images.push(image);
  }
  // The earlier images win: with room for 4, 3 held and 2 new ones, the second new one is cut off.
  return { ...state, images: images.slice(0, state.limits.maxImages), error: null };
}

function withToggled(state: ReportState, id: number): ReportState {
  const { messageIds, limits } = state;
  // Comes before the check for a full list, so that a chosen message can still be taken out at the
  // maximum.
  if (messageIds.includes(id)) return { ...state, messageIds: messageIds.filter((other) => other !== id) };
  return messageIds.length >= limits.maxMessages ? state : { ...state, messageIds: [...messageIds, id] };
}

function nextStep(state: ReportState): ReportState {
  if (state.picker) return { ...state, picker: false };
  // stepIndex counts from 1, so its value is already the array index of the next step: 'category'
  // gives 1, which is 'description'. 'summary' gives 4, past the end, and the state stays as it
  // is.
  const step = INPUT_STEPS[stepIndex(state.step) ?? INPUT_STEPS.length];
  return !step || stepError(state) ? state : { ...state, step, error: null };
}

function previousStep(state: ReportState): ReportState {
  if (state.picker) return { ...state, picker: false };
  // Minus 2 undoes the count from 1 and goes one back: 'evidence' is 3 and gives index 1,
  // 'description'. 'category' and 'done' give -1, where no step is found, and the sheet closes.
  const step = INPUT_STEPS[(stepIndex(state.step) ?? 1) - 2];
  return step ? { ...state, step, error: null } : { ...state, closed: true };
}

/** What works at any moment: the answers of the server, and closing the list of messages. */
function always(state: ReportState, action: ReportAction): ReportState | null {
  switch (action.type) {
    case 'limits': {
      const { limits } = action;
      // New limits may be tighter than those under which the images were picked. Legacy limits
      // drop them altogether, in line with 'addImages', which is refused then.
      return { ...state, limits, images: limits.legacy ? [] : state.images.slice(0, limits.maxImages) };
    }
    case 'closePicker':
      return { ...state, picker: false };
    case 'success': {
      const { id, merged } = action;
      return { ...state, step: 'done', progress: 1, error: null, result: { id, merged } };
    }
    case 'failure': {
      const { error } = action;
      // Leaving 'sending' is what makes the draft editable again. The draft itself is kept, and
      // progress starts from 0 for another try.
      return { ...state, error, picker: false, progress: 0, step: firstFaultyStep(error) };
    }
    default:
      return null;
  }
}

/** The report sheet from the first step to the last. While it is being sent, the draft does not change. */
export function reportReducer(state: ReportState, action: ReportAction): ReportState {
  // Has to run before the check for 'sending', which would swallow 'success' and 'failure' and
  // leave the sheet waiting for good.
  const answered = always(state, action);
  if (answered) return answered;
  if (state.step === 'sending') {
    if (action.type !== 'progress') return state;
    // Progress does not run backwards or past the end: at 0.6 a late 0.4 changes nothing, and 1.2
    // counts as 1.
    return { ...state, progress: Math.max(state.progress, Math.min(1, action.value)) };
  }
  const { limits, error } = state;
  switch (action.type) {
    case 'category': {
      const { category } = action;
      return { ...state, category, impersonating: category === IMPERSONATION ? state.impersonating : '', error: null };
    }
    case 'impersonating':
      if (state.category !== IMPERSONATION) return state;
      return { ...state, impersonating: cut(action.value, limits.impersonatingMax) };
    case 'description':
      // Typing clears an error that concerns the description; another one, such as a network
      // failure, stays.
      return { ...state, description: action.value, error: error?.fields.description ? null : error };
    case 'addImages':
      return limits.legacy ? state : withImages(state, action.images);
    case 'removeImage':
      return { ...state, images: state.images.filter(({ uri }) => uri !== action.uri) };
    case 'toggleMessage':
      return withToggled(state, action.id);
    case 'openPicker':
      return state.step === 'evidence' ? { ...state, picker: true } : state;
    case 'block':
      return { ...state, block: action.value };
    case 'next':
      return nextStep(state);
    case 'back':
      return previousStep(state);
    case 'goto':
      // Jumps without asking stepError, even forwards; validateDraft still stands between the
      // draft and the server.
      return state.step === 'done' ? state : { ...state, step: action.step, picker: false };
    case 'close':
      return { ...state, closed: true };
    case 'submit':
      // Changes the step and nothing more: the checks and the request are up to submit in
      // useReport. Error and progress of an earlier try are wiped.
      return state.step === 'summary' ? { ...state, step: 'sending', progress: 0, error: null } : state;
    default:
      return state;
  }
}

/** Whether something would be lost if the sheet closed. */
export const isDirty = ({ step, description, images, messageIds }: ReportState): boolean =>
  step !== 'done' && (description.trim() !== '' || images.length > 0 || messageIds.length > 0);
