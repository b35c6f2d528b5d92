import { Service, computed, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { NavigationService } from '#app/shell/navigation/navigation-service.ts';
import { GlobalSearchConfig, GlobalSearchScope } from './global-search-config.ts';

/** The search above a page. Results follow `value`, the search text. */
@Service()
export class GlobalSearchService {
  private readonly navigation = inject(NavigationService);
  private readonly router = inject(Router);
  private readonly text = signal('');

  private readonly areas = signal<readonly { readonly label: string }[]>([]);

  readonly value = this.text.asReadonly();
  /** The field's label while a search area is on the page. The newest area wins. */
  readonly areaLabel = computed(() => this.areas().at(-1)?.label);
  /** Where the search of the current page looks. Undefined if the page has no search. */
  readonly scope = computed(() =>
    this.areas().length
      ? GlobalSearchScope.AREA
      : (this.navigation.currentRouteConfig()?.data?.['searchScope'] as
          GlobalSearchScope | undefined),
  );

  /** Returns the function that removes the area again. */
  addSearchArea(label: string): () => void {
    const area = { label };
    this.areas.update(areas => [...areas, area]);
    return () => this.areas.update(areas => areas.filter(one => one !== area));
  }

  setValue(value: string): void {
    this.text.set(value);
  }

  async open(scope: GlobalSearchScope, value = ''): Promise<void> {
    if (value) this.setValue(value);
    await this.show(scope, value);
  }

  async close(): Promise<void> {
    this.setValue('');
    await this.show(null, '');
  }

  /** Keeps the part of the URL that belongs to the page below. */
  private show(scope: GlobalSearchScope | null, value: string): Promise<boolean> {
    return this.router.navigate(['/', { outlets: { [OverlayOutlet.SEARCH]: scope && [scope] } }], {
      queryParams: { [GlobalSearchConfig.QUERY]: value || null },
      queryParamsHandling: 'merge',
    });
  }
}
