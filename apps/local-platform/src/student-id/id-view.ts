import { create } from '@bufbuild/protobuf';
import type { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { type ImageInfo, ImageInfoSchema } from '#generated/common';
import { runningActivity } from '../flex-time/running-activity.ts';
import { runningPassesOf } from '../hall-pass/pass-lifecycle.ts';
import { passFor } from '../hall-pass/pass-view.ts';
import { placeById } from '../hosted/find-places.ts';
import { bannerOf } from '../libraries/banners.ts';
import { type StoredMembershipList, membershipLists } from '../membership-list/membership-lists.ts';
import { personFiles } from '../people/person-files.ts';
import { personFields } from '../people/person-view.ts';
import { runningClass } from '../schedules/sections.ts';
import type { Person, School } from '../school.ts';
import { sorlaRecord } from '../sorla/sorla-record.ts';
import { marksOf } from './id-marks.ts';

const DEFAULT_NO_ACCESS_IMAGE = '/assets/student-id/no-access.svg';

/** Returns an ID for the dashboard's list. */
export function idRow(school: School, person: Person) {
  const { displayName, filename, badgeIconUrl } = personFields(person);
  return {
    personHash: person.hash,
    name: displayName,
    firstName: person.firstName,
    lastName: person.lastName,
    studentIdNumber: person.studentId,
    grade: person.grade,
    roleType: person.role,
    fileName: filename,
    badgeIconUrl,
    ...marksOf(school, person),
  };
}

/** Returns an ID with all data for its card. */
export function idCard(school: School, person: Person) {
  const { idField1, idField2, asb } = personFiles(school).fileOf(person);
  const worn = (type: MembershipListType) =>
    [...membershipLists(school).values()]
      .filter(list => list.listType === type && list.active && list.members.includes(person.hash))
      .sort((a, b) => a.priority - b.priority);
  const [noAccess] = worn('NO_ACCESS');
  return {
    ...idRow(school, person),
    idField1,
    idField2,
    asbMember: asb,
    sorlaAddress: placeById(sorlaRecord(school).placeId)?.formattedAddress ?? '',
    memberIcons: worn('STICKER').flatMap(list => imageOf(school, list) ?? []),
    ...(noAccess && { noAccess: imageOf(school, noAccess) ?? rawImage(DEFAULT_NO_ACCESS_IMAGE) }),
    // People who have left aren't anywhere in the school now.
    ...(!person.isArchived && {
      hallPasses: runningPassesOf(school, person.hash).map(pass => passFor(school, person, pass)),
      currentClass: [
        runningActivity(school, person.hash) ?? [],
        runningClass(school, person.hash) ?? [],
      ].flat(),
    }),
  };
}

const rawImage = (path: string) => create(ImageInfoSchema, { size: { raw: { path } } });

const imageOf = (school: School, list: StoredMembershipList): ImageInfo | undefined =>
  list.assetPath ? rawImage(list.assetPath) : bannerOf(school, list.bannerHash)?.image;
