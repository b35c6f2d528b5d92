import type { sisFields } from '#generated/sorla';

/**
 * Simulates the result of a connection test. It connects to nothing, and in particular not to an
 * address that a user typed.
 */
export function testSis(settings: sisFields | undefined, school: string, address: string) {
  if (!settings?.url && !settings?.accessToken && !settings?.clientId) {
    return { error: '<html><body><h2>401 Unauthorized</h2></body></html>' };
  }
  const users = address
    ? []
    : [{ sourcedId: 'S-1001', givenName: 'Ada', familyName: 'Nowak', role: 'student' }];
  return {
    schoolInfos: settings.schoolId
      .split(',')
      .filter(id => id.trim())
      .map((id, index) => ({ id: id.trim(), name: index ? `${school} Annex` : school })),
    rawresponse: ['GET /users?limit=1', 'HTTP/1.1 200 OK', JSON.stringify({ users })].join('\n'),
  };
}
