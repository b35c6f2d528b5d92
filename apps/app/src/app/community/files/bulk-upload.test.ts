/*
 * Checks the file names that BulkUpload produces, for a typed name and for duplicates in one pick.
 */
import { expect, it } from 'vitest';
import { BulkUpload } from './bulk-upload.ts';

it.each([
  ['minutes', 'minutes.pdf'],
  ['minutes.txt', 'minutes.txt'],
  ['Plan 2.1', 'Plan 2.1.pdf'],
  ['map', 'map(1).pdf'],
  ['a/b', 'notes.pdf'],
])('renames notes.pdf to "%s": %s', (name, newName) => {
  // The second file holds "map.pdf", so typing "map" has to give "map(1).pdf".
  const upload = new BulkUpload(['notes.pdf', 'map.pdf'].map(one => new File([], one)));
  const { id } = upload.items()[0]!;
  upload.change(id, { name });
  upload.saveName(id);
  expect(upload.items()[0]!.file.name).toBe(newName);
});

// The third file collides with the name just generated for the second, hence its doubled number.
it('gives each file of the same name the next free number', () => {
  const names = ['notes.pdf', 'notes.pdf', 'notes(1).pdf', 'notes.pdf'];
  const upload = new BulkUpload(names.map(name => new File([], name)));
  expect(upload.items().map(({ file }) => file.name)).toEqual([
    'notes.pdf',
    'notes(1).pdf',
    'notes(1)(1).pdf',
    'notes(2).pdf',
  ]);
});
