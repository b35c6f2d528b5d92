/*
 * Collects what can be done with a gallery photo, and decides which of it to offer. A caller first
 * asks `optionsFor` which actions apply to a photo and then calls the matching one with the same
 * photo. The actions themselves don't check permissions again, so a caller has to respect the
 * options. It calls `inject`, so it must run in an injection context, such as a field initializer
 * of a component.
 */
import { inject } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import type { GalleryItem } from '#generated/gallery';
import { injectAskToDelete } from '#ui/dialog/inject-ask-to-delete.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { ContentReportService } from '#app/community/content/content-report-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { GalleryViewerMessages as messages } from '../gallery-messages.ts';
import { GalleryService } from '../gallery-service.ts';

/** The actions for a photo that are available to the signed-in person. */
export function injectPhotoActions() {
  const ask = injectAskToDelete();
  const auth = inject(AuthInfoService);
  const calls = injectCallRunner();
  const gallery = inject(GalleryService);
  const permissions = inject(PermissionsService);
  const reports = inject(ContentReportService);
  const may = (permission: Permission) => permissions.hasPermission(permission);

  return {
    isRunning: calls.isRunning,

    /** Reads signals, so templates that call it stay current. */
    optionsFor({ galleryPhotoUuid, authorPersonHash }: GalleryItem) {
      // A photo that counts as deleted can still be in the list. It then offers publishing in
      // place of reporting and deleting, so `publish` is never true together with either of them.
      const isGone = reports.hasGalleryPhotoBeenDeleted(galleryPhotoUuid);
      // Authors may delete their own photo without a permission; for other people's photos
      // `GALLERY_DELETE_OTHERS_PHOTO` is needed.
      const isOwn = authorPersonHash === auth.authPersonHash();
      return {
        resolve: may(Permission.CONTENT_REPORTS_MANAGE) && reports.isReported({ galleryPhotoUuid }),
        publish: may(Permission.CONTENT_MODERATION_OVERRIDE) && isGone,
        report: may(Permission.CONTENT_REPORT_CREATE) && !isGone,
        delete: (isOwn || may(Permission.GALLERY_DELETE_OTHERS_PHOTO)) && !isGone,
      };
    },

    resolve: ({ galleryPhotoUuid }: GalleryItem) => reports.resolve({ galleryPhotoUuid }),

    /** Returns whether the photo was published. */
    publish: ({ galleryPhotoUuid }: GalleryItem) => reports.overrideAI({ galleryPhotoUuid }),

    /** Opens the report form, which replaces an open overlay. */
    report: ({ galleryPhotoUuid }: GalleryItem) =>
      reports.backAndOpenReportOverlay(galleryPhotoUuid),

    /** `whenDeleted` is also called after a successful "Try again". */
    async delete({ galleryPhotoUuid }: GalleryItem, whenDeleted: () => void): Promise<void> {
      if (!(await ask(messages.DELETE_QUESTION, messages.DELETE_PHOTO))) return;
      // Deletion and callback form one function, so that a repeated run does both. If
      // `deletePhoto` rejects, `whenDeleted` isn't reached, and the viewer doesn't react to a
      // deletion that didn't happen.
      const remove = async () => {
        await gallery.deletePhoto(galleryPhotoUuid);
        whenDeleted();
      };
      await calls.run(remove, { failed: messages.DELETE_FAILED });
    },
  };
}
