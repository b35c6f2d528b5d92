/*
 * Decides which actions one comment offers and loads the replies that didn't come with it. The
 * state comes from the `comment` input and from the signals and services for the user, the
 * permissions and the reports. The class never changes the comment: deletions and loaded replies
 * leave through outputs, and the display follows once a new comment arrives through the input.
 * Only the open state of the options and the start of a swipe are kept here.
 */
import {
  Component,
  DestroyRef,
  booleanAttribute,
  computed,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import type { CommentView } from '#generated/comment';
import { Announcer } from '#ui/announce/announcer.ts';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SafeHtmlDirective } from '#ui/html/safe-html-directive.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlPersonMinimalComponent } from '#ui/person/sl-person-minimal-component.ts';
import { SlSpinnerComponent } from '#ui/spinner/sl-spinner-component.ts';
import { RelativeTimePipe } from '#ui/time/relative-time-pipe.ts';
import { ContentDeletionService } from '#app/community/content/content-deletion-service.ts';
import { ContentReportService } from '#app/community/content/content-report-service.ts';
import { SlLikeComponent } from '#app/community/content/components/sl-like-component.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { countMissing } from '../comment-thread.ts';
import { CommentsMessages } from '../comments-messages.ts';
import { CommentsService } from '../comments-service.ts';

/** In pixels. */
const SWIPE_DISTANCE = 40;

/** A comment with its replies. Its actions appear on hover, on focus or after a swipe. */
@Component({
  selector: 'sl-comment-view',
  imports: [
    RelativeTimePipe,
    SafeHtmlDirective,
    SlAvatarComponent,
    SlIconComponent,
    SlLikeComponent,
    SlPersonMinimalComponent,
    SlSpinnerComponent,
  ],
  templateUrl: './sl-comment-view-component.html',
  styleUrls: ['./comment-actions.css', './sl-comment-view-component.css'],
  host: {
    role: 'listitem',
    '[class.reply]': 'isReply()',
    '[attr.data-comment]': 'comment().commentContextHash',
  },
})
export class SlCommentViewComponent {
  private readonly announcer = inject(Announcer);
  private readonly destroyRef = inject(DestroyRef);
  private readonly deletion = inject(ContentDeletionService);
  private readonly permissions = inject(PermissionsService);
  private readonly personHash = inject(AuthInfoService).authPersonHash;
  private readonly service = inject(CommentsService);
  private readonly reports = inject(ContentReportService);

  /**
   * Its hash also becomes the host's `data-comment` attribute, by which the list finds the element
   * to scroll to or highlight.
   */
  readonly comment = input.required<CommentView>();
  readonly disableActions = input(false);
  readonly hideReply = input(false);
  /** Replies are shown without an avatar and without an icon on their reply button. */
  readonly isReply = input(false, { transform: booleanAttribute });
  readonly replyClick = output<CommentView>();
  /** Emits the context hash of this comment or of one of its replies. */
  readonly commentDeleted = output<string>();
  /** Emits this comment or one of its replies, with all replies to it. */
  readonly repliesLoaded = output<CommentView>();

  protected readonly messages = CommentsMessages;
  protected readonly calls = injectCallRunner();
  /**
   * After replies were loaded, the list sets the comment's count to what it really holds, so
   * replies that the backend counts but doesn't send are no longer reported as missing.
   */
  protected readonly missingReplies = computed(() => countMissing(this.comment()));
  /**
   * A deleted comment stays in the thread with an empty text, so it has to be excluded here.
   */
  protected readonly isActive = computed(() => !this.comment().deleted && !this.disableActions());
  protected readonly showsOptions = signal(false);

  private readonly isOwn = computed(
    () => this.comment().authorPersonView?.personHash === this.personHash(),
  );
  protected readonly canDelete = computed(
    () => this.isOwn() || this.permissions.hasPermission(Permission.CONTENT_DELETE_OTHERS),
  );
  /**
   * Offers one action at most, and null if there is none. A reported comment can only be resolved,
   * so a user without that permission gets null instead of a second chance to report it. For a
   * comment that isn't reported, the author gets null even with the permission to report.
   */
  protected readonly option = computed(() => {
    const contextHash = this.comment().commentContextHash;
    if (this.reports.isReported({ contextHash })) {
      const run = () => this.reports.resolve({ contextHash });
      const canResolve = this.permissions.hasPermission(Permission.CONTENT_REPORTS_MANAGE);
      return canResolve ? { label: CommentsMessages.RESOLVE, icon: 'resolved-o', run } : null;
    }
    const run = () => this.reports.openReportForm(contextHash);
    const canReport =
      !this.isOwn() && this.permissions.hasPermission(Permission.CONTENT_REPORT_CREATE);
    return canReport ? { label: CommentsMessages.REPORT, icon: 'flag-icon', run } : null;
  });

  /**
   * The horizontal position in pixels where the last press began. It isn't a signal because it is
   * only compared in `endSwipe`.
   */
  private pressedAt = 0;

  protected delete(): void {
    // Read once, so that the callback emits the hash that was passed to `confirmDelete`, even if
    // the input has changed by then.
    const hash = this.comment().commentContextHash;
    void this.deletion.confirmDelete(hash, () => {
      this.announcer.say(CommentsMessages.DELETE_SUCCESS);
      this.commentDeleted.emit(hash);
    });
  }

  protected async showReplies(): Promise<void> {
    // A second press during loading would fetch the same replies again.
    if (this.calls.isRunning()) return;
    const load = async () => {
      const loaded = await this.service.fetchReplies(this.comment());
      // The user may leave while the replies load, and Angular throws an error when an output of a
      // destroyed component emits.
      if (!this.destroyRef.destroyed) this.repliesLoaded.emit(loaded);
    };
    await this.calls.run(load, { failed: CommentsMessages.LOAD_FAILED, onlyReads: true });
  }

  protected startSwipe({ clientX }: PointerEvent): void {
    this.pressedAt = clientX;
  }

  protected endSwipe({ clientX, pointerType }: PointerEvent): void {
    // Either direction counts, but only beyond the distance: a touch from 100 to 145 moves 45
    // pixels and is a swipe, one from 100 to 140 is not. Dragging with a mouse, for example to
    // select text, has no effect.
    const isSwipe = pointerType === 'touch' && Math.abs(clientX - this.pressedAt) > SWIPE_DISTANCE;
    if (isSwipe) this.toggleOptions();
  }

  /**
   * A second swipe hides the options again.
   */
  protected toggleOptions(): void {
    this.showsOptions.update(shows => !shows);
  }
}
