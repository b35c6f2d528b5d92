import { Component, computed } from '@angular/core';
import { format } from 'date-fns';
import { isPollClosed, pollLayoutName } from '#domain/content/poll-state.ts';
import type { ShortPollCardView } from '#generated/content_view';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import { ContentCardsMessages as messages } from '../content-cards-messages.ts';
import { SlMiniCardComponent } from '../parts/sl-mini-card-component.ts';
import { SlPostedInComponent } from '../parts/sl-posted-in-component.ts';
import { ShortCardBase } from './short-card-base.ts';

const dateText = (time: bigint) => format(Number(time), 'yyyy/MM/dd');

function statusOf(poll: ShortPollCardView): string {
  const { timestamp, unpublishTimestamp, closeTimestamp } = poll;
  if (isPollClosed(poll)) return messages.POLL_CLOSED;
  if (timestamp > Date.now()) return messages.POLL_SCHEDULED(dateText(timestamp));
  if (unpublishTimestamp && unpublishTimestamp <= Date.now()) {
    return messages.POLL_UNPUBLISHED(dateText(unpublishTimestamp));
  }
  return closeTimestamp ? messages.POLL_CLOSES(dateText(closeTimestamp)) : messages.POLL_OPEN;
}

@Component({
  selector: 'sl-poll-mini-card',
  imports: [SlMiniCardComponent, SlPostedInComponent],
  template: `
    <sl-mini-card
      wholeTitle
      [class]="'poll-layout-' + layout()"
      [icon]="layout() === 'grid' ? 'sl-grid-view' : 'sl-polls-o'"
      [content]="{ contentHash: content().contentHash, title: content().question }"
      [context]="context()"
    >
      <sl-posted-in [groupHash]="content().ownerGroupHash" />
      <p>{{ summary() }}</p>
    </sl-mini-card>
  `,
})
export class SlPollMiniCardComponent extends ShortCardBase<ShortPollCardView> {
  private readonly now = injectNow(MINUTE);

  protected readonly layout = computed(() => pollLayoutName(this.content().pollLayout));
  protected readonly summary = computed(() => {
    this.now();
    const poll = this.content();
    const answered = poll.hasResponded >= 0 ? [messages.POLL_ANSWERED] : [];
    return [statusOf(poll), messages.VOTES(poll.pollResults?.totalCount), ...answered].join(' · ');
  });
}
