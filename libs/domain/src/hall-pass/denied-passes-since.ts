import { startOfDay } from 'date-fns/startOfDay';
import { subDays } from 'date-fns/subDays';

/**
 * The start of the 30 days for which a no-party group counts refused passes. The report that the
 * number opens starts there too.
 */
export const deniedPassesSince = (now: Date): Date => subDays(startOfDay(now), 30);
