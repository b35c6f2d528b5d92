/*
 * Flattens a moderation message into its plain fields and two lists of label keys, which replace
 * the nested details.
 */
import type { ModerationResult } from '#generated/moderation';
import type { PlainMessage } from '../type/plain-message.ts';

/** The automatic moderation's verdict, with the labels that it found. */
export interface IModerationResult extends Omit<PlainMessage<ModerationResult>, 'details'> {
  readonly tags: readonly string[];
  readonly imageTags: readonly string[];
}

export function toIModerationResult(result: ModerationResult): IModerationResult {
  const { $typeName, $unknown, details, ...flags } = result;
  // The Set keeps the first of equal keys, so findings with a, b and b, c give a, b, c.
  const labels = (field: 'tags' | 'imageTags') => [
    ...new Set(details.flatMap(finding => finding[field].map(({ key }) => key))),
  ];
  return { ...flags, tags: labels('tags'), imageTags: labels('imageTags') };
}
