/*
 * Creates the example files of the main demo school, both as list entries and as downloadable
 * assets. A row of the table becomes a PDF, a CSV or a link, depending on its first value.
 */
import { fileExtensionOf } from '#domain/file/file-extension-of.ts';
import { assets } from '../file-upload/assets.ts';
import type { School } from '../school.ts';
import { isMainDemoSchool } from '../seed/is-main-demo-school.ts';
import { drawPdf } from './draw-pdf.ts';
import type { SharedFile } from './shared-file.ts';

const DAY = 24 * 60 * 60 * 1000;

/** The file name or URL, the author, the age in days, and the lines of the file's text. */
type SeededFile = readonly [string, string, number, ...string[]];

/** Newest first. */
const MAPLE_RIDGE: readonly SeededFile[] = [
  ['Lunch menu.pdf', 'ravi-menon', 1, 'Lunch menu', 'Monday: lentil soup', 'Tuesday: pasta bake'],
  ['Field trip form.pdf', 'clara-whitlock', 3, 'Field trip form', 'Please sign and return.'],
  [
    'Bus routes.csv',
    'ravi-menon',
    6,
    'Route,First stop,Time',
    '4,Alder Street,7:35',
    '7,Dock,7:20',
  ],
  ['Lunch menu.pdf', 'ravi-menon', 8, 'Lunch menu', 'Monday: rice bowl', 'Tuesday: vegetable pie'],
  ['Supply list.pdf', 'helen-marchetti', 15, 'Supply list', 'Two notebooks', 'One ruler'],
  ['Bell schedule.pdf', 'helen-marchetti', 30, 'Bell schedule', 'First period starts at 8:10.'],
  ['Family handbook.pdf', 'helen-marchetti', 60, 'Family handbook', 'Welcome to Maple Ridge.'],
];

/** `id` identifies the file within the school. */
export function seedFile(
  school: School,
  id: string,
  [filename, authorHash, days, ...lines]: SeededFile,
): SharedFile {
  const addedAt = new Date(school.seededAt.getTime() - days * DAY);
  const shared = { hash: `file-${id}`, addedAt, authorHash };
  // A link stores no asset, and its host serves as its name.
  if (filename.startsWith('https:')) {
    return { ...shared, name: new URL(filename).hostname, assetPath: '', url: filename };
  }
  const extension = fileExtensionOf(filename);
  const assetPath = `local-platform/assets/seed-file-${id}.${extension}`;
  // The asset must be stored under the same path that the returned file carries, or the entry
  // would point to nothing.
  assets(school).set(
    assetPath,
    extension === 'pdf'
      ? { type: 'application/pdf', bytes: drawPdf(lines) }
      : { type: 'text/csv', bytes: new TextEncoder().encode(lines.join('\r\n')) },
  );
  // The extra 1 removes the dot: "Lunch menu.pdf" loses four characters and becomes "Lunch menu".
  return { ...shared, name: filename.slice(0, -extension.length - 1), assetPath, url: '' };
}

/**
 * Hashes and paths come from the position in the list, so repeated calls return the same ones and
 * merely overwrite the assets. Reordering the list changes them.
 */
export function seedFiles(school: School): SharedFile[] {
  if (!isMainDemoSchool(school)) return [];
  const library = seedFile(school, 'library', [
    'https://library.example/catalog',
    'helen-marchetti',
    90,
  ]);
  // The link is 90 days old, so it belongs at the end of the list. Its title replaces the host
  // name "library.example".
  return [
    ...MAPLE_RIDGE.map((file, index) => seedFile(school, `${index}`, file)),
    { ...library, name: 'School library catalog' },
  ];
}
