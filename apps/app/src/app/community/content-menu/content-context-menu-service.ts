/*
 * Builds the context menu of a content and runs the chosen action. A request first loads the
 * metadata; from it, the user's permissions and the local marks of blocked contents come the
 * items, which the root service shows at the given position. A click looks up its handler in the
 * action table, and the handlers delegate to the services for editing, deleting, reporting and
 * pinning. Changes are announced through ContentEvents, and an open content view is closed after a
 * deletion or a successful publication, as it would be out of date.
 */
import { Injector, Service, inject } from '@angular/core';
import { Router } from '@angular/router';
import { lastValueFrom } from 'rxjs';
import { Permission } from '#domain/role/permission.ts';
import type { ContentMetadata } from '#generated/content_base';
import { Publisher } from '#generated/services/publisher';
import {
  type DebugContentDialogData,
  SlDebugContentDialogComponent,
} from '#ui/content-dialog/sl-debug-content-dialog-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { closeOverlayOutlet } from '#ui/outlet/close-overlay-outlet.ts';
import { SlSuccessDialogService } from '#ui/success/sl-success-dialog-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { CONTENT_KINDS, editContextOf } from '#app/community/content/content-kind.ts';
import { ContentBuilderService } from '#app/community/content/content-builder-service.ts';
import { ContentDeletionService } from '#app/community/content/content-deletion-service.ts';
import { ContentEvents, type ContextMenuRequest } from '#app/community/content/content-events.ts';
import { ContentMetadataService } from '#app/community/content/content-metadata-service.ts';
import { ContentReportService } from '#app/community/content/content-report-service.ts';
import {
  GroupContentManager,
  SorlaContentManager,
} from '#app/community/publishing/content-manager-service.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { type MenuAction, contentMenuEntries } from './content-menu-entries.ts';

const ContentMenuMessages = {
  PUBLISH: 'Publish',
  DELETED: 'Deleted successfully.',
  UNPIN_FAILED: 'The content could not be unpinned',
  EDIT_FAILED: 'The content could not be opened for editing',
} as const;

/** Creates the menu of a content and carries out its actions. */
@Service()
export class ContentContextMenuService {
  private readonly builder = inject(ContentBuilderService);
  private readonly calls = injectCallRunner();
  private readonly deletion = inject(ContentDeletionService);
  private readonly events = inject(ContentEvents);
  private readonly host = inject(OverlayHost);
  private readonly injector = inject(Injector);
  private readonly kinds = inject(CONTENT_KINDS);
  private readonly metadata = inject(ContentMetadataService);
  private readonly permissions = inject(PermissionsService);
  private readonly personHash = inject(AuthInfoService).authPersonHash;
  private readonly publisher = grpcClient(Publisher);
  private readonly reports = inject(ContentReportService);
  private readonly root = inject(RootService);
  private readonly router = inject(Router);
  private readonly successDialog = inject(SlSuccessDialogService);

  /**
   * The Record type demands a handler for each MenuAction, so a new action doesn't compile without
   * one. The series actions pass the hashes of the recurring event; the others act on the content
   * itself.
   */
  private readonly actions: Record<MenuAction, (metadata: ContentMetadata) => unknown> = {
    debug: metadata => this.openDebug(metadata),
    unpin: metadata => this.unpin(metadata),
    delete: metadata => this.openDelete(metadata.contentContextHash),
    deleteSeries: metadata => this.openDelete(metadata.recurringEventContextHash),
    edit: metadata => this.openEdit(metadata.contentHash, metadata.contentContextHash),
    editSeries: metadata =>
      this.openEdit(metadata.recurringEventContentHash, metadata.recurringEventContextHash),
    report: metadata => this.reports.openReportForm(metadata.contentContextHash),
    resolve: metadata => this.reports.resolve({ contextHash: metadata.contentContextHash }),
  };
  /**
   * Compared by identity after the loading, so only the newest request opens a menu. If the user
   * asks for A and then B, and A's metadata arrives last, A is dropped.
   */
  private latestRequest: ContextMenuRequest | undefined;

  /** Rejects if the content's metadata can't be loaded. */
  async open(request: ContextMenuRequest): Promise<void> {
    const { contentContextHash, x, y } = (this.latestRequest = request);
    const metadata = await this.loadMetadata(contentContextHash);
    // Must come after the loading, which can remove the mark of a content that has been published
    // meanwhile. The user then gets the ordinary menu without the publish item.
    const mayPublish = this.mayPublish(contentContextHash);
    // Authors may also correct their blocked content, or take it back.
    const isOwn = metadata.authorPersonHash === this.personHash();
    // Three outcomes: a blocked content of somebody else offers just publishing to a user who may
    // override; the user's own adds the ordinary items below it; in the remaining cases there are
    // only the ordinary items.
    const items = [
      ...(mayPublish
        ? [{ name: ContentMenuMessages.PUBLISH, click: () => void this.publish(metadata) }]
        : []),
      ...(isOwn || !mayPublish ? await this.itemsFor(metadata, request) : []),
    ];
    if (request === this.latestRequest) this.root.openGlobalMenu({ x, y, items });
  }

  /**
   * Needs only hashes, because it loads the metadata itself. The type and the content hash for the
   * editor are taken from the loaded metadata, not from the arguments.
   */
  async openEdit(contentHash: string, contextHash = ''): Promise<void> {
    const edit = async () => {
      const query = { contentHash, contentContextHash: contextHash };
      const metadata = await this.metadata.getContentMetadata(query);
      const context = editContextOf(metadata, contextHash);
      await this.builder.navEdit(metadata.typeString, metadata.contentHash, context);
    };
    // Loading and navigation both run inside the call, so a failure of either falls under the same
    // message.
    await this.calls.run(edit, { failed: ContentMenuMessages.EDIT_FAILED, onlyReads: true });
  }

  /**
   * The follow-up steps wait for the callback of the deletion service. For a series the event
   * carries the hash of the series, not that of the single occurrence.
   */
  openDelete(contentContextHash: string): Promise<void> {
    return this.deletion.confirmDelete(contentContextHash, () => {
      this.events.emitContentDeleted({ contentContextHash });
      this.successDialog.open({ text: ContentMenuMessages.DELETED });
      void this.closeContentView();
    });
  }

  private async itemsFor(metadata: ContentMetadata, { disableDelete }: ContextMenuRequest) {
    const kind = this.kinds().find(({ typeString }) => typeString === metadata.typeString);
    // A kind without an editRoute, or an unknown kind, loses the actions that start with "edit",
    // namely edit and editSeries. Others such as delete stay.
    const entries = contentMenuEntries({
      metadata,
      isAuthor: metadata.authorPersonHash === this.personHash(),
      has: permission => this.permissions.hasPermission(permission),
      isReported: this.reports.isReported({ contextHash: metadata.contentContextHash }),
      disableDelete,
    }).filter(({ action }) => kind?.editRoute ?? !action.startsWith('edit'));
    // Some kinds bring entries of their own. Their source is loaded and injected only when a menu
    // of that kind is built, and its entries follow the common ones.
    const source = await kind?.loadMenuSource?.();
    return [
      ...entries.map(({ name, action }) => ({
        name,
        click: () => void this.actions[action](metadata),
      })),
      ...(source ? this.injector.get(source).menuEntries(metadata) : []),
    ];
  }

  private async loadMetadata(contentContextHash: string): Promise<ContentMetadata> {
    // Only a user who could publish a content marked as blocked needs the fresh answer; for the
    // rest getContentMetadata is enough.
    if (!this.mayPublish(contentContextHash)) {
      return this.metadata.getContentMetadata({ contentContextHash });
    }
    // Somebody else may have published the content since this device learned that it was blocked.
    const metadata = await this.metadata.fetchContentMetadata({ contentContextHash });
    // Only an explicit false drops the mark; a missing value leaves it.
    if (metadata.disableActions === false) {
      this.reports.forgetDeleted({ contextHash: contentContextHash });
    }
    return metadata;
  }

  /**
   * Needs both a local mark with reasons and the permission to override, so it can change from
   * true to false when the mark is forgotten.
   */
  private mayPublish(contextHash: string): boolean {
    return (
      !!this.reports.getDeletedReasons(contextHash) &&
      this.permissions.hasPermission(Permission.CONTENT_MODERATION_OVERRIDE)
    );
  }

  /**
   * If the override doesn't succeed, the view stays open and the menu's content remains as it was.
   */
  private async publish({ contentHash, contentContextHash }: ContentMetadata): Promise<void> {
    const target = { contentHash, contextHash: contentContextHash };
    // An open view would still show the content as blocked, so close it.
    if (await this.reports.overrideAI(target)) await this.closeContentView();
  }

  private unpin(metadata: ContentMetadata): Promise<boolean> {
    // Contents owned by a group are unpinned by the group manager, the rest by the other one. The
    // injector is asked here, so only the manager in question is requested.
    const manager = metadata.ownerGroupHash
      ? this.injector.get(GroupContentManager)
      : this.injector.get(SorlaContentManager);
    const unpin = async () => {
      // The feeds are told to update only after the unpinning has succeeded; a rejection skips the
      // event and reaches the call runner.
      await this.root.addLoadingPromise(manager.unpinContent(metadata));
      this.events.emitContentFeedsUpdate();
    };
    return this.calls.run(unpin, { failed: ContentMenuMessages.UNPIN_FAILED });
  }

  private openDebug(contentMetadata: ContentMetadata): void {
    const data: DebugContentDialogData = {
      contentMetadata,
      contentContextHash: contentMetadata.contentContextHash,
      // A call that completes without an answer yields null; without the default, lastValueFrom
      // would reject.
      republish: hash => lastValueFrom(this.publisher.republish({ hash }), { defaultValue: null }),
    };
    this.host.openDialog(SlDebugContentDialogComponent, { data });
  }

  /**
   * The resulting promise is awaited after publishing but not after a deletion, where nothing
   * follows it.
   */
  private closeContentView(): Promise<boolean> {
    return closeOverlayOutlet(this.router);
  }
}
