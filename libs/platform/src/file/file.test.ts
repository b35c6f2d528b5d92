/*
 * Checks the names that renamed files get, and that exported text stays text. The export test
 * catches the blob at URL.createObjectURL and reads it back with the library.
 */
import { read, utils } from '@e965/xlsx';
import { expect, it, vi } from 'vitest';
import { exportXlsx } from './export-xlsx.ts';
import { renameFile } from './rename-file.ts';

// The dot in "v1. holiday" is followed by a space, so it starts no extension.
it.each([
  ['holiday', 'holiday.jpg'],
  ['holiday.png', 'holiday.png'],
  ['v1. holiday', 'v1. holiday.jpg'],
  ['holiday 2.1', 'holiday 2.1.jpg'],
])('renames photo.jpg to "%s": %s', (name, newName) => {
  const file = renameFile(new File(['bytes'], 'photo.jpg', { type: 'image/jpeg' }), name);
  expect([file.name, file.type, file.size]).toEqual([newName, 'image/jpeg', 5]);
});

it('writes what people typed as text, never as a formula', async () => {
  const createObjectURL = vi.fn<(blob: Blob) => string>(() => '#');
  Object.assign(URL, { createObjectURL, revokeObjectURL: vi.fn() });
  await exportXlsx(['Title', 'Members'], [['=1+1', 12]], 'lists.xlsx');

  const bytes = await createObjectURL.mock.lastCall![0].arrayBuffer();
  const sheet = read(bytes).Sheets['Sheet 1']!;
  expect(utils.sheet_to_json(sheet)).toEqual([{ Title: '=1+1', Members: 12 }]);
  // The library keeps a formula in the property f, which the comparison of values above doesn't
  // look at.
  expect(sheet['A2']).not.toHaveProperty('f');
});
