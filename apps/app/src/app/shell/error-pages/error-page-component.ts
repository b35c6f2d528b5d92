/*
 * Shows one entry of `ErrorPages`, picked by the configured path of the route that loaded the
 * component. One component can therefore serve all the error routes, and they differ only in their
 * data.
 */
import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ErrorPages } from './error-pages.ts';

/** Explains why a page can't be shown. */
@Component({
  selector: 'sl-layout-error-page',
  template: `
    @if (page) {
      <h2 class="font-weight-900">{{ page.title }}</h2>
      <img alt="" [src]="page.image" />
      <p class="header-md">{{ page.quote }}</p>
      <p>{{ page.description }}</p>
    }
  `,
  styles: `
    :host {
      display: grid;
      place-content: center;
      justify-items: center;
      gap: 0.5rem;
      min-height: 100%;
      padding: 1.5rem;
      text-align: center;
    }
    h2 {
      font: var(--sl-type-header-xxl);
      color: var(--sl-primary);
    }
    img {
      width: min(20rem, 100%);
      margin: 1rem 0 1.5rem;
    }
    p:last-child {
      color: var(--sl-text-muted);
    }
  `,
})
export default class ErrorPageComponent {
  protected readonly page = ErrorPages[inject(ActivatedRoute).snapshot.routeConfig?.path ?? ''];
}
