import type { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import type { Region } from './region.ts';
import { seedOnce } from './seed-once.ts';

/** A Sorla with all its data. The data is kept in memory and created again after a restart. */
export interface School {
  readonly id: number;
  readonly hash: string;
  /** The name at the start, on which seed data depends. The current one is in `sorlaRecord`. */
  readonly seededName: string;
  readonly region: Region;
  /**
   * True for a school that was founded while the platform is running. Its seeds contain no history
   * and nothing that its people can create themselves.
   */
  readonly isNew: boolean;
  /** The time to which seed data is relative. For the current time, use `clock.now()`. */
  readonly seededAt: Date;
  /** By their hash. A person who changes is replaced. */
  readonly people: Map<string, Person>;
}

export interface Person {
  /** Identifies the person in all schools of the region. */
  readonly hash: string;
  readonly firstName: string;
  readonly lastName: string;
  readonly role: SorlaRoleType;
  readonly email: string;
  /** Only students have an ID number and a grade. */
  readonly studentId: string;
  readonly grade: string;
  readonly birthdate: Date | undefined;
  readonly parentHashes: readonly string[];
  /** False until the person has accepted the invitation. */
  readonly isRegistered: boolean;
  readonly isArchived: boolean;
  /** True if the school has closed the person's account there. They stay a member. */
  readonly isInactive: boolean;
  readonly joined: Date;
  /**
   * The hash of the school to which a super administrator belongs, in their records elsewhere. These
   * follow the one there: see `people/visitors.ts`.
   */
  readonly visitorFrom?: string;
  /** The last real sign-in. Use `lastLogin` to read it. */
  readonly signedInAt?: Date;
  /** A name that was chosen for the person. It replaces their first and last name. */
  readonly displayName?: string;
  /** The path of the profile picture. */
  readonly avatarUrl?: string;
  /** The name of the ID photo in the file storage. */
  readonly photoFilename?: string;
  /** The schools of a district to which the person belongs. */
  readonly parentGroup?: readonly string[];
  /** Permissions that the person has or lacks, whatever their role. */
  readonly permissionOverrides?: Readonly<Record<number, boolean>>;
}

/**
 * Data of one topic for each school, as in `const hallPasses = schoolData(school => ({ … }))`. It
 * is created when `hallPasses(school)` is called for the first time.
 */
export const schoolData = <T extends object>(seed: (school: School) => T) => seedOnce(seed);
