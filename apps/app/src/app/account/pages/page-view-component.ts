import { Component, inject, input, resource } from '@angular/core';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SafeHtmlDirective } from '#ui/html/safe-html-directive.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { PageReaderService } from './page-reader-service.ts';
import { PageViewMessages } from './pages-messages.ts';

/** Shows a page that the backend stores. */
@Component({
  selector: 'sl-page-view',
  imports: [SafeHtmlDirective, SlEmptyStateComponent, SlLoadStatusComponent],
  template: `
    <sl-load-status [source]="page" [failed]="messages.LOAD_FAILED" />
    @if (page.hasValue() && page.value(); as page) {
      <article [slSafeHtml]="page.htmlContent"></article>
    } @else if (page.status() === 'resolved') {
      <sl-empty-state [title]="messages.NOT_FOUND" />
    }
  `,
  styles: `
    :host {
      display: block;
      max-width: 45rem;
      padding: 1.75rem;
      font: var(--sl-type-body-md);
    }
    article {
      display: grid;
      gap: 0.75rem;
    }
    @media (width < 960px) {
      :host {
        padding: 1rem;
      }
    }
  `,
})
export default class PageViewComponent {
  private readonly pages = inject(PageReaderService);

  /** Set by the route. */
  readonly pagePath = input.required<string>();

  protected readonly messages = PageViewMessages;
  protected readonly page = resource({
    params: () => this.pagePath(),
    loader: ({ params }) => this.pages.readPage(params),
  });
}
