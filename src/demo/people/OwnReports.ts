import { DEFAULT_CATEGORIES } from '@/account/core/reportCategories';
import { ApiError } from '@/api/errors';
import type { Member } from '@/api/records/conversations';
import type { MyReport, MyReportsPage, ReportCreated, ReportInput, ReportMeta } from '@/api/records/people';
import { copied, invalid, isoTime, notFound } from '../answering';
import { STRANGER } from '../personas';

const DAY_MS = 86_400_000;
/** How soon somebody looks at a new report. */
const REVIEWED_AFTER_MS = 15_000;

const LIMITS = { description_min: 20, description_max: 2000, max_images: 5, image_mb: 8, per_day: 10 };
const MESSAGES_MAX = 50;
/** The messages around the reported one, or the latest of the conversation, are kept as evidence. */
const keptMessages = (type: ReportInput['target_type']) => (type === 'message' ? 11 : 30);

type ReportedPerson = Pick<Member, 'name' | 'handle'>;
export type PersonLookUp = (userId: number) => ReportedPerson | null;

function resolvedReport(now: number): MyReport {
  const resolved = isoTime(now - 7 * DAY_MS);
  return {
    id: 3,
    target_type: 'user',
    target: { id: STRANGER.id, name: `@${STRANGER.handle}`, handle: STRANGER.handle, avatar: null },
    category: 'spam',
    category_label: 'Spam',
    status: 'resolved',
    status_label: 'Sonuçlandı',
    outcome: 'İncelendi ve gerekli işlem yapıldı. Bildiriminiz için teşekkürler.',
    images: 1,
    messages: 12,
    created_at: isoTime(now - 9 * DAY_MS),
    updated_at: resolved,
    resolved_at: resolved,
    seen: false,
  };
}

const refused = (message: string, field: string, fieldMessage: string) =>
  new ApiError(message, 422, 'validation_failed', { [field]: [fieldMessage] });

function checkReport({ description, images = [] }: ReportInput): void {
  const { description_min, description_max, max_images } = LIMITS;
  const { length } = (description ?? '').trim();
  if (length < description_min) throw invalid(`Açıklama en az ${description_min} karakter olmalı.`, 'description');
  if (length > description_max) {
    const message = `Açıklama en fazla ${description_max} karakter olabilir.`;
    throw refused(message, 'description', 'Açıklama çok uzun.');
  }
  if (images.length > max_images) {
    throw refused(`En fazla ${max_images} görsel eklenebilir.`, 'images', 'Çok fazla görsel.');
  }
}

function targetOf({ target_type, conversation_id, user_id = 0 }: ReportInput, personOf: PersonLookUp) {
  if (target_type === 'group') return { id: conversation_id ?? 0, name: 'Grup' };
  const person = personOf(user_id);
  return { id: user_id, name: person?.name ?? 'Kullanıcı', handle: person?.handle ?? null, avatar: null };
}

/** What the user has reported, newest first. */
export class OwnReports {
  protected readonly reports: MyReport[];
  /** When reports were made, for the daily limit. */
  private madeAt: number[] = [];

  constructor(
    private readonly onChange: () => void,
    private readonly now: () => number,
  ) {
    this.reports = [resolvedReport(now())];
  }

  reportMeta(): ReportMeta {
    return { ...LIMITS, categories: DEFAULT_CATEGORIES.map((category) => ({ ...category })) };
  }

  /** A second report on the same target within a day adds to the first. */
  createReport(input: ReportInput, personOf: PersonLookUp): ReportCreated {
    checkReport(input);
    const now = this.now();
    const target = targetOf(input, personOf);
    const images = input.images?.length ?? 0;
    const messages = input.message_ids?.length ?? 0;

    const open = this.reports.find(
      (report) =>
        report.status !== 'resolved' &&
        report.target_type === input.target_type &&
        report.target?.id === target.id &&
        now - Date.parse(report.created_at) < DAY_MS,
    );
    if (open) {
      open.images = Math.min(LIMITS.max_images, open.images + images);
      open.messages = Math.min(MESSAGES_MAX, open.messages + messages);
      open.updated_at = isoTime(now);
      return { report: copied(open), merged: true };
    }

    this.madeAt = this.madeAt.filter((at) => at > now - DAY_MS);
    if (this.madeAt.length >= LIMITS.per_day) {
      throw new ApiError('Bugün çok fazla bildirim gönderdiniz. Yarın yeniden deneyin.', 429, 'rate_limited');
    }
    this.madeAt.push(now);
    const report: MyReport = {
      id: 100 + this.reports.length,
      target_type: input.target_type,
      target,
      category: input.category,
      category_label: DEFAULT_CATEGORIES.find(({ code }) => code === input.category)?.label ?? 'Diğer',
      status: 'received',
      status_label: 'Alındı',
      outcome: null,
      images,
      messages: keptMessages(input.target_type) + messages,
      created_at: isoTime(now),
      updated_at: isoTime(now),
      resolved_at: null,
      seen: true,
    };
    this.reports.unshift(report);
    this.letReview(report);
    return { report: copied(report), merged: false };
  }

  protected letReview(report: MyReport): void {
    setTimeout(() => this.review(report), REVIEWED_AFTER_MS);
  }

  private review(report: MyReport): void {
    Object.assign(report, { status: 'reviewing', status_label: 'İnceleniyor', updated_at: isoTime(this.now()) });
    this.onChange();
  }

  /** The answer still tells what was new; from then on everything is seen. */
  myReports(): MyReportsPage {
    const unseen = this.reports.filter(({ status, seen }) => status === 'resolved' && !seen).length;
    const reports = copied(this.reports);
    for (const report of this.reports) report.seen = true;
    return { reports, next_before: null, unseen };
  }

  myReport(id: number): MyReport {
    const report = this.reports.find((one) => one.id === id);
    if (!report) throw notFound('Bildirim bulunamadı.');
    return copied(report);
  }
}
