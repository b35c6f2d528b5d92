/*
 * Streams search results for a query into a scrolling list of feed items. The inputs are combined
 * into one filter, which the scroller receives together with the client whose `search` stream it
 * is told to use. Each result is drawn as a feed item under its item id. Without a query the
 * scroller isn't created at all, so neither the results nor the empty text appear.
 */
import { Component, computed, inject, input } from '@angular/core';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { SlStreamScrollerComponent } from '#ui/list/sl-stream-scroller-component.ts';
import { SlContentFeedItemComponent } from '#app/community/content-cards/components/sl-content-feed-item-component.ts';
import { GlobalSearchConfig } from '#app/shell/search/global-search-config.ts';
import { ContentSearchService } from '../content-search-service.ts';

const ContentSearchMessages = { NO_RESULTS: 'No results', END: 'End of results' } as const;

/**
 * Shows the content that matches a query, with the words highlighted. An empty query shows nothing.
 */
@Component({
  selector: 'sl-search-content',
  imports: [SlContentFeedItemComponent, SlStreamItemDirective, SlStreamScrollerComponent],
  template: `
    @if (filter().query) {
      <sl-stream-scroller
        rpcStream="search"
        rpcControl="searchControl"
        clearOnRestart
        [service]="client"
        [filter]="filter()"
      >
        <ng-template [slStreamItem]="client.search" let-result let-id="itemId">
          <sl-content-feed-item
            [content]="result.item.value"
            [context]="id"
            [markKeywords]="query()"
          />
        </ng-template>
        <p sl-stream-empty role="status">
          {{ noResultsText() }}<br />{{ config.NO_RESULTS_SUBTITLE }}
        </p>
        <p sl-stream-front-exhausted>{{ messages.END }}</p>
      </sl-stream-scroller>
    }
  `,
  styles: `
    :host {
      --feed-item-margin-vert: 0.375rem;
      display: block;
    }
    p {
      margin: 1.5rem 0;
      color: var(--sl-text-muted);
      text-align: center;
    }
  `,
})
export class SlSearchContentComponent {
  protected readonly client = inject(ContentSearchService).client;

  /**
   * Used in two forms: trimmed in the filter, but as typed for marking the keywords.
   */
  readonly query = input('');
  /** The type of content, such as "EVENT" or "POLL". Empty for all types. */
  readonly contentType = input('');
  readonly groupHashes = input('');
  readonly noResultsText = input<string>(ContentSearchMessages.NO_RESULTS);

  protected readonly config = GlobalSearchConfig;
  protected readonly messages = ContentSearchMessages;
  /**
   * Trimming here makes a query of only spaces count as empty, since the template tests this
   * value. A change to any of the three inputs yields a new filter object.
   */
  protected readonly filter = computed(() => ({
    query: this.query().trim(),
    contentType: this.contentType(),
    groupHashes: this.groupHashes(),
  }));
}
