/*
 * Turns the raw history of an item into display rows and draws them as a list that can be
 * expanded. The `entries` computed does the work: it cuts the history, looks up labels and
 * reasons, formats times and separates flagged words from flagged pictures. The template only
 * prints the result and leaves out empty parts. The `showsAll` signal is the sole local state, and
 * toggling it recomputes the rows.
 */
import { Component, computed, input, output, signal } from '@angular/core';
import { format } from 'date-fns';
import { ModerationStatus } from '#domain/moderation/moderation-status.ts';
import { moderationReasonText } from '#domain/moderation/moderation-reason.ts';
import type {
  DetailedModerationResult_ContentHistory as HistoryEntry,
  DetailedModerationResult_Pair as Tag,
} from '#generated/moderation';
import { ModerationMessages } from '../moderation-messages.ts';
import { lookOf } from './moderation-status-looks.ts';

/**
 * With two entries there is no button; with three, the first two are shown and the button offers
 * all 3.
 */
const SHOWN_AT_FIRST = 2;

const tagsText = (tags: readonly Tag[]) => tags.map(({ key }) => key).join(', ');

/** Shows who reported, blocked, resolved or published an item, with the reasons. */
@Component({
  selector: 'sl-moderation-history',
  template: `
    <ol>
      @for (entry of entries(); track $index) {
        <li>
          <p>
            <strong>{{ entry.kind }}</strong>{{ messages.BY }}{{ entry.person }}
          </p>
          @if (entry.reason; as reason) {
            <p>{{ messages.REASON(reason) }}</p>
          }
          @if (entry.words; as words) {
            <p>{{ messages.WORDS(words) }}</p>
          }
          @for (picture of entry.pictures; track $index) {
            <button type="button" (click)="openImages.emit(picture.index)">
              {{ messages.PICTURE(picture.index) }} {{ picture.tags }}
            </button>
          }
          <time>{{ entry.time }}</time>
        </li>
      }
    </ol>
    @if (isLong()) {
      <button type="button" [attr.aria-expanded]="showsAll()" (click)="showsAll.set(!showsAll())">
        {{ showsAll() ? messages.SHORT_HISTORY : messages.WHOLE_HISTORY(history().length) }}
      </button>
    }
  `,
  styles: `
    :host {
      display: block;
      font: var(--sl-type-body-sm);
    }
    ol {
      display: grid;
      gap: 0.625rem;
      margin: 0;
      padding: 0;
      list-style: none;
    }
    li {
      padding-left: 0.75rem;
      border-left: 2px solid var(--sl-border);
    }
    p {
      margin: 0;
    }
    time {
      display: block;
      font: var(--sl-type-body-xs);
      color: var(--sl-text-muted);
    }
    button {
      min-height: 1.75rem;
      font: var(--sl-type-label-sm);
      color: var(--sl-text-link);
      text-align: start;
    }
    @media (pointer: coarse) {
      button {
        min-height: 2.75rem;
      }
    }
    ol + button {
      margin-top: 0.5rem;
    }
  `,
})
export class ModerationHistoryComponent {
  readonly history = input.required<readonly HistoryEntry[]>();
  readonly dateFormat = input.required<string>();
  /** Emits the picture's index in its content. */
  readonly openImages = output<number>();

  protected readonly messages = ModerationMessages;
  protected readonly showsAll = signal(false);
  protected readonly isLong = computed(() => this.history().length > SHOWN_AT_FIRST);
  /**
   * Entries keep the order in which they arrive. A reason index of 0 counts as a real reason only
   * for a reported entry; for other statuses it is falsy and hides the line. A detail with a
   * `fileurl` is a picture and any other detail holds words, so no tag appears in both places.
   * Each picture keeps its own `index` because filtering shifts the array positions, and
   * `openImages` must emit the original one.
   */
  protected readonly entries = computed(() =>
    this.history()
      .slice(0, this.showsAll() ? undefined : SHOWN_AT_FIRST)
      .map(({ status, personDisplayName, reasonindex, timestamp, details }) => ({
        kind: lookOf(status).label,
        person: personDisplayName || ModerationMessages.AUTOMATIC,
        reason:
          (reasonindex || status === ModerationStatus.REPORTED) &&
          moderationReasonText(reasonindex).short,
        time: format(Number(timestamp), this.dateFormat()),
        words: tagsText(details.flatMap(({ tags, fileurl }) => (fileurl ? [] : tags))),
        pictures: details
          .filter(({ fileurl }) => fileurl)
          .map(({ index, tags, imageTags }) => ({
            index,
            tags: tagsText([...imageTags, ...tags]),
          })),
      })),
  );
}
