import type { ModerationStatus } from '#domain/moderation/moderation-status.ts';
import type { ModerationResult } from '#generated/moderation';
import { clock } from '../clock.ts';
import { type School, schoolData } from '../school.ts';

/** A placement or a gallery photo. The unused field is empty. */
export interface ModerationTarget {
  readonly contextHash: string;
  readonly galleryPhotoUuid: string;
}

export interface ModerationStep {
  readonly status: ModerationStatus;
  readonly time: Date;
  /** Absent when the automatic moderation acted. */
  readonly personHash?: string;
  readonly reasonIndex?: number;
  readonly comment?: string;
  readonly findings?: ModerationResult['details'];
}

/** An item that was reported or flagged, with all that happened to it since. */
export interface ModerationCase extends ModerationTarget {
  /** Oldest first. */
  readonly history: ModerationStep[];
}

/** By context hash or photo ID. */
export const moderationCases = schoolData(() => new Map<string, ModerationCase>());

export const caseOf = (school: School, target: Partial<ModerationTarget>) =>
  moderationCases(school).get([target.contextHash, target.galleryPhotoUuid].find(Boolean) ?? '');

export const statusOf = (one: ModerationCase | undefined) => one?.history.at(-1)?.status;

/** Adds a step to the target's history, and opens its case if it has none. */
export function recordStep(
  school: School,
  { contextHash = '', galleryPhotoUuid = '' }: Partial<ModerationTarget>,
  step: Omit<ModerationStep, 'time'> & { readonly time?: Date },
): void {
  const target = { contextHash, galleryPhotoUuid: contextHash ? '' : galleryPhotoUuid };
  const one = caseOf(school, target) ?? { ...target, history: [] };
  one.history.push({ time: clock.now(), ...step });
  moderationCases(school).set(contextHash || galleryPhotoUuid, one);
}
