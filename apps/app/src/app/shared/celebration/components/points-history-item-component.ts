/*
 * Renders one entry of the points history as a card with its icon, amount, day and reason. The
 * parent passes the entry in, and the template passes its type on to the icon, which picks the
 * look. The reason is clipped first and then handed to the directive that renders it as HTML. The
 * day is computed from the entry, so it follows when the entry is replaced.
 */
import { DecimalPipe } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { format } from 'date-fns';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import type { PointsHistoryItem } from '#generated/points';
import { SafeHtmlDirective } from '#ui/html/safe-html-directive.ts';
import { TextClipperPipe } from '#ui/html/text-clipper-pipe.ts';
import { CelebrationMessages } from '../celebration.ts';
import { PointsHistoryIconComponent } from './points-history-icon-component.ts';

/** One row of a person's points history. */
@Component({
  selector: 'sl-points-history-item',
  imports: [DecimalPipe, PointsHistoryIconComponent, SafeHtmlDirective, TextClipperPipe],
  template: `
    @if (item(); as item) {
      <article>
        <sl-points-history-icon [type]="item.type" />
        <div class="text">
          <header>
            @if (item.points) {
              <b class="header-xs"
                >{{ item.points | number }}
                {{ item.points === 1 ? messages.POINT : messages.POINTS }}</b
              >
            }
            <span class="body-xs-secondary">{{ day() }}</span>
          </header>
          <div class="reason" [slSafeHtml]="item.reason | slTextClipper"></div>
        </div>
      </article>
    }
  `,
  styles: `
    :host {
      display: block;
      padding-bottom: 12px;
    }
    article {
      display: flex;
      min-height: 92px;
      overflow: hidden;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-card);
    }
    sl-points-history-icon {
      flex: 0 0 114px;
    }
    .text {
      flex: 1;
      min-width: 0;
      padding: 0.75rem 1rem;
    }
    header {
      display: flex;
      align-items: baseline;
      gap: 0.5rem;
    }
    span {
      margin-left: auto;
    }
    .reason {
      overflow: hidden;
      text-overflow: ellipsis;
    }
  `,
})
export class PointsHistoryItemComponent {
  /**
   * Until it is set, the row renders no card. Only these four fields are needed, so a caller can
   * pass a partial record.
   */
  readonly item = input<Pick<PointsHistoryItem, 'type' | 'points' | 'reason' | 'date'>>();

  /**
   * The singular applies to exactly 1, so -1 takes the plural. An entry with 0 points shows no
   * amount.
   */
  protected readonly messages = CelebrationMessages;
  /**
   * An entry without a date gives an empty text, so that `format` is never called without a date.
   */
  protected readonly day = computed(() => {
    const date = this.item()?.date;
    return date ? format(fromDateTime(date), 'MMM d, yyyy') : '';
  });
}
