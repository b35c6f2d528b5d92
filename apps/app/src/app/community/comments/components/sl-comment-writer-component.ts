import { Component, computed, inject, input, output, viewChild } from '@angular/core';
import type { ReplyTarget } from '#app/community/content/content-view-state-service.ts';
import { mentionHtml } from '#app/community/mentions/mention.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { CommentsMessages } from '../comments-messages.ts';
import { SlCommentInputComponent } from './sl-comment-input-component.ts';

/** The field below a content's comments, which says whom a reply answers. */
@Component({
  selector: 'sl-comment-writer',
  imports: [SlCommentInputComponent],
  template: `
    @let target = replyTarget();
    @if (target) {
      <p>
        <span>{{ messages.REPLYING_TO(target.authorPersonView?.displayName ?? '') }}</span>
        <button type="button" (click)="cancelled.emit()">{{ messages.CANCEL }}</button>
      </p>
    }
    <sl-comment-input
      [contentContext]="target?.commentContextHash ?? contextHash()"
      [parentContext]="contextHash()"
      [placeholder]="target ? messages.REPLY_PLACEHOLDER : messages.PLACEHOLDER"
      [buttonText]="target ? messages.REPLY : messages.POST"
      [commentPrefix]="commentPrefix()"
      (onClearComment)="cleared.emit()"
    />
  `,
  styles: `
    :host {
      display: block;
      flex: none;
      padding: 0.5rem var(--inset);
      border-top: 1px solid var(--sl-border);
      background-color: inherit;
    }
    p {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 0.5rem;
      margin: -0.25rem 0 0.25rem;
      font: var(--sl-type-body-xs);
      color: var(--sl-card-muted, var(--sl-text-muted));
      overflow-wrap: anywhere;
    }
    button {
      flex: none;
      min-height: 1.75rem;
      font: var(--sl-type-label-xs);
      color: var(--sl-card-link, var(--sl-text-link));
    }
  `,
})
export class SlCommentWriterComponent {
  private readonly personHash = inject(AuthInfoService).authPersonHash;
  private readonly field = viewChild.required(SlCommentInputComponent);

  /** The content. */
  readonly contextHash = input.required<string>();
  /** By default, the text is a comment on the content itself. */
  readonly replyTarget = input<ReplyTarget>();
  readonly cancelled = output();
  /** Emits after the text was cleared or posted. */
  readonly cleared = output();

  protected readonly messages = CommentsMessages;
  /** A reply to another reply starts with the name of its author. */
  protected readonly commentPrefix = computed(() => {
    const author = this.replyTarget()?.authorPersonView;
    const isOther = author && author.personHash !== this.personHash();
    return isOther ? mentionHtml(author.personHash, author.displayName) : '';
  });

  focus(): void {
    this.field().focus();
  }
}
