import { fromDate } from '#domain/date';
import { SchoolType, SorlaStatus, SorlaType } from '#domain/sorla';
import { isEnumValue, plainMessage } from '#domain/type';
import type { ReadUserSorlaResponse, SorlaRecord } from '#generated/sorla_manager';

/** What the members of a Sorla see of it. */
export type SorlaProfile = ReturnType<typeof toSorlaProfile> &
  Pick<ReadUserSorlaResponse, 'memberCount' | 'sorlaAddress'>;

export function toSorlaProfile(sorla: SorlaRecord) {
  return {
    name: sorla.name,
    placeId: sorla.placeId,
    phone: sorla.phoneNumber,
    email: sorla.email,
    websiteUrl: sorla.websiteUrl,
    logoUrl: sorla.imageUrl,
    links: sorla.links.map(plainMessage),
    adminFullName: sorla.adminFullName,
    adminEmail: sorla.adminEmail,
    adminPhone: sorla.adminPhone,
    sorlaStatus: memberOf(SorlaStatus, sorla.sorlaStatus),
    sorlaType: memberOf(SorlaType, sorla.sorlaType),
    schoolType: memberOf(SchoolType, sorla.schoolType),
    startDate: sorla.startDate && fromDate(sorla.startDate),
    endDate: sorla.endDate && fromDate(sorla.endDate),
  };
}

const memberOf = <T extends object>(enumeration: T, value: string) =>
  isEnumValue(enumeration, value) ? value : undefined;
