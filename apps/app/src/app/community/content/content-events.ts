import { Injector, Service, inject } from '@angular/core';
import { type Observable, Subject, merge } from 'rxjs';
import type { FileDetails } from '#generated/group_manager';
import type { PersonViewMinimal } from '#generated/person';
import { FailureService } from '#ui/failure/failure-service.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { AppRateService } from '#app/session/app-rate/app-rate-service.ts';
import { CONTENT_MENU } from './content-kind.ts';
import { ContentMessages } from './content-messages.ts';
import { ContentViewStateService } from './content-view-state-service.ts';

export interface ContentReference {
  readonly contentContextHash: string;
}

export interface LikesRequest extends ContentReference {
  /** The challenge, for the likes of a response, which has no page of its own. */
  readonly ownerContextHash?: string | undefined;
}

export interface ContextMenuRequest extends ContentReference {
  /** Empty if the sender of the event doesn't know it. */
  readonly contentHash: string;
  readonly x: number;
  readonly y: number;
  readonly disableDelete?: boolean;
}

export interface PostSaved {
  readonly typeString: string;
  /** The dates for publishing and unpublishing. */
  readonly date?: Date | null;
  readonly endDate?: Date | null;
  /** The color of a challenge. */
  readonly color?: string;
}

export interface CommentSuccess {
  readonly parentContentContextHash: string;
  /** The comment that was answered, or the content itself. */
  readonly replyContentContextHash: string;
  readonly newCommentContextHash: string;
  readonly newCommentBody: string;
  readonly newCommentPersonView: PersonViewMinimal | undefined;
}

/** `files` contains all files of the Sorla or the group. */
export type FileListUpdate = { readonly files: readonly FileDetails[] } & (
  | { readonly sorlaFileUpdate: true; readonly groupHash?: undefined }
  | { readonly sorlaFileUpdate?: undefined; readonly groupHash: string }
);

const channel = <T = void>(): Observable<T> => new Subject<T>();
const emitter =
  <T>(stream: Observable<T>) =>
  (payload: T): void =>
    (stream as Subject<T>).next(payload);

/**
 * Events about content, so that features can react to them without depending on each other.
 * Listeners are called synchronously.
 */
@Service()
export class ContentEvents {
  readonly onContentOpen = channel<ContentReference>();
  readonly emitContentOpen = emitter(this.onContentOpen);
  readonly onContextMenuOpen = channel<ContextMenuRequest>();
  readonly emitContextMenuOpen = emitter(this.onContextMenuOpen);
  readonly onSeePeopleLikes = channel<LikesRequest>();
  readonly emitSeePeopleLikes = emitter(this.onSeePeopleLikes);

  readonly onPostCreateSuccess = channel<PostSaved>();
  readonly emitPostCreateSuccess = emitter(this.onPostCreateSuccess);
  readonly onPostUpdateSuccess = channel<PostSaved>();
  readonly emitPostUpdateSuccess = emitter(this.onPostUpdateSuccess);
  readonly onContentFeedsUpdate = channel();
  readonly emitContentFeedsUpdate = emitter(this.onContentFeedsUpdate);
  readonly onContentDeleted = channel<ContentReference>();
  readonly emitContentDeleted = emitter(this.onContentDeleted);

  readonly onCommentSuccess = channel<CommentSuccess>();
  readonly emitCommentSuccess = emitter(this.onCommentSuccess);
  readonly onCommentError = channel<{ parentContentContextHash: string; error: unknown }>();
  readonly emitCommentError = emitter(this.onCommentError);
  readonly onAddLike = channel<ContentReference>();
  readonly emitAddLike = emitter(this.onAddLike);
  /** Emits the poll's context hash. */
  readonly onPollAnswer = channel<string>();
  readonly emitPollAnswer = emitter(this.onPollAnswer);
  readonly onContentEventGoingSuccess = channel<ContentReference>();
  readonly emitContentEventGoingSuccess = emitter(this.onContentEventGoingSuccess);

  readonly onFileUpdate = channel<FileListUpdate>();
  readonly emitFileUpdateEvent = emitter(this.onFileUpdate);

  /** Creates the listeners that must not miss any event, before one can be emitted. */
  constructor() {
    const appRate = inject(AppRateService);
    const failures = inject(FailureService);
    const { report } = failures;
    const injector = inject(Injector);
    const streams = inject(StreamManager);
    const viewState = inject(ContentViewStateService);

    this.onContentOpen.subscribe(({ contentContextHash }) => {
      void viewState.openContent(contentContextHash);
    });
    this.onContextMenuOpen.subscribe(request => {
      const loadMenu = injector.get(CONTENT_MENU);
      loadMenu()
        .then(menu => injector.get(menu).open(request))
        .catch((error: unknown) =>
          failures.show(ContentMessages.MENU_FAILED, error, () =>
            this.emitContextMenuOpen(request),
          ),
        );
    });
    this.onSeePeopleLikes.subscribe(({ contentContextHash, ownerContextHash }) => {
      void viewState.openLikes(contentContextHash, ownerContextHash);
    });
    this.onContentDeleted.subscribe(() => void streams.restartAllStreams().catch(report));
    merge(
      this.onPostCreateSuccess,
      this.onCommentSuccess,
      this.onAddLike,
      this.onPollAnswer,
      this.onContentEventGoingSuccess,
    ).subscribe(() => void appRate.checkShouldShowAppReviewDialog().catch(report));
  }
}
