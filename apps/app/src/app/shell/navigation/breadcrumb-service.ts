import { Service, signal } from '@angular/core';
import type { Breadcrumb } from './secondary-navigation-item.ts';

/** The breadcrumbs of the current page. A page that sets them resets them when it closes. */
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
