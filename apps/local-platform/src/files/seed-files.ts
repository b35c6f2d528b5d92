import { fileExtensionOf } from '#domain/file';
import { assets } from '../file-upload/assets.ts';
import type { School } from '../school.ts';
import { SCHOOL_PLANS } from '../seed/school-plans.ts';
import { drawPdf } from './draw-pdf.ts';
import type { SharedFile } from './shared-file.ts';

const DAY = 24 * 60 * 60 * 1000;

/** Newest first: file name, author, age in days, and the lines in it. */
const MAPLE_RIDGE: readonly (readonly [string, string, number, ...string[]])[] = [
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

export function seedFiles(school: School): SharedFile[] {
  if (school.name !== SCHOOL_PLANS.USA[0]!.name) return [];
  const files = MAPLE_RIDGE.map(([filename, authorHash, days, ...lines], index) => {
    const extension = fileExtensionOf(filename);
    const assetPath = `local-platform/assets/seed-file-${index}.${extension}`;
    assets(school).set(
      assetPath,
      extension === 'pdf'
        ? { type: 'application/pdf', bytes: drawPdf(lines) }
        : { type: 'text/csv', bytes: new TextEncoder().encode(lines.join('\r\n')) },
    );
    const addedAt = new Date(school.seededAt.getTime() - days * DAY);
    const name = filename.slice(0, -extension.length - 1);
    return { hash: `file-${index}`, name, assetPath, url: '', addedAt, authorHash };
  });
  const library = {
    hash: 'file-library',
    name: 'School library catalog',
    assetPath: '',
    url: 'https://library.example/catalog',
    addedAt: new Date(school.seededAt.getTime() - 90 * DAY),
    authorHash: 'helen-marchetti',
  };
  return [...files, library];
}
