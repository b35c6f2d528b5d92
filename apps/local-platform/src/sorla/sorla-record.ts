import { create } from '@bufbuild/protobuf';
import { fromDate, toDateTime } from '#domain/date';
import { SchoolType, SorlaStatus, SorlaType } from '#domain/sorla';
import { DateTimeSchema } from '#generated/common';
import type { DateDelta } from '#generated/delta';
import { SorlaPartnerSchema } from '#generated/sorla';
import { type SorlaInput, type SorlaRecord, SorlaRecordSchema } from '#generated/sorla_manager';
import { readDeltas } from '../read-deltas.ts';
import { type School, schoolData } from '../school.ts';
import { activeMethod } from '../rostering/sis.ts';
import { sorlaSettings } from './sorla-settings.ts';

export const DISTRICTS = [{ id: 1, name: 'Cedar County Schools' }];
export const PARTNERS = [{ id: 1, name: 'Northern Schools Association' }];

/** A Sorla as its administration sees it. */
export const sorlaRecord = schoolData(school => {
  const { hash, id, name, people, region } = school;
  const owner = [...people.values()].find(({ role }) => role === 'OWNER');
  return create(SorlaRecordSchema, {
    name,
    hash: { value: hash },
    imageUrl: `/local-platform/crests/${id}.svg`,
    sorlaType: sorlaSettings(school).sorlaType,
    sorlaStatus: SorlaStatus.ACTIVE,
    schoolType: schoolTypeOf(name),
    adminFullName: owner ? `${owner.firstName} ${owner.lastName}` : '',
    adminEmail: owner?.email ?? '',
    email: owner ? `office@${owner.email.split('@')[1]}` : '',
    phoneNumber: '555-0134',
    ...(region.country === 'USA' && { district: DISTRICTS[0]! }),
  });
});

export function changeRecord(school: School, input: SorlaInput): SorlaRecord {
  const { sorlaPartnerId, sorlaDistrictId, ...changes } = readDeltas(input);
  const { startDate, endDate } = input;
  return Object.assign(sorlaRecord(school), {
    ...changes,
    ...(startDate && { startDate: toTime(startDate) }),
    ...(endDate && { endDate: toTime(endDate) }),
    ...(input.sorlaPartnerId && { partner: referTo(PARTNERS, sorlaPartnerId) }),
    ...(input.sorlaDistrictId && { district: referTo(DISTRICTS, sorlaDistrictId) }),
  });
}

function referTo(all: typeof PARTNERS, wanted: unknown) {
  const found = all.find(({ id }) => id === wanted);
  return found && create(SorlaPartnerSchema, found);
}

const toTime = ({ newDate }: DateDelta) =>
  newDate && create(DateTimeSchema, toDateTime(fromDate(newDate)));

const schoolTypeOf = (name: string): SchoolType => {
  if (name.includes('Middle')) return SchoolType.MIDDLE;
  return name.includes('High') ? SchoolType.HIGH : SchoolType.K12;
};

const GRADES = ['K', '1', '2', '3', '4', '5', '6', '7', '8', '9', '10', '11', '12'];
const GRADES_OF: Record<SchoolType, readonly string[]> = {
  ELEMENTARY: GRADES.slice(0, 6),
  MIDDLE: GRADES.slice(6, 9),
  HIGH: GRADES.slice(9),
  K12: GRADES,
};

export function gradeOptions(school: School): readonly string[] {
  const { schoolType, sorlaType } = sorlaRecord(school);
  return sorlaType === SorlaType.CONFERENCE ? [] : GRADES_OF[schoolType as SchoolType];
}

/** Settings travel as JSON. */
export const settingsOf = (school: School) =>
  Object.entries(sorlaSettings(school).settings).map(([keyName, value]) => ({
    keyName,
    value: JSON.stringify(value),
  }));

/** A Sorla in the answers to a sign-in, which everybody gets: none of them holds credentials. */
export function sorlaInfo(school: School) {
  const { name, imageUrl, district } = sorlaRecord(school);
  const { featureToggle, sorlaType } = sorlaSettings(school);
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
