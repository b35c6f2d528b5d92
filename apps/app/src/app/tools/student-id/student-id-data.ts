/*
 * Defines the flat record that an ID card is drawn from and converts the backend's response into
 * it. The conversion renames fields, turns a role type into a name and images into URLs, and adds
 * the current school year. It leaves the photo empty and marks the record as online; the service
 * that reads IDs adds the photo later in a copy.
 */
import { roleFromType } from '#domain/role-catalogue/role-from-type.ts';
import type { ImageInfo } from '#generated/common';
import type { HallPass } from '#generated/hall_pass';
import type { ReadStudentIdResponse } from '#generated/student_id';
import type { StudentSection } from '#generated/student_schedule';
import { getImageUrl } from '#ui/asset/image-url.ts';

/** One ID as its card shows it. Pictures are URLs, or empty texts. */
export interface StudentIdData {
  readonly personHash: string;
  readonly studentId: string;
  readonly firstName: string;
  readonly lastName: string;
  readonly grade: string;
  readonly role: string;
  readonly active: boolean;
  readonly customField1: string;
  readonly customField2: string;
  readonly sorlaAddress: string;
  readonly sorlaYear: number;
  readonly fileName: string;
  readonly idPhoto: string;
  readonly noAccess: string;
  readonly stickerIcons: readonly string[];
  readonly activePasses: readonly HallPass[];
  readonly currentClasses: readonly StudentSection[];
  /** True for the copy on this device, which may be out of date. */
  readonly isOffline: boolean;
}

/**
 * Date counts months from 0, so 6 is July. On 30 June 2025 the month is 5 and the school year is
 * 2024, and a day later it is 2025.
 */
const JULY = 6;

/** The year in which the card's school year began. It turns on 1 July. */
export const getCurrentSchoolYear = (now = new Date()): number =>
  now.getFullYear() - (now.getMonth() < JULY ? 1 : 0);

const urlOf = (image: ImageInfo | undefined) =>
  getImageUrl(image, ['bannerlibpreview', 'preview', 'cardbanner']);

/**
 * If the role points to another one through IDRole, the card shows that role's name instead of its
 * own. Stickers without a usable picture are dropped, so there may be fewer icons than entries in
 * the response.
 */
export function toStudentIdData(id: ReadStudentIdResponse): StudentIdData {
  const { IDRole, name } = roleFromType(id.roleType);
  return {
    personHash: id.personHash,
    studentId: id.studentIdNumber,
    firstName: id.firstName,
    lastName: id.lastName,
    grade: id.grade,
    role: IDRole ? roleFromType(IDRole).name : name,
    active: id.active,
    customField1: id.idField1,
    customField2: id.idField2,
    sorlaAddress: id.sorlaAddress,
    sorlaYear: getCurrentSchoolYear(),
    fileName: id.fileName,
    idPhoto: '',
    noAccess: urlOf(id.noAccess),
    stickerIcons: id.memberIcons.map(urlOf).filter(Boolean),
    activePasses: id.hallPasses,
    currentClasses: id.currentClass,
    isOffline: false,
  };
}
