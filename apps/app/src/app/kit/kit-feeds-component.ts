import { Component } from '@angular/core';
import { SlPagedScrollerComponent } from '#ui/list/sl-paged-scroller-component.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { createPagedDataSource } from '#ui/list/create-paged-data-source.ts';
import {
  SlStreamSwipeStackComponent,
  SlStreamSwipeStackLoadingDirective,
} from '#ui/swipe/sl-stream-swipe-stack-component.ts';
import { SlSwipeContainerComponent } from '#ui/swipe/sl-swipe-container-component.ts';

@Component({
  selector: 'sl-kit-feeds',
  imports: [
    SlPagedScrollerComponent,
    SlStreamItemDirective,
    SlStreamSwipeStackComponent,
    SlStreamSwipeStackLoadingDirective,
    SlSwipeContainerComponent,
  ],
  template: `
    <sl-paged-scroller class="row" horizontal [dataSource]="posts">
      <ng-template [slStreamItem]="posts" let-post
        ><p class="card">{{ post }}</p></ng-template
      >
    </sl-paged-scroller>
    <sl-paged-scroller [dataSource]="refused">
      <ng-template slStreamItem />
    </sl-paged-scroller>
    <sl-stream-swipe-stack [dataSource]="posts">
      <ng-template [slStreamItem]="posts" let-post
        ><p class="card">{{ post }}</p></ng-template
      >
      <p *slStreamSwipeStackLoading class="card">On its way</p>
    </sl-stream-swipe-stack>
    <sl-swipe-container [spaceBetween]="20">
      <p class="card">First slide</p>
      <p class="card">Second slide</p>
    </sl-swipe-container>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 1rem;
    }
    .card {
      min-width: 9rem;
      padding: 1.5rem;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-card);
    }
  `,
})
export class KitFeedsComponent {
  protected readonly refused = createPagedDataSource({
    filter: undefined,
    fetch: () => Promise.reject(new Error('A sample')),
  });
  protected readonly posts = createPagedDataSource({
    filter: undefined,
    fetch: ({ offset, limit }) => {
      const numbers = Array.from({ length: limit }, (_, index) => offset + index + 1);
      return Promise.resolve(numbers.map(n => ({ itemId: `${n}`, item: `Post ${n}` })));
    },
  });
}
