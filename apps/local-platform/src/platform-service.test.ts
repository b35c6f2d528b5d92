/*
 * Calls generated clients against test platforms to check how services are put together. The first
 * two tests cover handlers that are merged for one service, and the last one reads a streamed
 * reply to its end.
 */
import { Code, createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { PeopleAdminManager } from '#generated/services/people_admin_manager';
import { SorlaManager } from '#generated/services/sorla_manager';
import { fileCalls } from './files/file-calls.ts';
import { peopleAdminManager } from './people/people-admin-manager.ts';
import { sorlaManager } from './sorla/sorla-manager.ts';
import { testPlatform } from './test-platform.ts';

it('serves one gRPC service from several files', async () => {
  const client = createClient(SorlaManager, testPlatform([sorlaManager, fileCalls]).transport);
  expect((await client.readUserSorla({})).memberCount).toBeGreaterThan(0);
  expect((await client.getFiles({})).file).not.toEqual([]);
  await expect(client.getSIS({})).rejects.toMatchObject({ code: Code.Unimplemented });
});

it('refuses to start when a call is implemented twice', () => {
  // The copy keeps the same service descriptor, so both sets of handlers meet in one record, where
  // the second getFiles finds its name taken.
  expect(() => testPlatform([fileCalls, { ...fileCalls }])).toThrow(
    /getFiles is implemented twice/,
  );
});

it('finishes a list of archivings that contains its caller', async () => {
  const { transport } = testPlatform([peopleAdminManager], { caller: 'ravi-menon' });
  const email = ['ravi.menon@mapleridge.example', 'nobody@mapleridge.example'];
  const rows = createClient(PeopleAdminManager, transport).archivePeopleBulk({ email });
  const refused: (number | undefined)[] = [];
  // A row without an error would add undefined, so [1] means that exactly one row arrives, for the
  // second address.
  for await (const { error } of rows) refused.push(error?.index);
  expect(refused).toEqual([1]);
});
