/*
 * Shows a post as a mini card by filling in the shared frame, with its body as the substitute for
 * a missing title.
 */
import { Component, computed } from '@angular/core';
import type { ShortCardView } from '#generated/content_view';
import { keepLineBreaks, stripHtml } from '#ui/html/sanitize-html.ts';
import { SlMiniCardComponent } from '../parts/sl-mini-card-component.ts';
import { ShortCardBase } from '../components/short-card-base.ts';

@Component({
  selector: 'sl-basic-mini-card',
  imports: [SlMiniCardComponent],
  template: `<sl-mini-card
    showActions
    icon="sl-file"
    [text]="bodyText()"
    [content]="content()"
    [context]="context()"
  />`,
})
export class SlBasicMiniCardComponent extends ShortCardBase<ShortCardView> {
  /**
   * The order matters: once `stripHtml` has removed the tags, no markup is left from which to keep
   * the breaks.
   */
  protected readonly bodyText = computed(() => stripHtml(keepLineBreaks(this.content().body)));
}
