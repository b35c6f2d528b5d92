/*
 * Builds, changes and hands out the record of a Sorla. sorlaRecord creates it from the seeded
 * school, and later changes go through changeRecord, which reads the deltas of a request, and
 * storeRecord, which writes them. The type of the Sorla is held both in the record and in its
 * settings, and storeRecord keeps the two equal. Partner and district are the directory's own
 * objects, so a change there shows up here.
 */
import { create } from '@bufbuild/protobuf';
import { Code, ConnectError } from '@connectrpc/connect';
import { addMonths } from 'date-fns/addMonths';
import { fromDate, toDateTime } from '#domain/date/proto-date-converters.ts';
import { SchoolType } from '#domain/sorla/school-type.ts';
import { SorlaStatus } from '#domain/sorla/sorla-status.ts';
import { SorlaType } from '#domain/sorla/sorla-type.ts';
import { toEnumValue } from '#domain/type/enum-value.ts';
import { DateTimeSchema } from '#generated/common';
import type { DateDelta } from '#generated/delta';
import { type SorlaInput, type SorlaRecord, SorlaRecordSchema } from '#generated/sorla_manager';
import { readDeltas } from '../read-deltas.ts';
import type { Region } from '../region.ts';
import { type School, schoolData } from '../school.ts';
import { activeMethod } from '../rostering/sis.ts';
import { smallSorlaOf } from '../seed/small-sorlas.ts';
import { districts, partners } from './directory.ts';
import { sorlaSettings } from './sorla-settings.ts';

const LINKS = [
  { id: 1, title: 'Lunch menu', url: 'https://lunch.mapleridge.example', icon: 'lunch' },
  { id: 2, title: 'Bus routes', url: 'https://mapleridge.example/bus', icon: 'bus' },
  { id: 3, title: 'Library catalog', url: 'https://library.mapleridge.example', icon: 'library' },
];

/** When the Sorla was created. Its contract has dates of its own, which change with each renewal. */
export const foundedAt = ({ id, isNew, seededAt }: School): Date =>
  isNew ? seededAt : addMonths(seededAt, -14 - (id % 11));

/** The data of a Sorla that its administration sees. */
export const sorlaRecord = schoolData(school => {
  const { hash, id, seededName: name, people, region } = school;
  const owner = [...people.values()].find(({ role }) => role === 'OWNER');
  const small = smallSorlaOf(school);
  const domain = owner?.email.split('@')[1];
  // The contract began 1 to 11 months before the seeding and runs for 12, so it is still valid
  // then. For ID 25 it began 4 months before and ends 8 months after.
  const startDate = addMonths(school.seededAt, -1 - (id % 11));
  const record = create(SorlaRecordSchema, {
    name,
    hash: { value: hash },
    imageUrl: `/local-platform/crests/${id}.svg`,
    sorlaType: sorlaSettings(school).sorlaType,
    sorlaStatus: small?.status ?? SorlaStatus.ACTIVE,
    schoolType: schoolTypeOf(name),
    adminFullName: owner ? `${owner.firstName} ${owner.lastName}` : '',
    adminEmail: owner?.email ?? '',
    ...(!school.isNew && { email: `office@${domain}`, phoneNumber: '555-0134' }),
    ...(school === region.schools[0] && { links: LINKS, websiteUrl: `https://${domain}` }),
  });
  // A new Sorla has no contract yet, so it gets no dates, customer number, place, district or
  // partner.
  if (school.isNew) return record;
  // Puts the directory's own entries into the record. The check for Sorlas before a district is
  // deleted compares these objects. Without other data a Sorla gets district 1 and, as IDs start
  // at 1, no partner.
  return Object.assign(record, {
    startDate: create(DateTimeSchema, toDateTime(startDate)),
    endDate: create(DateTimeSchema, toDateTime(addMonths(startDate, 12))),
    hubSpotId: String(410_000 + id),
    ...(region.country === 'USA' && {
      placeId: small?.placeId ?? '18-ridge-road',
      district: districts(region).byId.get(small?.districtId ?? 1),
      partner: partners(region).byId.get(small?.partnerId ?? 0),
    }),
  });
});

export function findSorla({ schools }: Region, hash: string): School {
  const school = schools.find(one => one.hash === hash);
  if (school) return school;
  throw new ConnectError('There is no such Sorla', Code.NotFound);
}

export function changeRecord(school: School, input: Partial<SorlaInput>): SorlaRecord {
  // The two IDs are taken out because the record holds objects in their place.
  const { sorlaPartnerId, sorlaDistrictId, ...changes } = readDeltas(input);
  const { startDate, endDate } = input;
  // A missing name leaves the old one, while a blank one is refused before anything is stored.
  if (changes['name'] !== undefined && !(changes['name'] as string).trim()) {
    throw new ConnectError('A Sorla needs a name', Code.InvalidArgument);
  }
  // A date or ID is included only if the request has a delta for it, so an absent one keeps its
  // value. A date delta without a new date stores undefined and thereby clears the date. The
  // objects with just an ID are placeholders that storeRecord exchanges for directory entries.
  return storeRecord(school, {
    ...changes,
    ...(startDate && { startDate: toTime(startDate) }),
    ...(endDate && { endDate: toTime(endDate) }),
    ...(input.sorlaPartnerId && { partner: { id: sorlaPartnerId } }),
    ...(input.sorlaDistrictId && { district: { id: sorlaDistrictId } }),
  });
}

/**
 * Stores the fields, adds the partner and the district by their IDs, and adapts the sign-in to the
 * type.
 */
export function storeRecord(school: School, fields: object): SorlaRecord {
  // Must come first, as the type and the IDs of the partner and district are read from the updated
  // record below.
  const record = Object.assign(sorlaRecord(school), fields);
  const settings = sorlaSettings(school);
  // A value that isn't a known type falls back to SORLA, and the record then receives the
  // corrected value.
  settings.sorlaType = toEnumValue(SorlaType, record.sorlaType, SorlaType.SORLA);
  // An ID of 0, or one that is no longer in the directory, leaves the field undefined. The result
  // is the stored record, not a copy.
  return Object.assign(record, {
    sorlaType: settings.sorlaType,
    partner: partners(school.region).byId.get(record.partner?.id ?? 0),
    district: districts(school.region).byId.get(record.district?.id ?? 0),
  });
}

const toTime = ({ newDate }: DateDelta) =>
  newDate && create(DateTimeSchema, toDateTime(fromDate(newDate)));

/**
 * The first match wins, so a name with both "Middle" and "High" counts as a middle school. The
 * record gets its type from the seeded name, and a later change of name doesn't alter it.
 */
const schoolTypeOf = (name: string): SchoolType => {
  if (name.includes('Elementary')) return SchoolType.ELEMENTARY;
  if (name.includes('Middle')) return SchoolType.MIDDLE;
  return name.includes('High') ? SchoolType.HIGH : SchoolType.K12;
};

const GRADES = ['K', '1', '2', '3', '4', '5', '6', '7', '8', '9', '10', '11', '12'];
/**
 * K sits at index 0, so each number is its own index: the slices give K to 5, 6 to 8 and 9 to 12.
 */
const GRADES_OF: Record<SchoolType, readonly string[]> = {
  ELEMENTARY: GRADES.slice(0, 6),
  MIDDLE: GRADES.slice(6, 9),
  HIGH: GRADES.slice(9),
  K12: GRADES,
};

export function gradeOptions(school: School): readonly string[] {
  const { schoolType, sorlaType } = sorlaRecord(school);
  // A conference has no grades to choose from, whatever its school type.
  return sorlaType === SorlaType.CONFERENCE ? [] : GRADES_OF[schoolType as SchoolType];
}

/** Returns the settings in the form of messages, with their values as JSON. */
export const settingsOf = (school: School) =>
  Object.entries(sorlaSettings(school).settings).map(([keyName, value]) => ({
    keyName,
    value: JSON.stringify(value),
  }));

/**
 * Returns the data of a Sorla for the answer to a sign-in. Everybody gets it, so it contains no
 * credentials.
 */
export function sorlaInfo(school: School) {
  const { name, imageUrl, district } = sorlaRecord(school);
  const { featureToggle, sorlaType } = sorlaSettings(school);
  // Picks just these three fields, so nothing else from the rostering method gets into the answer.
  // Without an active method the defaults apply.
  const {
    sisType = '',
    updateExisting = false,
    archiveMissing = false,
  } = activeMethod(school) ?? {};
  return {
    id: school.id,
    sorlaHash: school.hash,
    sorlaName: name,
    sorlaLogo: imageUrl,
    sorlaType,
    settings: settingsOf(school),
    featureToggle,
    districtId: district?.id ?? 0,
    sisType,
    sisSettings: { updateExisting, archiveMissing },
  };
}
