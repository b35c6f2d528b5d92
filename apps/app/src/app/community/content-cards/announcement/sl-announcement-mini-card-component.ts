/*
 * Condenses an announcement into an icon and a plain text for the mini card.
 */
import { Component, computed } from '@angular/core';
import type { ShortAnnouncementCardView } from '#generated/content_view';
import { keepLineBreaks, stripHtml } from '#ui/html/sanitize-html.ts';
import { SlMiniCardComponent } from '../parts/sl-mini-card-component.ts';
import { ShortCardBase } from '../components/short-card-base.ts';

@Component({
  selector: 'sl-announcement-mini-card',
  imports: [SlMiniCardComponent],
  template: `<sl-mini-card
    icon="announcement"
    [text]="bodyText()"
    [content]="content()"
    [context]="context()"
  />`,
})
export class SlAnnouncementMiniCardComponent extends ShortCardBase<ShortAnnouncementCardView> {
  /**
   * keepLineBreaks() has to see the HTML before stripHtml() reduces it to text, so the order of
   * the calls matters.
   */
  protected readonly bodyText = computed(() => stripHtml(keepLineBreaks(this.content().body)));
}
