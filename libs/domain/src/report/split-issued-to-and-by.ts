/*
 * Divides a list of people into two groups by role and report type, keeping the given order within
 * each group.
 */
import { SorlaRoleType } from '../role/sorla-role-type.ts';
import { ReportType } from './report-type.ts';

const STUDENT_ROLES: readonly string[] = [SorlaRoleType.STUDENT, SorlaRoleType.STUDENT_LEADER];

/** Splits the people of a report's search field into recipients and issuers. */
export function splitIssuedToAndBy<P extends { readonly role: string }>(
  people: readonly P[],
  reportType: ReportType,
): { issuedTo: P[]; issuedBy: P[] } {
  // PBIS_STUDENT makes everyone a recipient and PBIS_STAFF nobody; otherwise the role decides.
  const isRecipient = ({ role }: P) =>
    reportType === ReportType.PBIS_STUDENT ||
    (reportType !== ReportType.PBIS_STAFF && STUDENT_ROLES.includes(role));
  return {
    issuedTo: people.filter(isRecipient),
    issuedBy: people.filter(person => !isRecipient(person)),
  };
}
