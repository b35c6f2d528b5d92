import {
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  afterNextRender,
  afterRenderEffect,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { toFeedComments } from '#domain/content/to-feed-comments.ts';
import type { CommentView } from '#generated/comment';
import { FailureService } from '#ui/failure/failure-service.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SlSpinnerComponent } from '#ui/spinner/sl-spinner-component.ts';
import { CardUpdatesService } from '#app/community/content/card-updates-service.ts';
import { LikeService } from '#app/community/content/like-service.ts';
import { type CommentSuccess, ContentEvents } from '#app/community/content/content-events.ts';
import {
  ContentViewStateService,
  type ReplyTarget,
} from '#app/community/content/content-view-state-service.ts';
import {
  changeComment,
  countMissing,
  countOf,
  flatten,
  withNewest,
  withOlder,
  withReplies,
} from '../comment-thread.ts';
import { CommentsMessages } from '../comments-messages.ts';
import { CommentsService } from '../comments-service.ts';
import { SlCommentViewComponent } from './sl-comment-view-component.ts';
import { SlCommentWriterComponent } from './sl-comment-writer-component.ts';

const HIGHLIGHT_TIME = 3000;

/**
 * The comments of a content, with the field for new ones. `CardUpdatesService` passes new counts to
 * the content's cards.
 */
@Component({
  selector: 'sl-comment-list-view',
  imports: [SlCommentViewComponent, SlCommentWriterComponent, SlSpinnerComponent],
  templateUrl: './sl-comment-list-view-component.html',
  styleUrl: './sl-comment-list-view-component.css',
  host: { role: 'region', '[attr.aria-label]': 'messages.COMMENTS' },
})
export class SlCommentListViewComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly failures = inject(FailureService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly likes = inject(LikeService);
  private readonly service = inject(CommentsService);
  private readonly updates = inject(CardUpdatesService);
  private readonly viewState = inject(ContentViewStateService);
  private readonly writer = viewChild(SlCommentWriterComponent);

  readonly contextHash = input.required<string>();
  /** The newest page, which is part of the content's data. */
  readonly comments = input.required<readonly CommentView[]>();
  /** The number of that page. */
  readonly commentListPage = input(0);
  /** The number of all comments and replies. */
  readonly commentCount = input(0);
  readonly canComment = input(false);
  readonly disableActions = input(false);
  /** Keeps the field at the bottom while the comments scroll. */
  readonly useFixedCommentInput = input(false, { transform: booleanAttribute });

  protected readonly messages = CommentsMessages;
  protected readonly calls = injectCallRunner();
  /**
   * Keeps older comments when the content's data brings a new page, for example after each like. If
   * the page was shown before, its thread continues with what has changed since.
   */
  protected readonly thread = linkedSignal<
    { readonly hash: string; readonly page: readonly CommentView[] },
    readonly CommentView[]
  >({
    source: () => ({ hash: this.contextHash(), page: this.comments() }),
    computation: ({ hash, page }, previous) => {
      const isSame = previous?.source.hash === hash;
      this.likes.complete(page);
      return this.service.threadOf(page) ?? (isSame ? withNewest(previous.value, page) : page);
    },
  });
  private readonly total = linkedSignal(this.commentCount);
  /** Null after the oldest page was loaded. */
  private readonly nextPage = linkedSignal({
    source: () => ({ comments: this.comments(), page: this.commentListPage() }),
    computation: ({ page }): number | null => page + 1,
  });
  private readonly pagesPerPress = linkedSignal({ source: this.contextHash, computation: () => 1 });
  protected readonly remainingCommentCount = computed(() =>
    this.nextPage() === null ? 0 : this.total() - countOf(this.thread()),
  );

  protected readonly replyTarget = linkedSignal({
    source: this.contextHash,
    computation: (): ReplyTarget | undefined => undefined,
  });

  /**
   * The field appears when it is known that the user may comment, so remember the wish to focus it.
   */
  private readonly wantsFocus = linkedSignal({
    source: this.contextHash,
    computation: (): boolean => false,
  });

  constructor() {
    inject(ContentEvents)
      .onCommentSuccess.pipe(takeUntilDestroyed())
      .subscribe(added => {
        if (added.parentContentContextHash !== this.contextHash()) return;
        const before = this.thread();
        // The content's data may have brought the comment already.
        if (!this.find(added.newCommentContextHash)) this.add(added);
        this.addNewest(before, added.newCommentContextHash).catch(this.failures.report);
      });
    effect(() => this.service.keepThread(this.comments(), this.thread()));
    afterRenderEffect(() => this.followWishes());
    afterRenderEffect(() => {
      const writer = this.writer();
      if (!writer || !this.wantsFocus()) return;
      this.wantsFocus.set(false);
      untracked(() => writer.focus());
    });
  }

  /**
   * Loads older comments. Each press loads twice as many pages as the one before, so that a few presses
   * reach the start of a long thread.
   */
  protected async showPrevious(): Promise<void> {
    const isLoaded = await this.nextComments(this.pagesPerPress());
    if (isLoaded) this.pagesPerPress.update(pages => pages * 2);
  }

  /** Resolves to whether the comments were loaded. */
  private async nextComments(pages = 1): Promise<boolean> {
    if (this.calls.isRunning()) return false;
    const load = async () => {
      let loaded = 0;
      while (loaded < pages && this.nextPage() !== null && !this.destroyRef.destroyed) {
        const number = this.nextPage()!;
        const page = await this.service.fetchComments(this.contextHash(), number);
        const known = this.thread().length;
        this.thread.update(thread => withOlder(thread, page));
        this.nextPage.set(page.length ? number + 1 : null);
        // A page that contains only loaded comments doesn't count, so that the press has an effect.
        // There can't be more such pages than comments, so this ends even if the backend repeats one.
        const isRepeat = this.thread().length === known && number < known;
        if (!isRepeat) loaded++;
      }
    };
    return this.calls.run(load, { failed: CommentsMessages.LOAD_FAILED, onlyReads: true });
  }

  protected addReplies({ commentContextHash, comment: replies }: CommentView): void {
    const thread = changeComment(this.thread(), commentContextHash, one => {
      // What is already shown stays, because the user may have changed it meanwhile.
      const all = withOlder(one.comment, replies);
      // The backend's count may include replies that it doesn't send.
      return { ...one, comment: all, commentCount: countOf(all) };
    });
    // Others may have replied since the comment was loaded. The post's own count may leave out deleted
    // replies, so don't lower it.
    this.change(thread, Math.max(0, countOf(thread) - countOf(this.thread())));
  }

  /** Loads the missing replies to one comment. Resolves to false if there are none, or on failure. */
  private async nextReplies(): Promise<boolean> {
    const comment = flatten(this.thread()).find(one => countMissing(one) > 0);
    if (!comment) return false;
    const load = async () => {
      const loaded = await this.service.fetchReplies(comment);
      if (!this.destroyRef.destroyed) this.addReplies(loaded);
    };
    return this.calls.run(load, { failed: CommentsMessages.LOAD_FAILED, onlyReads: true });
  }

  /** Makes the field write to a comment, or to the content itself. */
  protected writeTo(comment?: ReplyTarget): void {
    this.replyTarget.set(comment);
    this.wantsFocus.set(true);
    // Otherwise the field could cover the comment being answered.
    if (comment) this.reveal(comment);
  }

  protected markDeleted(hash: string): void {
    if (this.replyTarget()?.commentContextHash === hash) this.replyTarget.set(undefined);
    this.change(
      changeComment(this.thread(), hash, one => ({ ...one, deleted: true, text: '' })),
      -1,
    );
  }

  private add(added: CommentSuccess): void {
    const { replyContentContextHash: target, newCommentPersonView: author } = added;
    const comment: CommentView = {
      $typeName: 'sorla.content.CommentView',
      commentContextHash: added.newCommentContextHash,
      text: added.newCommentBody,
      textMentionRange: [],
      timestamp: BigInt(Date.now()),
      likeCount: 0,
      hasLiked: false,
      commentCount: 0,
      comment: [],
      deleted: false,
      ...(author && { authorPersonView: author }),
    };
    const thread =
      target === this.contextHash()
        ? [...this.thread(), comment]
        : changeComment(this.thread(), target, one => withReplies(one, [...one.comment, comment]));
    this.change(thread, 1);
    afterNextRender(() => this.reveal(comment)?.animate({ opacity: [0, 1] }, 300), {
      injector: this.injector,
    });
  }

  /**
   * Adds what others have written since the comments were loaded. `before` is the thread without
   * the user's own new comment.
   */
  private async addNewest(before: readonly CommentView[], ownHash: string): Promise<void> {
    const hash = this.contextHash();
    const isIn = (thread: readonly CommentView[]) => (one: CommentView) =>
      thread.some(({ commentContextHash }) => commentContextHash === one.commentContextHash);
    let number = 0;
    const isOpen = () => !this.destroyRef.destroyed && hash === this.contextHash();
    while (isOpen()) {
      const thread = this.thread();
      const page = await this.service.fetchComments(hash, number);
      // The page may lack what the user has written or deleted meanwhile, so load it again. After the
      // user has left, the thread isn't kept any more, so its new comments must not be counted.
      if (thread !== this.thread() || !isOpen()) continue;
      const merged = withNewest(thread, page);
      this.keepInView(ownHash);
      this.change(merged, countOf(merged) - countOf(thread));
      // After many new comments, several pages are needed to reach those that were known.
      if (page.some(isIn(before)) || page.every(isIn(thread))) return;
      number++;
    }
  }

  private change(thread: readonly CommentView[], countChange: number): void {
    this.thread.set(thread);
    this.total.update(total => total + countChange);
    this.updates.update(this.contextHash(), {
      commentList: toFeedComments(thread),
      commentCount: this.total(),
      totalCommentCount: this.total(),
    });
  }

  private followWishes(): void {
    const hash = this.contextHash();
    const wantsView = this.viewState.consumeWish(hash, 'commentsIntoView');
    const wantsInput = this.viewState.consumeWish(hash, 'commentInputFocus');
    const wantsReply = this.viewState.consumeWish(hash, 'commentReplyInputFocus');
    const wanted = this.viewState.consumeStateValue(hash, 'commentContextHash');
    untracked(() => {
      const answered = this.viewState.consumeStateValue(hash, 'replyTarget');
      if (answered) this.viewState.consumeWish(answered.commentContextHash, 'commentInputFocus');
      if (wantsView || wantsInput) this.host.scrollIntoView({ block: 'nearest' });
      if (wantsInput || wantsReply) this.writeTo(answered);
      if (wanted) void this.seekTo(wanted);
    });
  }

  /**
   * Loads more pages, and then missing replies, until the comment is found. If it doesn't exist,
   * nothing happens.
   */
  private async seekTo(hash: string): Promise<void> {
    const isWanted = () => !this.find(hash) && !this.destroyRef.destroyed;
    const loadMore = () =>
      this.remainingCommentCount() > 0 ? this.nextComments() : this.nextReplies();
    while (isWanted() && (await loadMore()));
    const found = this.find(hash);
    if (!found || this.destroyRef.destroyed) return;
    const highlight = { backgroundColor: ['var(--sl-bg-selected)', 'transparent'] };
    // Highlights the comment without its replies.
    const show = () => this.reveal(found)?.firstElementChild?.animate(highlight, HIGHLIGHT_TIME);
    afterNextRender(show, { injector: this.injector });
  }

  private find(hash: string): CommentView | undefined {
    return flatten(this.thread()).find(({ commentContextHash }) => commentContextHash === hash);
  }

  private reveal({ commentContextHash }: ReplyTarget): Element | null {
    const element = this.elementOf(commentContextHash);
    element?.scrollIntoView({ block: 'nearest' });
    return element;
  }

  /** Follows a comment that others are about to push down, unless the user has scrolled away. */
  private keepInView(hash: string): void {
    const element = this.elementOf(hash);
    if (!element) return;
    const { left, top, width, height } = element.getBoundingClientRect();
    const visible = document.elementFromPoint(left + width / 2, top + height / 2);
    if (!element.contains(visible)) return;
    afterNextRender(() => element.scrollIntoView({ block: 'nearest' }), {
      injector: this.injector,
    });
  }

  private elementOf(hash: string): Element | null {
    return this.host.querySelector(`[data-comment="${CSS.escape(hash)}"]`);
  }
}
