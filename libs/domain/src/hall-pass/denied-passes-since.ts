import { startOfDay } from 'date-fns/startOfDay';
import { subDays } from 'date-fns/subDays';

/** From when on a no-party group counts the passes it refused. The report behind the number starts there too. */
export const deniedPassesSince = (now: Date): Date => subDays(startOfDay(now), 30);
