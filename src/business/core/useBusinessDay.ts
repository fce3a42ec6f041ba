import { businessDayStart } from '@/api/businessDays';
import { useNow } from '@/services/useNow';

/**
 * The moment at which the current business day began, which changes at 05:00 while the screen stays open. Give it to
 * the calendar's functions: a compiled screen calls one without arguments once, and "Bugün" would stay yesterday.
 */
export const useBusinessDay = (): number => useNow(businessDayStart);
