import { inject } from '@angular/core';
import type { IModerationResult } from '#domain/moderation/moderation-result.ts';
import { toFailedModeration } from '#app/shell/moderation/failed-moderation.ts';
import { ModerationFailedService } from '#app/shell/moderation/moderation-failed-service.ts';
import { ContentEmailService, type EmailContentOptions } from './content-email-service.ts';

/** Content or a comment, identified by its context hash, or a photo in the gallery. */
export interface ReportTarget {
  readonly contextHash?: string;
  readonly galleryPhotoUuid?: string;
}

/** The author's draft. It is kept on this device until it is published or discarded. */
export interface SubmittedDraft {
  clear(): unknown;
  /** Opens the draft again. */
  open(): unknown;
}

/** Content that was just saved, with the actions that follow when people can see it. */
export interface Submission extends ReportTarget {
  readonly contentHash?: string;
  /** Both default to true. */
  readonly hasText?: boolean;
  readonly hasImage?: boolean;
  /** Whether its publish date is still to come. */
  readonly isScheduled?: boolean;
  readonly emailContentSend?: EmailContentOptions | undefined;
  /**
   * Cleared when the content is published or deleted. If it is set, the author of blocked content
   * may correct it.
   */
  readonly draft?: SubmittedDraft;
  /** Called if the content was blocked and the author then published it anyway. */
  readonly onOverride?: () => void;
}

/** Keeps in mind on this device what was blocked. */
interface BlockedItems {
  readonly setBlocked: (target: ReportTarget) => void;
  readonly forgetBlocked: (target: ReportTarget) => void;
  /** Called when blocked content was published anyway. */
  readonly recordOverride: (target: ReportTarget) => void;
}

/**
 * Returns a function that handles the moderation's verdict about content that was just saved. It
 * returns whether the content passed; if it didn't, its author sees a notice. The e-mail that was
 * requested is sent when the content is published, in either case.
 */
export function injectVerdictHandler(items: BlockedItems) {
  const email = inject(ContentEmailService);
  const moderationFailed = inject(ModerationFailedService);

  return (verdict: IModerationResult | null | undefined, submission: Submission): boolean => {
    const { contentHash = '', draft, emailContentSend, onOverride } = submission;
    const publish = () => {
      draft?.clear();
      if (emailContentSend) void email.send(contentHash, emailContentSend);
    };
    if (!verdict || verdict.allPassed) {
      // The corrected content replaces the blocked one, so it is no longer marked.
      items.forgetBlocked(submission);
      publish();
      return true;
    }
    items.setBlocked(submission);
    const failure = { ...submission, ...toFailedModeration(verdict, submission) };
    void moderationFailed.show(failure, { canEdit: !!draft }).then(answer => {
      if (answer === 'edit') draft?.open();
      if (answer === 'delete') draft?.clear();
      if (answer !== 'publish') return;
      items.recordOverride(submission);
      publish();
      onOverride?.();
    });
    return false;
  };
}
