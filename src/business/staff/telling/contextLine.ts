import { trUpper } from '@/api/formatters';

/** What a note belongs to: the part of the day, the branch and who speaks. */
export const contextLine = (service: string, branch: string | undefined, person: string | undefined): string =>
  [service.replace(' SERVİSİ', ''), branch, person?.trim().split(/\s+/)[0]]
    .flatMap((part) => (part ? [trUpper(part)] : []))
    .join(' · ');
