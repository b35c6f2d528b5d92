import { Service, computed, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { catchTyping } from '#ui/focus/catch-typing.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { NavigationService } from '#app/shell/navigation/navigation-service.ts';
import {
  GLOBAL_SEARCH_SCOPES,
  GlobalSearchConfig,
  GlobalSearchScope,
} from './global-search-config.ts';

interface SearchArea {
  readonly label: string;
  readonly isWide: boolean;
}

/** The search above a page. Results follow `value`, the search text. */
@Service()
export class GlobalSearchService {
  private readonly navigation = inject(NavigationService);
  private readonly router = inject(Router);
  private readonly text = signal('');

  private readonly areas = signal<readonly SearchArea[]>([]);

  readonly value = this.text.asReadonly();
  /** The search area that the page brings. If there are several, the newest one counts. */
  readonly area = computed(() => this.areas().at(-1));
  /** Where the search of the current page looks. Undefined if the page has no search for this user. */
  readonly scope = computed(() => {
    if (this.area()) return GlobalSearchScope.AREA;
    const scope = this.navigation.currentRouteConfig()?.data?.['searchScope'] as
      GlobalSearchScope | undefined;
    const requiredPage = scope && GLOBAL_SEARCH_SCOPES[scope].requiredPage;
    return requiredPage && !this.navigation.canOpen(requiredPage) ? undefined : scope;
  });

  /** Returns the function that removes the area again. */
  addSearchArea(area: SearchArea): () => void {
    this.areas.update(areas => [...areas, area]);
    return () => this.areas.update(areas => areas.filter(one => one !== area));
  }

  setValue(value: string): void {
    this.text.set(value);
  }

  async open(scope: GlobalSearchScope, value = ''): Promise<void> {
    if (value) this.setValue(value);
    const opening = this.show(scope, value);
    await (value ? opening : catchTyping('search', opening));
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
