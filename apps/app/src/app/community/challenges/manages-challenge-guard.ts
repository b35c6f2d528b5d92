import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { mayManageChallenge } from '#domain/challenge/challenge-rules.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { AuthorRights } from '#app/community/content/author-rights.ts';
import { ContentMetadataService } from '#app/community/content/content-metadata-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';

/**
 * Allows only the author of a challenge and managers. `id` is a context hash, and `contentHash` is
 * the content's hash.
 */
export const managesChallengeGuard: CanActivateFn = async ({ params }) => {
  const actor = inject(PermissionsService).actor;
  const authors = inject(AuthorRights);
  const failures = inject(FailureService);
  const groups = inject(GroupsFacade);
  const router = inject(Router);
  const { id: contentContextHash = '', contentHash = '' } = params as Record<string, string>;
  try {
    const metadata = await inject(ContentMetadataService).getContentMetadata({
      contentContextHash,
      contentHash,
    });
    const { ownerGroupHash } = metadata;
    if (ownerGroupHash) await groups.loadGroupCollectionIfMissing(ownerGroupHash);
    return (
      mayManageChallenge(actor, authors.managesAsAuthor(metadata)) ||
      router.parseUrl('/access-denied')
    );
  } catch (error) {
    // The page loads the challenge too, and shows the failure.
    failures.report(error);
    return true;
  }
};
