/*
 * Builds a roster as CSV from the people of a school at the time of the request. A token without
 * the permission to manage accounts gets `undefined`, while an unknown school gets just the header
 * row.
 */
import { Permission } from '#domain/role';
import type { Region } from '../region.ts';
import { readToken } from '../tokens.ts';

/** The rosters of a sync, as in "rostering/maple-ridge-middle-school/2026-05-12/students.csv". */
export function findFile(regions: readonly Region[], { pathname, searchParams }: URL) {
  const perms = readToken(searchParams.get('token') ?? '')?.sorla?.perms ?? [];
  if (!perms.includes(Permission.SORLA_ACCOUNT_MANAGE)) return undefined;
  // Two segments come before "rostering", which puts the school at index 4 and the file at 6.
  // "students.csv" then becomes the role "STUDENT".
  const [, , , , schoolHash, , file = ''] = pathname.split('/');
  const school = regions.flatMap(({ schools }) => schools).find(({ hash }) => hash === schoolHash);
  const role = file.replace('s.csv', '').toUpperCase();
  const people = [...(school?.people.values() ?? [])].filter(person => person.role === role);
  return [
    'sourcedId,givenName,familyName,grade',
    ...people.map(({ hash, firstName, lastName, grade }) =>
      [hash, firstName, lastName, grade].join(),
    ),
  ].join('\r\n');
}
