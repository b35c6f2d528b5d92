/*
 * Presents one response in the common frame of long cards, with its picture, its byline and a
 * footer for the approval state. The response lacks some fields that the frame and the byline use,
 * so view adds them from the challenge, along with the latest counts. The frame then reads this
 * merged view instead of the raw content. Approving and declining isn't done here: the events of
 * the buttons go on to the parent through the outputs.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { ChallengeApprovalState, ChallengeType } from '#domain/challenge/challenge-values.ts';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import type { ChallengeResponseCard } from '#generated/challenge';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { CardUpdatesService } from '#app/community/content/card-updates-service.ts';
import { ChallengeDataMessages } from '#app/community/challenge-data/challenge-data-messages.ts';
import { SlChallengeApprovalControlsComponent } from '#app/community/challenge-data/components/sl-challenge-approval-controls-component.ts';
import { UgcLinksContentDirective } from '#app/community/link-previews/components/ugc-links-content-directive.ts';
import type { CardView } from '../card-view.ts';
import { LongCardBase } from '../components/long-card-base.ts';
import { SlLongCardBaseComponent } from '../components/sl-long-card-base-component.ts';
import { SlContentBylineComponent } from '../parts/sl-content-byline-component.ts';
import { SlResponsePictureComponent } from './sl-response-picture-component.ts';

/**
 * A response with its likes and comments. People who may approve it also get the buttons for that.
 */
@Component({
  selector: 'sl-challenge-response-long-card',
  imports: [
    SlChallengeApprovalControlsComponent,
    SlContentBylineComponent,
    SlLongCardBaseComponent,
    SlResponsePictureComponent,
    SlTagComponent,
    UgcLinksContentDirective,
  ],
  template: `
    <sl-long-card-base [component]="frame">
      <sl-response-picture [response]="content()" />
      <sl-content-byline [content]="view()" [context]="contextHash()" />
      @if (!isText()) {
        <div class="rich-text" [ugcLinksContent]="content().body"></div>
      }
    </sl-long-card-base>
    @if (state(); as state) {
      <footer>
        <sl-tag [color]="tagColor()">{{ state }}</sl-tag>
        @if (showApproval()) {
          <sl-challenge-approval-controls
            isMain
            [currentState]="content().approved"
            [contextHash]="contextHash()"
            (approved)="approved.emit($event)"
            (declined)="declined.emit($event)"
          />
        }
      </footer>
    }
  `,
  styles: `
    :host {
      container: content-view / inline-size;
      display: grid;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-raised);
      overflow: clip;
    }
    sl-long-card-base {
      --padding: 1rem;
      min-height: 0;
    }
    /* Keeps the comment field above the approval buttons. */
    sl-long-card-base:has(+ footer) {
      --comment-input-bottom: 4rem;
    }
    footer {
      position: sticky;
      bottom: 0;
      z-index: 1;
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: space-between;
      gap: 0.5rem;
      padding: 0.75rem 1rem;
      border-top: 1px solid var(--sl-border);
      background: var(--sl-bg-raised);
    }
  `,
})
export class SlChallengeResponseLongCardComponent extends LongCardBase<ChallengeResponseCard> {
  private readonly updates = inject(CardUpdatesService);

  /**
   * Controls the buttons, and also whether the state of an approved response is shown at all.
   */
  readonly showApproval = input(false);
  /** The view of the challenge, which determines who may comment. */
  readonly challenge = input<CardView>();
  /**
   * Relays the value from the approval controls unchanged, as declined does.
   */
  readonly approved = output<string>();
  readonly declined = output<string>();

  /**
   * The picture already contains the body of a written answer, so the template omits the separate
   * text for it.
   */
  protected readonly isText = computed(() => this.content().type === ChallengeType.TEXT);
  protected readonly view = computed(() => {
    const { publishDate } = this.content();
    // Both are undefined as long as no challenge is given.
    const { allowedCommentingRoleTypes, commentsAllowed } = this.challenge() ?? {};
    // The order matters: the properties after the spread replace fields of the same name in the
    // response. So the rules for commenting and the owner group come from the challenge, and the
    // timestamp is the publish date in milliseconds as a bigint, or 0n without a date.
    return {
      // The counts may have changed since the list has loaded the response.
      ...this.updates.apply(this.contextHash(), this.content()),
      timestamp: BigInt(publishDate ? fromDateTime(publishDate).getTime() : 0),
      allowedCommentingRoleTypes,
      commentsAllowed,
      ownerGroupHash: this.challenge()?.ownerGroupHash,
    };
  });
  /**
   * Takes the place of this component as the source of the frame, with the merged view as its
   * content. The view is passed as a signal, so the frame sees later changes of the counts. Fields
   * are initialized in order, so this one has to stay below view.
   */
  protected readonly frame = {
    contextHash: this.contextHash,
    actionsDisabled: this.actionsDisabled,
    content: this.view,
  };
  /** People who can't approve responses don't need to see that this one was approved. */
  protected readonly state = computed(() => {
    const { approved } = this.content();
    // An empty text removes the whole footer, which would have no buttons in this case.
    if (approved === ChallengeApprovalState.APPROVED && !this.showApproval()) return '';
    // The cast permits a lookup with any string. A state without a text gives an empty one, and
    // thus no footer.
    return (ChallengeDataMessages.STATES as Readonly<Record<string, string>>)[approved] ?? '';
  });
  /**
   * Yellow covers every state other than approved and denied.
   */
  protected readonly tagColor = computed(() => {
    const { approved } = this.content();
    if (approved === ChallengeApprovalState.APPROVED) return 'green';
    return approved === ChallengeApprovalState.DENIED ? 'red' : 'yellow';
  });
}
