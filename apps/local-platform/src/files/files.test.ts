/*
 * Checks the file calls as different callers: who may change the list, what counts as a valid file
 * and what is recorded about it. Each client gets its own platform, so an added file stays within
 * its test.
 */
import { Code, createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { SorlaManager } from '#generated/services/sorla_manager';
import { testPlatform } from '../test-platform.ts';
import { fileCalls } from './file-calls.ts';

const clientFor = (caller: string) =>
  createClient(SorlaManager, testPlatform([fileCalls], { caller }).transport);

it('records who added a file and when', async () => {
  const { file } = await clientFor('helen-marchetti').addFiles({
    file: [{ url: 'https://library.example', name: 'Library' }],
  });
  expect(file[0]).toMatchObject({ authorPersonView: { displayName: 'Helen Marchetti' } });
  expect(Number(file[0]!.timestamp)).toBeGreaterThan(Date.now() - 60_000);
});

// The last case names a seeded upload, so the slash in its name is the only reason to refuse it.
it.each([
  ['a path outside the uploads', { assetPath: '../../etc/passwd', name: 'x' }],
  ['a link that would run', { url: 'javascript:alert(1)', name: 'x' }],
  [
    'a name that no system can store',
    { assetPath: 'local-platform/assets/seed-file-0.pdf', name: 'a/b' },
  ],
])('refuses %s', async (_, file) => {
  const client = clientFor('helen-marchetti');
  await client.getFiles({});
  await expect(client.addFiles({ file: [file] })).rejects.toMatchObject({
    code: Code.InvalidArgument,
  });
});

it('lets a student read files but not change them', async () => {
  const client = clientFor('amara-okonkwo');
  const { file } = await client.getFiles({});
  // These are the seven files of the seeded list and the link to the library catalog.
  expect(file.length).toBe(8);
  const removal = client.removeFile({ fileHash: file[0]!.hash });
  await expect(removal).rejects.toMatchObject({ code: Code.PermissionDenied });
});
