import type { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import type { Region } from './region.ts';
import { seedOnce } from './seed-once.ts';

/** One Sorla with all its data, which lives in memory; a restart seeds it anew. */
export interface School {
  readonly id: number;
  readonly hash: string;
  readonly name: string;
  readonly region: Region;
  /** Founded by its owner. Seeds give it no past, and nothing that its people can add themselves. */
  readonly isNew: boolean;
  /** The time that seed data is relative to. The current time is `clock.now()`. */
  readonly seededAt: Date;
  /** By their hash. A person who changes is replaced. */
  readonly people: Map<string, Person>;
}

export interface Person {
  /** Names one human in all schools of the region. */
  readonly hash: string;
  readonly firstName: string;
  readonly lastName: string;
  readonly role: SorlaRoleType;
  readonly email: string;
  /** Only students have one, and a grade. */
  readonly studentId: string;
  readonly grade: string;
  readonly birthdate: Date | undefined;
  readonly parentHashes: readonly string[];
  /** False until the person has accepted the invitation. */
  readonly isRegistered: boolean;
  readonly isArchived: boolean;
  readonly joined: Date;
  /** Read it with `lastLogin`. */
  readonly signedInAt?: Date;
  /** Chosen for them, in place of their first and last name. */
  readonly displayName?: string;
  /** Their profile picture, if they have one. */
  readonly avatarUrl?: string;
  /** The name of their ID photo in the file storage, if they have one. */
  readonly photoFilename?: string;
  /** The school of a district's Sorla to which they belong. */
  readonly parentGroup?: readonly string[];
  /** What they may do or not, by the permission, whatever their role says. */
  readonly permissionOverrides?: Readonly<Record<number, boolean>>;
}

/**
 * Data of one topic, as in `const hallPasses = schoolData(school => ({ … }))`. Each school has its own,
 * seeded when it is first asked for with `hallPasses(school)`.
 */
export const schoolData = <T extends object>(seed: (school: School) => T) => seedOnce(seed);
