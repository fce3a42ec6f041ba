import { cut } from '@/api/cut';
import { ApiError, errorMessage } from '@/api/errors';
import type {
  CommunityReportInput,
  CommunityReportType,
  LegacyReportInput,
  LegacyReportReason,
  ReportInput,
} from '@/api/records/people';
import type { ReportTarget } from '../core/reportTarget';
import { canBlock, IMPERSONATION, isCommunityTarget, LEGACY_NOTE_MAX } from './reportRules';
import type { DraftField, FieldErrors, ReportState, SubmitError } from './reportState';

const OTHER = 'diger';

/** Who is impersonated, for bodies that have no field for it. */
export function impersonationLine({ category, impersonating }: Pick<ReportState, 'category' | 'impersonating'>) {
  const name = impersonating.trim();
  return category === IMPERSONATION && name ? `Taklit edilen: ${name}\n` : '';
}

/** What every body ends with: evidence and the wish to block, each only when there is one. */
const extras = ({ images, block }: ReportState, target: ReportTarget) => ({
  ...(images.length > 0 && { images: images.map(({ uri, name, type }) => ({ uri, name, type })) }),
  ...(block && canBlock(target) && { block: true as const }),
});

export function buildReportInput(state: ReportState, target: ReportTarget): ReportInput {
  const { type, userId, conversationId, messageId } = target;
  const { category, description, messageIds } = state;
  const impersonating = category === IMPERSONATION ? state.impersonating.trim() : '';
  return {
    target_type: type as ReportInput['target_type'],
    ...(type !== 'group' && userId && { user_id: userId }),
    ...(conversationId && { conversation_id: conversationId }),
    ...(type === 'message' && messageId && { message_id: messageId }),
    category: category ?? OTHER,
    description: description.trim(),
    ...(impersonating && { impersonating }),
    ...(messageIds.length > 0 && { message_ids: [...messageIds] }),
    ...extras(state, target),
  };
}

export function buildCommunityReportInput(state: ReportState, target: ReportTarget): CommunityReportInput {
  return {
    target_type: target.type as CommunityReportType,
    target_id: target.targetId ?? 0,
    category: state.category ?? OTHER,
    description: cut(impersonationLine(state) + state.description.trim(), state.limits.descMax),
    ...extras(state, target),
  };
}

const LEGACY_REASONS: Record<string, LegacyReportReason> = {
  spam: 'spam',
  taciz: 'taciz',
  uygunsuz: 'uygunsuz',
  dolandiricilik: 'dolandiricilik',
  taklit: 'dolandiricilik',
  nefret: 'taciz',
  siddet: 'taciz',
  cocuk_guvenligi: 'uygunsuz',
};

export const legacyReason = (code: string): LegacyReportReason =>
  (Object.hasOwn(LEGACY_REASONS, code) && LEGACY_REASONS[code]) || OTHER;

/** The report in the form of older servers; null for a target that they do not know. */
export function buildLegacyInput(state: ReportState, target: ReportTarget): LegacyReportInput | null {
  const { type, userId, conversationId, messageId } = target;
  if (!userId || type === 'group' || isCommunityTarget(target)) return null;
  const reported = type === 'message' && messageId ? [messageId] : [];
  const messages = [...new Set([...reported, ...state.messageIds])].slice(0, state.limits.maxMessages);
  const note = cut(impersonationLine(state) + state.description.trim(), LEGACY_NOTE_MAX);
  return {
    user_id: userId,
    ...(conversationId && { conversation_id: conversationId }),
    reason: legacyReason(state.category ?? OTHER),
    ...(note && { note }),
    ...(messages.length > 0 && { message_ids: messages }),
    ...(state.block && canBlock(target) && { block: true }),
  };
}

// Refusals --------------------------------------------------------------------

const FIELDS: Record<string, DraftField> = {
  category: 'category',
  reason: 'category',
  impersonating: 'impersonating',
  description: 'description',
  note: 'description',
  images: 'images',
  message_ids: 'message_ids',
  block: 'block',
};

/** The part of the draft that a server's field such as "images.0" or "message_ids[]" belongs to. */
function fieldOf(name: string): DraftField | null {
  const bare = name.split('.', 1)[0]!.replace(/\[\]$/, '');
  return Object.hasOwn(FIELDS, bare) ? FIELDS[bare]! : null;
}

function fieldErrors(error: ApiError): FieldErrors {
  const fields: FieldErrors = {};
  for (const [name, messages] of Object.entries(error.fields ?? {})) {
    const field = fieldOf(name);
    if (field) fields[field] ??= messages[0] ?? 'Geçersiz değer.';
  }
  return fields;
}

export function classifySubmitError(failure: unknown, community = false): SubmitError {
  const error = (kind: SubmitError['kind'], message: string, fields: FieldErrors = {}) => ({ kind, message, fields });
  const said = failure instanceof Error ? failure.message : '';
  switch (failure instanceof ApiError ? failure.status : null) {
    case 0:
      return error(
        'network',
        'İnternet bağlantısı yok ya da sunucuya ulaşılamıyor. Bağlantınızı kontrol edip yeniden deneyin.',
      );
    case 429:
      return error(
        'rate',
        'Son 24 saatte çok fazla bildirim gönderdiniz. Lütfen daha sonra yeniden deneyin. Var olan bildirimlerinize ek yapabilirsiniz.',
      );
    case 404:
      return error(
        'gone',
        community
          ? 'Bu içerik ya da kişi artık görünmüyor; bildirilemiyor.'
          : 'Bu kişi, mesaj ya da grup artık görünmüyor; bildirilemiyor.',
      );
    case 422:
      return error('validation', said || 'Bazı alanları düzeltmeniz gerekiyor.', fieldErrors(failure as ApiError));
    default:
      return error('other', said ? errorMessage(failure) : 'Bildirim gönderilemedi. Yeniden deneyin.');
  }
}
