/*
 * Defines how a shared file appears as content in a feed, and places the handbook of the main demo
 * school there as an example. The content is saved first and then placed, dated 60 days before the
 * seeding time.
 */
import { subDays } from 'date-fns/subDays';
import { contentKind } from '../content/content-kind.ts';
import { place, save, seedContent } from '../content/content-store.ts';
import { isMainDemoSchool } from '../seed/is-main-demo-school.ts';
import { type SharedFile, fileDetails } from './shared-file.ts';
import { seedFiles } from './seed-files.ts';

/** A file in a feed. */
const fileKind = contentKind<SharedFile>({
  typeString: 'file',
  text: ({ name }) => name,
  shortView: (file, facts, { school }) => {
    const { hash, ...details } = fileDetails(school, file);
    return { case: 'shortFileCard', value: { ...details, ...facts } };
  },
});

seedContent(school => {
  if (!isMainDemoSchool(school)) return;
  // The name is the seeded file name without ".pdf", so renaming that file breaks this lookup.
  const handbook = seedFiles(school).find(({ name }) => name === 'Family handbook')!;
  const content = save(
    school,
    fileKind,
    { hash: handbook.authorHash },
    handbook,
    'handbook-content',
  );
  const publishAt = subDays(school.seededAt, 60);
  place(school, content, { type: 'sorla' }, { contextHash: 'handbook', publishAt });
});
