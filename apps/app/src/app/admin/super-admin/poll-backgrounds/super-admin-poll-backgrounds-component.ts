/*
 * Lists the poll backgrounds in a streamed grid with two filter checkboxes. The checkboxes feed a
 * computed filter, and a change to it gives the scroller a new search request. Adding or opening a
 * background navigates to the editor in the overlay outlet. The list and the service share a
 * stream name, through which a finished change in the editor reloads the grid.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import type { PollStyle } from '#generated/poll_style';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FormCheckboxComponent } from '#ui/checkbox/form-checkbox-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { SlStreamScrollerComponent } from '#ui/list/sl-stream-scroller-component.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { SlPollStylePreviewComponent } from '#ui/poll-style-preview/sl-poll-style-preview-component.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { PollBackgroundMessages } from './poll-background-messages.ts';
import { POLL_BACKGROUNDS, PollBackgroundService } from './poll-background-service.ts';

/** All backgrounds for polls. Each opens its editor. */
@Component({
  selector: 'sl-sa-poll-backgrounds',
  imports: [
    FormCheckboxComponent,
    RouterLink,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlPollStylePreviewComponent,
    SlStreamItemDirective,
    SlStreamScrollerComponent,
    SlTagComponent,
  ],
  template: `
    <div class="toolbar">
      <h2 class="header-md">{{ messages.TITLE }}</h2>
      <sl-form-checkbox [(checked)]="onlyArchived">{{ messages.ARCHIVED_ONLY }}</sl-form-checkbox>
      <sl-form-checkbox [(checked)]="onlyAdmin">{{ messages.ADMIN_ONLY }}</sl-form-checkbox>
      <div class="page-actions">
        <sl-btn icon="sl-add" (pressed)="add()">{{ messages.ADD }}</sl-btn>
      </div>
    </div>
    <sl-stream-scroller
      grid
      rpcStream="search"
      rpcControl="searchControl"
      [slStreamControl]="streamName"
      [service]="library"
      [filter]="filter()"
    >
      <ng-template let-style [slStreamItem]="library.search">
        <a
          class="background"
          [class.archived]="style.archived"
          [attr.aria-label]="[messages.OPEN(style.pollStyleId), ...marksOf(style)].join(', ')"
          [routerLink]="style.pollStyleId ? editorLink(style.pollStyleId) : null"
        >
          <sl-poll-style-preview [pollStyle]="style" />
          <span class="marks">
            @for (mark of marksOf(style); track mark) {
              <sl-tag>{{ mark }}</sl-tag>
            }
          </span>
        </a>
      </ng-template>
      <sl-empty-state sl-stream-empty [title]="messages.EMPTY" />
    </sl-stream-scroller>
  `,
  styleUrl: '../library-page.css',
})
export class SuperAdminPollBackgroundsComponent {
  private readonly router = inject(Router);

  protected readonly messages = PollBackgroundMessages;
  /**
   * Must be the name that the service restarts. With another name the grid would keep showing old
   * entries after a change.
   */
  protected readonly streamName = POLL_BACKGROUNDS;
  /**
   * The template uses it twice: as the source of the stream, and through its search method as the
   * type of each item.
   */
  protected readonly library = inject(PollBackgroundService).library;
  protected readonly onlyArchived = signal(false);
  protected readonly onlyAdmin = signal(false);
  /**
   * Both flags are sent even when they are off, and both can be on together.
   */
  protected readonly filter = computed(() => ({
    archived: this.onlyArchived(),
    adminOnly: this.onlyAdmin(),
  }));

  /**
   * Without an argument the link leads to the blank editor; with 7 it ends in 'poll-style',
   * 'editor', 7. Only the overlay outlet is named, so the page beneath stays open. The template
   * gives a style without an ID no link at all.
   */
  protected readonly editorLink = (...pollStyleId: number[]) => [
    '/',
    { outlets: { [OverlayOutlet.OVERLAY]: ['poll-style', 'editor', ...pollStyleId] } },
  ];

  /** Returns the labels for backgrounds that aren't offered to everybody. */
  protected marksOf({ archived, adminOnly }: PollStyle): string[] {
    // A background that is archived and reserved gets both labels, in that order. One that is
    // neither gets an empty list, so it shows no tags and its accessible name is just the opening
    // text.
    const { ARCHIVED, SUPER_ADMIN } = PollBackgroundMessages;
    return [...(archived ? [ARCHIVED] : []), ...(adminOnly ? [SUPER_ADMIN] : [])];
  }

  /**
   * Opens the editor without an ID, which makes it start a new background.
   */
  protected add(): void {
    void this.router.navigate(this.editorLink());
  }
}
