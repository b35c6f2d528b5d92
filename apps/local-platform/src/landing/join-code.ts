import { randomInt } from 'node:crypto';
import { Permission } from '#domain/role/permission.ts';
import { SorlaManager } from '#generated/services/sorla_manager';
import { platformService } from '../platform-service.ts';
import type { Region } from '../region.ts';
import { type School, schoolData } from '../school.ts';

/** Codes that the schools have chosen themselves. */
const OWN_CODES: Readonly<Record<string, string>> = {
  'Foxglove High School': 'FOXGLOVE',
  'Harbour International School': 'HARBOUR',
};
const LETTERS = 'ABCDEFGHJKLMNPQRSTUVWXYZ';

/**
 * The code with which people join a school by themselves. Most start with the letter of their
 * region.
 */
const joinCodes = schoolData(({ seededName: name, region }) => ({
  code: OWN_CODES[name] ?? region.country[0]! + name.replace(/[^A-Z]/g, ''),
}));

export const joinCode = (school: School): string => joinCodes(school).code;

/** A new school has no code until its owner creates one. */
export function withoutJoinCode(school: School): void {
  joinCodes(school).code = '';
}

export function schoolWithCode(region: Region, text: string): School | undefined {
  const code = text.trim().toUpperCase();
  return code ? region.schools.find(school => joinCode(school) === code) : undefined;
}

function newCode(region: Region): string {
  const letters = Array.from({ length: 3 }, () => LETTERS[randomInt(LETTERS.length)]);
  const code = region.country[0]! + letters.join('');
  return schoolWithCode(region, code) ? newCode(region) : code;
}

const access = {
  readUserSorlaJoinCode: [Permission.SORLA_ACCOUNT_MANAGE],
  createUserSorlaJoinCode: [Permission.SORLA_ACCOUNT_MANAGE],
} as const;

export const joinCodeCalls = platformService(SorlaManager, access, school => ({
  readUserSorlaJoinCode: () => ({ sorlaJoinCode: joinCode(school) }),

  createUserSorlaJoinCode() {
    const held = joinCodes(school);
    held.code ||= newCode(school.region);
    return { sorlaJoinCode: held.code };
  },
}));
