/*
 * Shows one of the user's challenges as a row and turns presses into events or, for editing, into
 * navigation. Title, picture, due date and active tag derive directly from the `challengeItem`
 * input. The invitation counts pass through `counts`, a copy that each new item resets and that
 * announcements change in between, so the row needn't wait for the list. Editing loads the
 * content's metadata before it navigates and runs inside `calls`, which also drives the button's
 * loading state.
 */
import { DecimalPipe } from '@angular/common';
import { Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { format } from 'date-fns';
import { isChallengeOpen } from '#domain/challenge/challenge-rules.ts';
import { fromDate } from '#domain/date/proto-date-converters.ts';
import type { ShortChallengeCardView } from '#generated/content_view';
import { getImageUrl } from '#ui/asset/image-url.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { stripHtml } from '#ui/html/sanitize-html.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { ChallengeInvitesService } from '#app/community/challenge-data/challenge-invites-service.ts';
import { ContentBuilderService } from '#app/community/content/content-builder-service.ts';
import { editContextOf } from '#app/community/content/content-kind.ts';
import { ContentMetadataService } from '#app/community/content/content-metadata-service.ts';
import { formatCount } from '#ui/text/format-count.ts';
import { ChallengesMessages } from '../challenges-messages.ts';

/** A row of the user's challenges. */
@Component({
  selector: 'sl-challenges-summary-admin-page-item',
  imports: [DecimalPipe, SlBtnComponent, SlIconComponent, SlTagComponent],
  template: `
    <button type="button" class="title" (click)="opened.emit()">
      @if (imageUrl(); as url) {
        <img alt="" loading="lazy" [src]="url" />
      } @else {
        <span class="picture"><sl-icon iconName="sl-challenges-o" /></span>
      }
      <strong>{{ title() }}</strong>
    </button>
    <span
      >{{ challengeItem().respondedPeopleCount | number
      }}<span class="unit"> {{ messages.RESPONSES }}</span></span
    >
    <span>{{ dueDate() || '—' }}</span>
    <span>
      @if (isActive()) {
        <sl-tag color="green">{{ messages.ACTIVE }}</sl-tag>
      } @else {
        —
      }
    </span>
    <button type="button" class="link" (click)="invitesClick.emit()">{{ invitations() }}</button>
    <sl-btn variant="icon" icon="sl-edit" [loading]="calls.isRunning()" (pressed)="edit()">{{
      messages.EDIT
    }}</sl-btn>
  `,
  styleUrl: './admin-row.css',
})
export class ChallengesSummaryAdminPageItemComponent {
  private readonly builder = inject(ContentBuilderService);
  private readonly metadata = inject(ContentMetadataService);
  protected readonly calls = injectCallRunner();

  /**
   * Picks out the announcements meant for this row and identifies the content to edit.
   */
  readonly challengeContextHash = input.required<string>();
  readonly challengeItem = input.required<ShortChallengeCardView>();
  readonly opened = output();
  readonly invitesClick = output();

  protected readonly messages = ChallengesMessages;
  protected readonly title = computed(() => stripHtml(this.challengeItem().title));
  protected readonly imageUrl = computed(() =>
    getImageUrl(this.challengeItem().featuredImage, ['preview', 'cardbanner']),
  );
  /**
   * The due date is passed on even if it is missing, so the rule for a challenge without one lies
   * in `isChallengeOpen`.
   */
  protected readonly isActive = computed(() => isChallengeOpen(this.challengeItem().dueDate));
  /**
   * Empty without a due date, for which the template shows a dash. The upper case affects only the
   * month, so `Mar` becomes `MAR`.
   */
  protected readonly dueDate = computed(() => {
    const { dueDate } = this.challengeItem();
    return dueDate ? format(fromDate(dueDate), 'MMM d, yyyy').toUpperCase() : '';
  });
  /** The counts of the live list, until `ChallengeInvitesService` announces newer ones. */
  private readonly counts = linkedSignal(() => {
    // Reading the item here makes it the source of the signal, so a new item replaces whatever an
    // announcement has set before.
    const { invitePeopleCount, inviteResponseCount } = this.challengeItem();
    return { invitePeopleCount, inviteResponseCount };
  });
  /**
   * With 12 invited people and 5 responses, the text begins with `5 / 12`. If the number of
   * invited people is 0 or missing, the slash and the total are left out.
   */
  protected readonly invitations = computed(() => {
    const { invitePeopleCount, inviteResponseCount } = this.counts();
    return invitePeopleCount
      ? `${formatCount(inviteResponseCount)} / ${formatCount(invitePeopleCount)} ${ChallengesMessages.RESPONDED}`
      : `${formatCount(inviteResponseCount)} ${ChallengesMessages.INVITED}`;
  });

  constructor() {
    // `takeUntilDestroyed` without an argument needs an injection context, so this belongs in the
    // constructor. Without it, rows that have left the list would still be called. `change` is the
    // announcement without its hash, which therefore doesn't end up in `counts`.
    inject(ChallengeInvitesService)
      .onChallengeInviteSuccess.pipe(takeUntilDestroyed())
      .subscribe(({ challengeContextHash, ...change }) => {
        // Each row hears the announcements for all challenges, so the hash must be compared. The
        // required input can be read in this callback, but has no value yet while the constructor
        // runs.
        if (challengeContextHash === this.challengeContextHash()) {
          // A count that is absent from the announcement keeps its value: 12 invited and 5
          // responses, merged with `invitePeopleCount: 14`, give 14 and 5.
          this.counts.update(counts => ({ ...counts, ...change }));
        }
      });
  }

  protected async edit(): Promise<void> {
    // Read once before the first await, so that the request and the edit context concern the same
    // challenge even if the input changes meanwhile.
    const contentContextHash = this.challengeContextHash();
    await this.calls.run(
      async () => {
        // The type and the content hash come from the metadata, as the row knows only the context
        // hash. If this request fails, the navigation is skipped.
        const metadata = await this.metadata.getContentMetadata({ contentContextHash });
        const context = editContextOf(metadata, contentContextHash);
        await this.builder.navEdit(metadata.typeString, metadata.contentHash, context);
      },
      { failed: ChallengesMessages.EDIT_FAILED, onlyReads: true },
    );
  }
}
