import { Permission } from '#domain/role';
import { TermManager } from '#generated/services/term_manager';
import { platformService } from '../platform-service.ts';
import { timetable } from './timetable.ts';

const access = {
  getTerms: 'signed in',
  getTermsFromSis: [Permission.SORLA_ACCOUNT_MANAGE],
} as const;

export const termManager = platformService(TermManager, access, school => ({
  getTerms: () => ({ terms: timetable(school).terms }),

  getTermsFromSis: () => ({
    terms: timetable(school).terms.map(({ sourcedId, title, startDate, endDate }) => ({
      sourcedId,
      title,
      startDate: startDate!,
      endDate: endDate!,
    })),
  }),
}));
