/*
 * Places content in a feed, changes its dates, removes its pin and reads its settings back, while
 * subclasses send the actual requests. Adding and moving translate dates through one table, send
 * the placement, and then send the commenting roles as a second request. The two requests aren't
 * atomic: if only the roles fail, adding shows the failure with a retry and still returns the
 * placement, whereas moving rejects. Cached metadata is cleared after these writes, because later
 * reads go through the same metadata service.
 */
import { type Type, inject } from '@angular/core';
import { Code } from '@connectrpc/connect';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import {
  type IModerationResult,
  toIModerationResult,
} from '#domain/moderation/moderation-result.ts';
import type { ContentMetadata } from '#generated/content_base';
import type { ModerationResult } from '#generated/moderation';
import { mayBeSaved } from '#ui/failure/failure-reason.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import type { GrpcError } from '#wire/client/grpc-error.ts';
import { isMissing } from '#wire/client/is-missing.ts';
import { CommentHandlerService } from '#app/community/content/comment-handler-service.ts';
import { ContentMetadataService } from '#app/community/content/content-metadata-service.ts';
import { RolesService } from '#app/session/roles/roles-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import {
  DEFAULT_PUBLISH_INFO,
  type PublishChanges,
  type PublishInfo,
  type PublishInfoEditComponent,
  applyPublishChanges,
} from './publish-info.ts';
import { PublishingMessages as messages } from './publishing-messages.ts';

export interface ContentPlacementResult {
  readonly contentContextHash: string;
  /** Pass it to `ContentReportService.handleVerdict`. */
  readonly moderationResult: IModerationResult | null;
}

/** The hash of a group or program. Null means the Sorla's feed. */
export type PlacementContext = string | null;

/** Places saved content in one kind of place, such as groups. */
export interface ContentManager {
  readonly name: string;
  /** Shows a refusal itself and resolves to undefined then. Rejects only if the answer was lost. */
  addContent(
    context: PlacementContext,
    contentHash: string,
    info: PublishInfo,
  ): Promise<ContentPlacementResult | undefined>;
  /**
   * Rejects on failure, and can be repeated safely. `placement` is the context hash, if it is
   * known.
   */
  moveContent(
    context: PlacementContext,
    contentHash: string,
    changes: PublishChanges,
    placement?: string,
  ): Promise<ContentPlacementResult>;
  /** Resolves to null if the content isn't placed in this kind of place. */
  getPublishInfo(context: PlacementContext, contentHash: string): Promise<PublishInfo | null>;
  getDefaultPublishInfo(): PublishInfo;
  getPublishInfoEditComponent(): Promise<Type<PublishInfoEditComponent> | undefined>;
}

interface PlacementAnswer {
  readonly contentContextHash: string;
  readonly moderationResult?: ModerationResult | undefined;
}

/**
 * Pairs each key of `PublishInfo` with its request field. Adding and moving both loop over this
 * table and the request types take their keys from it, but `getPublishInfo` maps the dates back by
 * hand, so a new date needs a change there too.
 */
const DATE_FIELDS = [
  ['publishDate', 'contentStartDateTime'],
  ['unpublishDate', 'contentEndDateTime'],
  ['endPinDate', 'contentPinEndDateTime'],
] as const;

type DateTime = ReturnType<typeof toDateTime>;
type DateFields<T> = Partial<Record<(typeof DATE_FIELDS)[number][1], T>>;
export type AddRequest = DateFields<DateTime> & { contentHash: string };
/**
 * A move knows three cases for each date: a missing field means no change, an empty object removes
 * the date, and an object with `newDateTime` sets it.
 */
export type MoveRequest = DateFields<{ newDateTime?: DateTime }> & { contentContextHash: string };

/**
 * Zero stands for no date: `0n` gives null, while `1000n` gives one second after the epoch, as
 * `Date` counts in milliseconds.
 */
const toDate = (timestamp: bigint) => (timestamp ? new Date(Number(timestamp)) : null);

const toResult = ({ contentContextHash, moderationResult }: PlacementAnswer) => ({
  contentContextHash,
  moderationResult: moderationResult ? toIModerationResult(moderationResult) : null,
});

/** The base of the managers for the Sorla's feed and for group feeds. */
export abstract class FeedContentManager implements ContentManager {
  private readonly comments = inject(CommentHandlerService);
  private readonly failures = inject(FailureService);
  private readonly groups = inject(GroupsFacade);
  private readonly metadata = inject(ContentMetadataService);
  private readonly roles = inject(RolesService);

  abstract readonly name: string;
  protected abstract add(request: AddRequest, context: PlacementContext): Promise<PlacementAnswer>;
  protected abstract move(
    request: MoveRequest,
    findGroupHash: () => Promise<string>,
  ): Promise<PlacementAnswer>;
  protected abstract unpin(contentContextHash: string, groupHash: string): Promise<unknown>;
  protected abstract owns(metadata: ContentMetadata): boolean;

  async addContent(context: PlacementContext, contentHash: string, info: PublishInfo) {
    // Leaves out dates that are null. With only `endPinDate` set, the request holds `contentHash`
    // and `contentPinEndDateTime`.
    const dates = DATE_FIELDS.flatMap(([key, field]) =>
      info[key] ? [[field, toDateTime(info[key])] as const] : [],
    );
    let answer: PlacementAnswer;
    try {
      answer = await this.add({ contentHash, ...Object.fromEntries(dates) }, context);
    } catch (error) {
      // An error that leaves open whether the content was saved is passed on, so the caller
      // doesn't take it for a refusal. Any other error is shown here, and the undefined result
      // tells the caller that nothing was placed.
      if (mayBeSaved(error)) throw error;
      this.failures.show(messages.PLACE_FAILED, error);
      return undefined;
    }
    // Stands outside the `try`, since the content is already placed by now. A failed role request
    // is handled inside the call and doesn't turn the placement into a failure.
    await this.setCommentingRoles(contentHash, info);
    return toResult(answer);
  }

  /** Without a context hash, moves the first placement of the content, which may have several. */
  async moveContent(
    context: PlacementContext,
    contentHash: string,
    changes: PublishChanges,
    placement = '',
  ) {
    // A function, because the lookup is needed only if the placement or the group hash is unknown.
    // Without either, a group move calls it twice.
    const findMetadata = () =>
      this.metadata.getContentMetadata({ contentHash, contentContextHash: placement });
    const contentContextHash = placement || (await findMetadata()).contentContextHash;
    // Undefined and null differ here: `{ publishDate: undefined, endPinDate: null }` yields only
    // `contentPinEndDateTime: {}`, which removes the pin and leaves the publish date out of the
    // request.
    const deltas = DATE_FIELDS.flatMap(([key, field]) => {
      const date = changes[key];
      return date === undefined
        ? []
        : [[field, date ? { newDateTime: toDateTime(date) } : {}] as const];
    });
    try {
      const request = { contentContextHash, ...Object.fromEntries(deltas) };
      const findGroupHash = async () => context || (await findMetadata()).ownerGroupHash;
      const answer = await this.move(request, findGroupHash);
      // Uses the variant that throws, so that the caller learns of a failure and can repeat the
      // whole move. The dates are absolute, so sending them again leads to the same state.
      await this.sendCommentingRoles(contentHash, changes);
      return toResult(answer);
    } finally {
      // Needed after a failure too: the dates may have been moved before the roles failed, and the
      // cached metadata would then be out of date.
      this.metadata.clearContentMetadata(contentHash);
    }
  }

  /** Removes the pin. Rejects on failure. */
  async unpinContent({ contentContextHash, ownerGroupHash }: ContentMetadata): Promise<void> {
    try {
      await this.unpin(contentContextHash, ownerGroupHash);
    } catch (error) {
      // Falls back to a move if the server doesn't implement the unpin call. The empty object for
      // the pin's end removes it, and the other dates are left out of the request. All other
      // errors reach the caller.
      if ((error as GrpcError).code !== Code.Unimplemented) throw error;
      const request = { contentContextHash, contentPinEndDateTime: {} };
      await this.move(request, () => Promise.resolve(ownerGroupHash));
    }
    this.metadata.clearContentMetadata(contentContextHash);
  }

  async getPublishInfo(
    _: PlacementContext,
    contentHash: string,
    contentContextHash = '',
  ): Promise<PublishInfo | null> {
    const query = { contentHash, contentContextHash };
    // Only missing content counts as not placed. Other errors are rethrown, or a failed connection
    // would look like content without a placement.
    const metadata = await this.metadata.getContentMetadata(query).catch((error: unknown) => {
      if (isMissing(error)) return null;
      throw error;
    });
    if (!metadata || !this.owns(metadata)) return null;
    const { allowedCommentingRoleTypes: ownRoles, ownerGroupHash } = metadata;
    // The default roles below are read synchronously, so their source has to be loaded first: the
    // groups for group content, the roles for the Sorla's. Content with its own roles skips the
    // wait.
    if (!ownRoles.length) await (ownerGroupHash ? this.groups.whenLoaded() : this.roles.getRoles());
    return {
      publishDate: toDate(metadata.publishTimestamp),
      unpublishDate: toDate(metadata.unpublishTimestamp),
      endPinDate: toDate(metadata.pinEndTimestamp),
      commentRoleTypes: ownRoles.length
        ? ownRoles
        : this.comments.getDefaultCommentableRoles(ownerGroupHash),
    };
  }

  getDefaultPublishInfo(): PublishInfo {
    return DEFAULT_PUBLISH_INFO;
  }

  async getPublishInfoEditComponent(): Promise<Type<PublishInfoEditComponent>> {
    // Imported on demand, so that the editor isn't a static dependency of this module.
    const editor = await import('./components/sorla-publish-info-editor-component.ts');
    return editor.SorlaPublishInfoEditorComponent;
  }

  /**
   * For published content. Shows failures itself, because publishing the content again would place
   * it twice.
   */
  async setCommentingRoles(contentHash: string, changes: PublishChanges): Promise<void> {
    try {
      await this.sendCommentingRoles(contentHash, changes);
    } catch (error) {
      // Repeats this whole method, so another failure is shown again with a new retry.
      const retry = () => this.setCommentingRoles(contentHash, changes);
      this.failures.show(messages.COMMENT_ROLES_FAILED, error, retry);
    } finally {
      this.metadata.clearContentMetadata(contentHash);
    }
  }

  private async sendCommentingRoles(contentHash: string, changes: PublishChanges): Promise<void> {
    let roles = changes.commentRoleTypes;
    // With `formerRoleTypes`, the user's choice is applied as a change to the roles stored now,
    // not sent as a fixed list. The cache is cleared before reading, as the merge could otherwise
    // start from an old list. If `getPublishInfo` finds no placement of this kind, the chosen
    // roles are sent unchanged.
    if (roles && changes.formerRoleTypes) {
      this.metadata.clearContentMetadata(contentHash);
      const stored = await this.getPublishInfo(null, contentHash);
      if (stored) roles = applyPublishChanges(stored, changes).commentRoleTypes;
    }
    await this.comments.sendCommentRolesRequest(contentHash, roles);
  }
}
