import type { ValueOf } from '../type/value-of.ts';

/** Why content was reported or flagged. */
export const ModerationReason = {
  CUSTOM: 0,
  LANGUAGE: 1,
  CONTENT: 2,
  SPIRIT: 3,
  BULLYING: 4,
  INAPPROPRIATE: 5,
  ABUSIVE: 6,
  INAPPROPRIATE_IMAGES: 7,
  INAPPROPRIATE_IMAGES_AND_TEXT: 8,
  INAPPROPRIATE_IMAGES_TEXT_ONLY: 9,
} as const;
export type ModerationReason = ValueOf<typeof ModerationReason>;

interface ReasonText {
  readonly short: string;
  readonly verbose: string;
}
const custom: ReasonText = {
  short: 'other',
  verbose: 'the content was reported as either inappropriate or abusive',
};
const inappropriate: ReasonText = {
  short: 'inappropriate',
  verbose: 'the content was reported as inappropriate',
};
const abusive: ReasonText = { short: 'abusive', verbose: 'the content was reported as abusive' };

/** Older, more specific reasons are shown with the texts of the two general ones. */
const reasonTexts: Record<number, ReasonText | undefined> = {
  [ModerationReason.CUSTOM]: custom,
  [ModerationReason.LANGUAGE]: inappropriate,
  [ModerationReason.CONTENT]: inappropriate,
  [ModerationReason.SPIRIT]: abusive,
  [ModerationReason.BULLYING]: abusive,
  [ModerationReason.INAPPROPRIATE]: inappropriate,
  [ModerationReason.ABUSIVE]: abusive,
  [ModerationReason.INAPPROPRIATE_IMAGES]: {
    short: 'inappropriate image(s)',
    verbose: 'the content contains inappropriate image(s)',
  },
  [ModerationReason.INAPPROPRIATE_IMAGES_AND_TEXT]: {
    short: 'inappropriate image(s) and text',
    verbose: 'the content contains inappropriate image(s) and text',
  },
  [ModerationReason.INAPPROPRIATE_IMAGES_TEXT_ONLY]: {
    short: 'inappropriate image(s) text',
    verbose: 'the content contains inappropriate text in the image(s)',
  },
};

/**
 * The texts for a reason that the backend has sent. A reason that this version doesn't know gets
 * the general texts.
 */
export function moderationReasonText(reason: number): ReasonText {
  return reasonTexts[reason] ?? custom;
}
