import { Component, computed, input } from '@angular/core';
import type { ShortEventCardView } from '#generated/content_view';
import { getImageUrl } from '#ui/asset/image-url.ts';
import { SafeHtmlDirective } from '#ui/html/safe-html-directive.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { ShortCardBase } from '#app/community/content-cards/components/short-card-base.ts';
import {
  eventDateRangeText,
  eventDayText,
  eventRangeText,
  eventTimeRangeText,
} from '#app/community/event-data/event-date-format.ts';
import { EventCardsMessages } from './event-cards-messages.ts';

@Component({
  selector: 'sl-event-mini-card',
  imports: [SafeHtmlDirective, SlIconComponent, SlTagComponent],
  template: `
    <div class="texts">
      <!-- eslint-disable-next-line @angular-eslint/template/elements-content -- the directive fills it -->
      <h2 [slSafeHtml]="content().title" [markKeywords]="markKeywords()"></h2>
      @if (content().cancelled) {
        <sl-tag color="red">{{ messages.CANCELLED_TAG }}</sl-tag>
      } @else {
        <p>
          @if (dateText(); as text) {
            <span><sl-icon iconName="sl-clock" />{{ text }}</span>
          }
          @if (content().location; as location) {
            <span><sl-icon iconName="sl-location" />{{ location }}</span>
          }
        </p>
      }
    </div>
    @if (imageUrl(); as url) {
      <img alt="" loading="lazy" [src]="url" [style.object-position]="motifSide()" />
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: 0.75rem;
      min-height: 4.6875rem;
      padding: 0.625rem var(--sl-event-mini-card-padding, 1rem);
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-card);
      box-shadow: var(--sl-event-mini-card-shadow, inset 0 0 0 1px var(--sl-border));
      overflow-wrap: anywhere;
    }
    .texts {
      flex: 1;
      min-width: 0;
    }
    h2 {
      font: var(--sl-type-header-xs);
    }
    p {
      --sl-icon-size: 16px;
      display: flex;
      flex-wrap: wrap;
      gap: 0 1rem;
      margin-top: 0.125rem;
      color: var(--sl-text-muted);
    }
    span {
      display: inline-flex;
      align-items: center;
      gap: 0.375rem;
    }
    sl-tag {
      display: inline-flex;
      margin-top: 0.125rem;
    }
    img {
      flex: none;
      width: 5rem;
      height: 3.25rem;
      border-radius: var(--sl-radius-medium);
      object-fit: cover;
      opacity: var(--sl-mini-card-opacity, 1);
    }
    @media (width < 600px) {
      p {
        flex-direction: column;
      }
      img {
        width: 3.5rem;
        height: 3.5rem;
      }
    }
  `,
})
export class SlEventMiniCardComponent extends ShortCardBase<ShortEventCardView> {
  /** Set this to false if the events are listed below their day. */
  readonly showExactDate = input(true);

  protected readonly messages = EventCardsMessages;
  protected readonly imageUrl = computed(() =>
    getImageUrl(this.content().featuredImage, ['cardbanner', 'banner']),
  );
  /** The side of the banner's picture that has to stay visible, which is opposite the headline. */
  protected readonly motifSide = computed(() => {
    const options = this.content().banner?.headlineOptions;
    return options && ['right', 'center', 'left'][options.anchor % 3];
  });
  protected readonly dateText = computed(() => {
    const { startTimestamp: start, endTimestamp: end, allDay } = this.content();
    if (!this.showExactDate()) {
      return allDay
        ? eventRangeText(start, end || start, false, true)
        : eventTimeRangeText(start, end);
    }
    if (!allDay) return eventDateRangeText(start, end);
    const last = end || start;
    return `${eventDayText(start, last, false, true)} ${eventRangeText(start, last, false, true)}`;
  });
}
