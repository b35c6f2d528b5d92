import type { IModerationResult } from '#domain/moderation/moderation-result.ts';
import { ModerationFailedMessages as messages } from './moderation-failed-messages.ts';

/** New content that the automatic moderation has blocked, with the reasons. */
export interface FailedModeration {
  readonly contentHash?: string;
  readonly contextHash?: string;
  readonly galleryPhotoUuid?: string;
  /** Whether its publish date is still to come. */
  readonly isScheduled?: boolean;
  readonly textFailed?: boolean;
  readonly imageFailed?: boolean;
  /** The words in an image were flagged, the image itself was not. */
  readonly imageTextFailed?: boolean;
  readonly imageAndTextFailed?: boolean;
  /** The labels that were found in the text and in the images. */
  readonly tags?: readonly string[];
  readonly imageTags?: readonly string[];
}

/** Returns the parts of a submission to which a blocking verdict refers. */
export function toFailedModeration(
  result: IModerationResult,
  { hasText = true, hasImage = true } = {},
): FailedModeration {
  const { allTextContentPassed, allImageContentPassed, allImageTextContentPassed } = result;
  const imageFailed = hasImage && !allImageContentPassed;
  const wordsInImageFailed = hasImage && !allImageTextContentPassed;
  return {
    textFailed: hasText && !allTextContentPassed,
    imageFailed,
    imageTextFailed: wordsInImageFailed && !imageFailed,
    imageAndTextFailed: wordsInImageFailed && imageFailed,
    tags: result.tags,
    imageTags: result.imageTags,
  };
}

export interface ModerationLine {
  readonly text: string;
  /** Replaces `{value}`. */
  readonly value: string;
}

/** Describes what was flagged, one line for each part. */
export function describeModeration(failure: FailedModeration): ModerationLine[] {
  const { tags = [], imageTags = [], textFailed, imageFailed = false } = failure;
  const { imageTextFailed = false, imageAndTextFailed = false } = failure;
  const line = (text: string, found: readonly string[] = []): ModerationLine => ({
    text,
    value: found.join(', ') || messages.INAPPROPRIATE,
  });
  const lines = [
    textFailed &&
      tags.length > 0 &&
      line(tags.length > 1 ? messages.TEXT_MULTIPLE : messages.TEXT, tags),
    (imageFailed || imageAndTextFailed) && line(messages.IMAGE),
    (imageTextFailed || imageAndTextFailed) && line(messages.IMAGE_TEXT, imageTags),
  ].filter(one => !!one);
  return lines.length ? lines : [line(messages.DEFAULT)];
}
