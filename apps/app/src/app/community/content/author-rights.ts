/*
 * Answers whether the signed-in user still has an author's rights over a piece of content. Being
 * the author isn't enough: the domain rule must also let the user write this type of content in
 * the group that owns it.
 */
import { Service, inject } from '@angular/core';
import type { ContentTypeString } from '#domain/content/content-type-string.ts';
import { mayStillWrite } from '#domain/content/may-still-write.ts';
import type { ContentMetadata } from '#generated/content_base';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';

@Service()
export class AuthorRights {
  private readonly auth = inject(AuthInfoService);
  private readonly groups = inject(GroupsFacade);
  private readonly permissions = inject(PermissionsService);

  /** Whether the user manages the content as its author. */
  managesAsAuthor({
    typeString,
    authorPersonHash,
    ownerGroupHash,
  }: Pick<ContentMetadata, 'typeString' | 'authorPersonHash' | 'ownerGroupHash'>): boolean {
    // Checked for being present before the comparison, as two empty hashes would otherwise match
    // and make the user the author of content without one.
    const personHash = this.auth.authPersonHash();
    return (
      !!personHash &&
      authorPersonHash === personHash &&
      mayStillWrite(
        this.permissions.actor,
        typeString as ContentTypeString,
        this.groups.getGroup(ownerGroupHash),
      )
    );
  }
}
