/*
 * Builds roster files as CSV from the school's present people whenever one is read, for those who
 * may manage the account.
 */
import { Permission } from '#domain/role/permission.ts';
import type { FileFolder } from '../hosted/file-folder.ts';
import { toCsv } from '../lists/export-file.ts';
import { hasPermission } from '../roles/permissions-of.ts';

/** The files of a sync, such as "2026-05-12/students.csv". */
export const rosterFiles: FileFolder = {
  mayRead: ({ school, person }) => hasPermission(school, person, Permission.SORLA_ACCOUNT_MANAGE),

  read({ people }, [, file = '']) {
    // The name gives the role: "students.csv" becomes STUDENT and "staff.csv" STAFF. The folder is
    // ignored, and a name that matches no role gives only the header row.
    const role = file.replace(/s?\.csv$/, '').toUpperCase();
    const rows = [...people.values()]
      .filter(person => person.role === role)
      .map(({ hash, firstName, lastName, grade }) => [hash, firstName, lastName, grade]);
    const bytes = toCsv([['sourcedId', 'givenName', 'familyName', 'grade'], ...rows]);
    return { type: 'text/csv; charset=utf-8', bytes };
  },
};
