import {
  Component,
  type TemplateRef,
  computed,
  effect,
  inject,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { ChildrenOutletContexts, Router, RouterOutlet } from '@angular/router';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { SlScrollTargetDirective } from '#ui/scroll-target/sl-scroll-target-directive.ts';
import { SlNavsearchComponent } from '#ui/search-field/sl-navsearch-component.ts';
import { GlobalSearchConfig, type GlobalSearchScopeConfig } from './global-search-config.ts';
import { GlobalSearchService } from './global-search-service.ts';

/** Shows the search above the page while its route is active. */
@Component({
  selector: 'sl-global-search',
  imports: [SlScrollTargetDirective, RouterOutlet, SlBtnComponent, SlNavsearchComponent],
  templateUrl: './global-search-component.html',
  styleUrl: './global-search-component.css',
  host: { '(document:keydown.control.shift.k)': 'openByKey($event)' },
})
export class GlobalSearchComponent {
  private readonly contexts = inject(ChildrenOutletContexts);
  private readonly host = inject(OverlayHost);
  private readonly router = inject(Router);
  private readonly search = inject(GlobalSearchService);
  private readonly frame = viewChild.required<TemplateRef<unknown>>('frame');

  private readonly route = computed(() => {
    this.router.lastSuccessfulNavigation();
    return this.contexts.getContext(OverlayOutlet.SEARCH)?.route?.snapshot;
  });
  private readonly isActivated = computed(() => !!this.route());
  protected readonly searchScopeConfig = computed(
    () => this.route()?.data as GlobalSearchScopeConfig | undefined,
  );

  /** The text as it was typed. The URL contains it without leading and trailing blanks. */
  protected readonly fieldText = signal('');
  protected readonly area = this.search.area;
  protected readonly outlet = OverlayOutlet.SEARCH;
  protected readonly config = GlobalSearchConfig;

  constructor() {
    effect(onCleanup => {
      if (!this.isActivated()) return;
      const layer = untracked(() => this.show());
      onCleanup(() => layer.close());
    });
  }

  protected openByKey(event: Event): void {
    const scope = this.search.scope();
    if (!scope || this.isActivated()) return;
    event.preventDefault();
    void this.search.open(scope);
  }

  protected close(): void {
    void this.search.close();
  }

  protected searchFor(text: string): void {
    this.search.setValue(text);
    const query = text.trim();
    if (!query) return;
    void this.router.navigate([], {
      queryParams: { [GlobalSearchConfig.QUERY]: query },
      queryParamsHandling: 'merge',
      replaceUrl: true,
    });
  }

  private show() {
    const query = this.route()?.queryParamMap.get(GlobalSearchConfig.QUERY) ?? '';
    this.fieldText.set(query);
    this.search.setValue(query);
    const layer = this.host.openDialog(this.frame(), {
      ariaLabel: GlobalSearchConfig.INPUT_LABEL,
      panelClass: 'sl-overlay-pane',
      backdropClass: 'cdk-overlay-transparent-backdrop',
      autoFocus: 'input',
      closeOnNavigation: false,
      disableClose: true,
    });
    layer.keydownEvents.subscribe(({ key }) => {
      if (key === 'Escape') this.close();
    });
    return layer;
  }
}
