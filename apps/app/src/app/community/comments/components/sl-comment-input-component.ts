import {
  Component,
  afterRenderEffect,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { stripHtml } from '#ui/html/sanitize-html.ts';
import { SlTextareaComponent } from '#ui/rich-text/sl-textarea-component.ts';
import { MentionableDirective } from '#app/community/mentions/components/mentionable-directive.ts';
import { SlPersonAvatarComponent } from '#app/session/person-avatar/sl-person-avatar-component.ts';
import { CommentDraftService } from '../comment-draft-service.ts';
import { CommentsMessages } from '../comments-messages.ts';

/** The field for a comment or a reply. Every change is saved as the draft for its target. */
@Component({
  selector: 'sl-comment-input',
  imports: [MentionableDirective, SlBtnComponent, SlPersonAvatarComponent, SlTextareaComponent],
  template: `
    @if (mayBePosted()) {
      <p role="status">{{ messages.MAY_BE_POSTED }}</p>
    }
    <sl-person-avatar noDisplayName borderless />
    <sl-textarea
      allowedTags="sl-mention"
      slMentionable2="above"
      [placeholder]="placeholder()"
      [disabled]="isSending()"
      [value]="commentText()"
      (valueChange)="save($event)"
      (keydown.control.enter)="submit($event)"
      (keydown.meta.enter)="submit($event)"
    >
      @if (commentText()) {
        <sl-btn
          variant="icon-secondary"
          size="xsmall"
          icon="close-thin"
          [disabled]="isSending()"
          (pressed)="clearCommentText()"
          >{{ messages.CLEAR }}</sl-btn
        >
      }
    </sl-textarea>
    <sl-btn
      variant="outlined"
      size="large"
      [disabled]="!canSubmit()"
      [loading]="isSending()"
      (pressed)="submit()"
      >{{ buttonText() }}</sl-btn
    >
  `,
  styles: `
    :host {
      --sl-avatar-size: 2rem;
      display: flex;
      flex-wrap: wrap;
      align-items: end;
      gap: 0.5rem;
    }
    p {
      flex-basis: 100%;
      margin: 0;
      font: var(--sl-type-body-sm);
    }
    sl-person-avatar {
      height: 3rem;
    }
    sl-textarea {
      flex: 1;
      min-width: 0;
    }
    sl-textarea ::ng-deep .textarea {
      max-height: 25dvh;
      overflow: auto;
    }
    /* Large text needs the full width while the user writes. */
    @media (width < 320px) {
      :host {
        justify-content: end;
      }
      sl-person-avatar {
        display: none;
      }
      sl-textarea:has(sl-btn) {
        flex-basis: 100%;
      }
    }
  `,
})
export class SlCommentInputComponent {
  private readonly drafts = inject(CommentDraftService);
  private readonly field = viewChild.required(SlTextareaComponent);

  /** The target of the comment: the content, or the comment being answered. */
  readonly contentContext = input.required<string>();
  /** For a reply, the content to which the thread belongs. */
  readonly parentContext = input('');
  readonly placeholder = input<string>(CommentsMessages.PLACEHOLDER);
  readonly buttonText = input<string>(CommentsMessages.POST);
  /** The initial HTML of a new draft. */
  readonly commentPrefix = input('');
  /** Emits the target after its text was cleared or posted. */
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix -- named like the content events
  readonly onClearComment = output<string>();

  protected readonly messages = CommentsMessages;
  private readonly calls = injectCallRunner();
  protected readonly isSending = computed(() => this.drafts.isSending(this.contentContext()));

  private readonly isDraftRead = computed(() => this.drafts.isRead(this.contentContext()));
  private readonly stored = computed(() => this.drafts.textOf(this.contentContext()));
  /** A reply's prefix appears together with the focus, or people would type on without it. */
  protected readonly commentText = linkedSignal(() => {
    const prefix = this.isDraftRead() && this.commentPrefix();
    return this.stored() || (prefix ? `${prefix} ` : '');
  });
  protected readonly canSubmit = computed(() => {
    const typed = stripHtml(this.commentText()).trim();
    return !!typed && typed !== stripHtml(this.commentPrefix());
  });
  protected readonly mayBePosted = computed(() => this.drafts.mayBePosted(this.contentContext()));
  private readonly wantsFocus = signal(false);

  constructor() {
    effect(() => {
      if (!this.isDraftRead()) void this.drafts.getDraft(this.contentContext());
    });
    afterRenderEffect({
      // After the field has written its text, so that the caret follows it.
      read: () => {
        const field = this.field();
        if (!this.wantsFocus() || !this.isDraftRead() || this.isSending()) return;
        untracked(() => {
          this.wantsFocus.set(false);
          field.focusEnd();
        });
      },
    });
  }

  /** Focuses the field when the draft has loaded. */
  focus(): void {
    this.wantsFocus.set(true);
  }

  protected save(text: string): void {
    this.drafts.saveToDraft(this.contentContext(), { text });
    // Otherwise the prefix would come back as soon as the user has deleted everything.
    this.commentText.set(text);
  }

  protected clearCommentText(): void {
    void this.drafts.clearDraft(this.contentContext());
    this.empty();
    this.focus();
  }

  protected async submit(event?: Event): Promise<void> {
    event?.preventDefault();
    if (!this.canSubmit() || this.isSending()) return;
    const target = this.contentContext();
    const isPosted = await this.calls.run(
      () => this.drafts.submitDraft(target, this.parentContext(), () => this.focus()),
      { failed: CommentsMessages.POST_FAILED, retry: false },
    );
    // The user may be answering another comment by now, whose draft must stay.
    if (isPosted && target === this.contentContext()) this.empty();
    // The field lost the focus when it was disabled.
    if (event || !isPosted) this.focus();
  }

  private empty(): void {
    // Another tab may have begun the next comment.
    this.commentText.set(this.stored());
    this.onClearComment.emit(this.contentContext());
  }
}
