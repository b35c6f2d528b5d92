import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { mayManageChallenge } from '#domain/challenge/challenge-rules.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { ContentMetadataService } from '#app/community/content/content-metadata-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';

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
