// @vitest-environment jsdom
import { Code, ConnectError } from '@connectrpc/connect';
import { expect, it, vi } from 'vitest';
import { PeopleCollection } from '#generated/services/people_collection';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { saveExport } from '#wire/export/save-export.ts';
import { platformService } from '../platform-service.ts';
import { testPlatform } from '../test-platform.ts';
import { exportFile } from './export-file.ts';

type Chunks = ReturnType<typeof exportFile>;

/** Saves the result of an export call. Returns the name and the text of the saved file. */
async function save(answer: () => Chunks) {
  // The name stays empty until a download link is clicked, which is how the tests notice that
  // nothing was saved.
  const saved = { name: '', blob: new Blob() };
  vi.spyOn(URL, 'createObjectURL').mockImplementation(blob => {
    saved.blob = blob as Blob;
    return 'blob:file';
  });
  // Has to be a regular function, because `this` is the clicked link that carries the file name.
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (
    this: HTMLAnchorElement,
  ) {
    saved.name = this.download;
  });
  const access = { exportPeopleForSelector: 'signed in' } as const;
  const exports = platformService(PeopleCollection, access, () => ({
    exportPeopleForSelector: answer,
  }));
  const client = grpcClient(PeopleCollection, testPlatform([exports]).transport);
  // Turns a rejection into a value, so that a test can check the error together with what was
  // saved.
  const error: unknown = await saveExport(client.exportPeopleForSelector({})).catch(
    (reason: unknown) => reason,
  );
  return { name: saved.name, text: await saved.blob.text(), error };
}

/**
 * The first row has quotes and a formula to escape, and the 2000 others add length.
 */
const people = () =>
  exportFile('people.csv', [
    ['Lucía "Lu" Ferreira', '=1+1'],
    ...Array<string[]>(2000).fill(['Theo', 'x']),
  ]);

it('saves the joined pieces under the name that the platform gives', async () => {
  const { name, text } = await save(people);
  expect(name).toBe('people.csv');
  // Inner quotes are doubled, and the cell that starts with `=` gets an apostrophe in front, so
  // that a spreadsheet takes it as text.
  expect(text.split('\r\n').slice(0, 2)).toEqual([`"Lucía ""Lu"" Ferreira","'=1+1"`, '"Theo","x"']);
  // One more than the 2001 rows, because the last row also ends with a line break.
  expect(text.split('\r\n')).toHaveLength(2002);
});

/**
 * Fails only after all rows have been sent, so even complete content must not be saved without a
 * proper end.
 */
async function* breakOff(): Chunks {
  yield* people();
  throw new ConnectError('Out of order', Code.Internal);
}

/**
 * Leaves out the other kind of message: `filename` alone gives a file without content, and `chunk`
 * alone gives content without a name.
 */
async function* only(kind: string): Chunks {
  for await (const chunk of people()) if (chunk.info.case === kind) yield chunk;
}

it.each([
  ['breaks off', breakOff],
  ['is empty', () => only('filename')],
  ['has no name', () => only('chunk')],
])('saves nothing of an export that %s, and says so', async (_what, answer) => {
  const { name, error } = await save(answer);
  expect(name).toBe('');
  expect(error).toBeInstanceOf(Error);
});
