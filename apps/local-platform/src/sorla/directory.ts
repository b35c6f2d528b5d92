/*
 * Keeps the districts and partners of a region, each kind in a map by ID that starts with a fixed
 * list of names. Callers change the maps and entries in place, which relies on regionData
 * returning the same directory for a region each time.
 */
import { create } from '@bufbuild/protobuf';
import { SorlaPartnerSchema } from '#generated/sorla';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { clock } from '../clock.ts';
import { regionData } from '../region.ts';

const DISTRICTS = [
  'Cedar County Schools',
  'North Shore Unified',
  'Prairie View District',
  'Red Rock Public Schools',
  'Tri-Valley Schools',
];
const PARTNERS = ['Northern Schools Association', 'Open Classroom Network', 'Westbrook Education'];

/**
 * Creates a district or partner. The records of its Sorlas refer to this object, so they show a
 * changed name.
 */
export const directoryEntry = (id: number, name: string, hubspotId = '') =>
  Object.assign(create(SorlaPartnerSchema, { id, name }), {
    hubspotId,
    createdAt: toDateTime(clock.now()),
  });

function seed(names: readonly string[]) {
  // IDs start at 1, so looking up 0 finds nothing and can stand for "none". The first name gets ID
  // 1 and the customer number 88201.
  const entries = names.map((name, index) => directoryEntry(index + 1, name, `${88_201 + index}`));
  return { lastId: entries.length, byId: new Map(entries.map(entry => [entry.id, entry])) };
}

export const districts = regionData(() => seed(DISTRICTS));
export const partners = regionData(() => seed(PARTNERS));
