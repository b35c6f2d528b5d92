import { Directive, TemplateRef, booleanAttribute, effect, inject, input } from '@angular/core';
import {
  PortalLayoutSection,
  PortalLayoutService,
} from '#app/shell/portal/portal-layout-service.ts';
import { GlobalSearchConfig } from './global-search-config.ts';
import { GlobalSearchService } from './global-search-service.ts';

/**
 * Gives a page the header's search, with its own label and results:
 * `<ng-template slSearchArea #area="slSearchArea" placeholder="…">{{ area.query() }}</ng-template>`.
 */
@Directive({ selector: 'ng-template[slSearchArea]', exportAs: 'slSearchArea' })
export class SearchAreaDirective {
  private readonly search = inject(GlobalSearchService);

  readonly placeholder = input<string>(GlobalSearchConfig.INPUT_LABEL);
  /** Gives the results the width of a page. By default they are as narrow as a feed. */
  readonly wide = input(false, { transform: booleanAttribute });
  readonly query = this.search.value;

  constructor() {
    const portal = inject(PortalLayoutService);
    const results = inject<TemplateRef<unknown>>(TemplateRef);
    effect(onCleanup => onCleanup(portal.setContent(PortalLayoutSection.SEARCH, results)));
    effect(onCleanup => {
      onCleanup(this.search.addSearchArea({ label: this.placeholder(), isWide: this.wide() }));
    });
  }
}
