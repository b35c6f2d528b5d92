import { Code, createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { SorlaManager } from '#generated/services/sorla_manager';
import { fileCalls } from './files/file-calls.ts';
import { sorlaManager } from './sorla/sorla-manager.ts';
import { testPlatform } from './test-platform.ts';

it('serves one gRPC service from several files', async () => {
  const client = createClient(SorlaManager, testPlatform([sorlaManager, fileCalls]).transport);
  expect((await client.readUserSorla({})).memberCount).toBeGreaterThan(0);
  expect((await client.getFiles({})).file).not.toEqual([]);
  await expect(client.getSIS({})).rejects.toMatchObject({ code: Code.Unimplemented });
});

it('refuses to start when a call is implemented twice', () => {
  expect(() => testPlatform([fileCalls, { ...fileCalls }])).toThrow(
    /getFiles is implemented twice/,
  );
});
