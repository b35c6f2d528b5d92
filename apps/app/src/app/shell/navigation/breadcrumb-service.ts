import { Service, signal } from '@angular/core';
import type { Breadcrumb } from './secondary-navigation-item.ts';

/** The way to the page that is shown. A page that sets it resets it when it goes. */
@Service()
export class BreadcrumbService {
  readonly breadcrumb = signal<readonly Breadcrumb[]>([]);

  setBreadcrumb(breadcrumb: readonly Breadcrumb[]): void {
    this.breadcrumb.set(breadcrumb);
  }

  resetBreadcrumb(): void {
    this.breadcrumb.set([]);
  }
}
