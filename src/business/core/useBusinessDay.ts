import { businessDayStart } from '@/api/businessDays';
import { useNow } from '@/services/useNow';

/**
 * The moment at which the current business day began. An open screen is drawn anew when the next one begins, at 05:00.
 * Give it to the calendar's functions: React Compiler keeps the result of a call without arguments, so that "Bugün"
 * would go on naming yesterday.
 */
export const useBusinessDay = (): number => useNow(businessDayStart);
