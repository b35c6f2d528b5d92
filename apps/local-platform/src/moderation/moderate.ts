import { create } from '@bufbuild/protobuf';
import { ModerationReason } from '#domain/moderation/moderation-reason.ts';
import { type ModerationResult, ModerationResultSchema } from '#generated/moderation';
import { assets } from '../file-upload/assets.ts';
import type { School } from '../school.ts';
import { getSetting } from '../sorla/sorla-settings.ts';

/**
 * Harmless words that are flagged here in place of those that a real provider would flag. The
 * README lists them.
 */
const MARKER_WORDS = /\b(?:flagme|rudeword|meanword)\b/gi;
/** A picture is flagged if its file contains this text, like `samples/flagged-picture.png`. */
const PICTURE_MARKER = 'flagged-sample-picture';

export interface Judgement {
  /** Empty if everything has passed. */
  readonly findings: ModerationResult['details'];
  readonly isBlocked: boolean;
  /** Spread this into a response. It is empty unless the school blocks the findings. */
  readonly verdict: { readonly moderationResult?: ModerationResult };
}

/** Moderates a text and the pictures at these asset paths, according to the school's settings. */
export function moderate(school: School, text: string, pictures: readonly string[]): Judgement {
  if (!getSetting(school, 'MODERATION_ENABLED')) {
    return { findings: [], isBlocked: false, verdict: {} };
  }
  const words = new Set(text.toLowerCase().match(MARKER_WORDS));
  const tags = [...words].map(key => ({ key, value: '0.97' }));
  const inPictures = pictures.flatMap((fileurl, index) => {
    const bytes = assets(school).get(fileurl)?.bytes;
    // Small files share one buffer, which also contains other data.
    const file = bytes && Buffer.from(bytes.buffer, bytes.byteOffset, bytes.byteLength);
    if (!file?.includes(PICTURE_MARKER)) return [];
    const imageTags = [{ key: 'Sample picture', value: '0.88' }];
    return [{ fileurl, index, imageTags, reasonIndex: ModerationReason.INAPPROPRIATE_IMAGES }];
  });
  const inText = tags.length ? [{ tags, reasonIndex: ModerationReason.LANGUAGE }] : [];
  const moderationResult = create(ModerationResultSchema, {
    allPassed: !inText.length && !inPictures.length,
    allTextContentPassed: !inText.length,
    allImageContentPassed: !inPictures.length,
    allImageTextContentPassed: true,
    details: [...inText, ...inPictures],
  });
  const isBlocked = !moderationResult.allPassed && getSetting(school, 'MODERATION_BLOCK');
  return {
    findings: moderationResult.details,
    isBlocked,
    verdict: isBlocked ? { moderationResult } : {},
  };
}
