import type { ModerationStatus } from '#domain/moderation/moderation-status.ts';
import type { ModerationResult } from '#generated/moderation';
import { clock } from '../clock.ts';
import { type School, schoolData } from '../school.ts';

/** Identifies a placement or a photo in the gallery. The other field is empty. */
export interface ModerationTarget {
  readonly contextHash: string;
  readonly galleryPhotoUuid: string;
}

export interface ModerationStep {
  readonly status: ModerationStatus;
  readonly time: Date;
  /** Undefined for the automatic moderation. */
  readonly personHash?: string;
  readonly reasonIndex?: number;
  readonly comment?: string;
  readonly findings?: ModerationResult['details'];
}

/** An item that was reported or flagged, with its history. */
export interface ModerationCase extends ModerationTarget {
  /** Oldest first. */
  readonly history: ModerationStep[];
}

/** The cases by context hash or photo ID. */
export const moderationCases = schoolData(() => new Map<string, ModerationCase>());

export const caseOf = (school: School, target: Partial<ModerationTarget>) =>
  moderationCases(school).get([target.contextHash, target.galleryPhotoUuid].find(Boolean) ?? '');

export const statusOf = (one: ModerationCase | undefined) => one?.history.at(-1)?.status;

/** Adds a step to the target's history. Creates its case if it has none. */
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
