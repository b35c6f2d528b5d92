import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { mayManageChallenge } from '#domain/challenge/challenge-rules.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { ContentMetadataService } from '#app/community/content/content-metadata-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';

/**
 * Allows only the author of a challenge and managers. `id` is a context hash, and `contentHash` is
 * the content's hash.
 */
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
    // The page loads the challenge too, and shows the failure.
    failures.report(error);
    return true;
  }
};
