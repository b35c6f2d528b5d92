/*
 * Saves rostering settings through a client, then reads a roster file directly from the school's
 * data to check how names are escaped.
 */
import { createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { RosteringMethod } from '#domain/sis/sis-type.ts';
import { SorlaManager } from '#generated/services/sorla_manager';
import { testPlatform } from '../test-platform.ts';
import { rosterFiles } from './roster-files.ts';
import { sisCalls } from './sis-calls.ts';

it('keeps one active method when settings are saved that were active before', async () => {
  const { transport } = testPlatform([sisCalls], { caller: 'helen-marchetti' });
  const rostering = createClient(SorlaManager, transport);
  const [opened] = (await rostering.getSIS({})).fields;
  await rostering.updateSIS({ fields: { rosteringMethod: RosteringMethod.SFTP, active: true } });
  // These settings were read while their method was active, so saving them must activate it again,
  // switch SFTP off and move the lastModified mark back.
  await rostering.updateSIS({ fields: opened! });
  const { fields } = await rostering.getSIS({});
  expect(fields.filter(({ active }) => active)).toMatchObject([
    { rosteringMethod: opened!.rosteringMethod, lastModified: true },
  ]);
});

it('keeps names with commas in their column, and lets none act as a formula', () => {
  const { school } = testPlatform([], { caller: 'helen-marchetti' });
  const theo = school.people.get('theo-lindqvist')!;
  school.people.set(theo.hash, { ...theo, firstName: '=1+1', lastName: 'Lindqvist, Jr.' });
  // The apostrophe stops a spreadsheet from evaluating =1+1, and the quotes hold the comma of
  // "Lindqvist, Jr." inside one column.
  const file = rosterFiles.read(school, ['2026-05-12', 'students.csv']);
  expect(new TextDecoder().decode(file!.bytes)).toContain(
    `"'=1+1","Lindqvist, Jr.","${theo.grade}"`,
  );
});
