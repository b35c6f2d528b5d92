import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { mayManageChallenge } from '#domain/challenge';
import { FailureService } from '#ui/failure';
import { ContentMetadataService } from '#app/community/content';
import { AuthInfoService, PermissionsService } from '#app/session';

/** Lets the author of a challenge and the managers pass. `id` is a context hash, `contentHash` names the content. */
export const managesChallengeGuard: CanActivateFn = async ({ params }) => {
  const actor = inject(PermissionsService).actor;
  const failures = inject(FailureService);
  const personHash = inject(AuthInfoService).authPersonHash();
  const router = inject(Router);
  const { id: contentContextHash = '', contentHash = '' } = params as Record<string, string>;
  try {
    const metadata = await inject(ContentMetadataService).getContentMetadata({
      contentContextHash,
      contentHash,
    });
    const isAuthor = metadata.authorPersonHash === personHash;
    return mayManageChallenge(actor, isAuthor) || router.parseUrl('/access-denied');
  } catch (error) {
    // The page loads the challenge too, and says what failed.
    failures.report(error);
    return true;
  }
};
