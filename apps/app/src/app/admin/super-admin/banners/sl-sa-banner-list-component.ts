/*
 * Shows the banners that match a search text, a switch for archived ones and a set of ticked
 * categories. Each of these inputs has its own signal, and a computed joins them into one filter
 * object. The stream scroller gets that filter together with the library service and refers to the
 * stream and its control by name. It renders the tiles, which link to the view of a banner, while
 * the add button leads to the editor.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import type { Banner_Category } from '#generated/banner';
import { SlBannerPreviewComponent } from '#ui/banner/sl-banner-preview-component.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FormCheckboxComponent } from '#ui/checkbox/form-checkbox-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlExpansionPanelComponent } from '#ui/expansion-panel/sl-expansion-panel-component.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { SlStreamScrollerComponent } from '#ui/list/sl-stream-scroller-component.ts';
import { SlNavsearchComponent } from '#ui/search-field/sl-navsearch-component.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { BANNER_CATEGORIES } from '#app/shared/banner-library/banner-category-stats-service.ts';
import { BannerAdminService } from './banner-admin-service.ts';
import { BannerMessages } from './banner-messages.ts';
import { bannerEditorLink, bannerViewLink } from './banner-links.ts';

/** The banner library as tiles. Each opens its banner. */
@Component({
  selector: 'sl-sa-banner-list',
  imports: [
    FormCheckboxComponent,
    RouterLink,
    SlBannerPreviewComponent,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlExpansionPanelComponent,
    SlNavsearchComponent,
    SlStreamItemDirective,
    SlStreamScrollerComponent,
    SlTagComponent,
  ],
  template: `
    <div class="toolbar">
      <sl-navsearch
        [placeholder]="messages.SEARCH"
        [pause]="300"
        (onSearch)="bannerSearchQuery.set($event)"
      />
      <sl-form-checkbox [(checked)]="showArchived">{{ messages.SHOW_ARCHIVED }}</sl-form-checkbox>
      <div class="page-actions">
        <sl-btn icon="sl-add" (pressed)="add()">{{ messages.ADD }}</sl-btn>
      </div>
    </div>
    <details [slExpansionPanel]="messages.FILTER">
      <div class="choices">
        @for (category of categories; track category.value) {
          <sl-form-checkbox
            [checked]="filterCategories().includes(category.value)"
            (checkedChange)="categoryToggle(category.value, $event)"
            >{{ category.label }}</sl-form-checkbox
          >
        }
      </div>
    </details>
    <sl-stream-scroller
      grid
      slStreamControl="BannerLibrary"
      rpcStream="search"
      rpcControl="searchControl"
      [service]="library"
      [filter]="filter()"
    >
      <ng-template let-banner [slStreamItem]="library.search">
        <a
          class="tile"
          [class.archived]="banner.archived"
          [attr.aria-label]="banner.keyword.length ? null : messages.VIEW"
          [routerLink]="viewLink(banner.bannerHash)"
        >
          <sl-banner-preview [banner]="banner" />
          @if (banner.archived) {
            <sl-tag>{{ messages.ARCHIVED }}</sl-tag>
          }
        </a>
      </ng-template>
      <sl-empty-state sl-stream-empty [title]="messages.EMPTY" />
    </sl-stream-scroller>
  `,
  styleUrl: '../library-page.css',
})
export class SlSaBannerListComponent {
  private readonly router = inject(Router);

  protected readonly messages = BannerMessages;
  protected readonly categories = BANNER_CATEGORIES;
  /**
   * Templates can only reach members of the class, so the imported function is exposed here.
   */
  protected readonly viewLink = bannerViewLink;
  /**
   * The scroller looks up "search" and "searchControl" on this object by name, so renaming either
   * there would also require a change in the template.
   */
  protected readonly library = inject(BannerAdminService).library;

  /**
   * Set by the search field, whose pause of 300 keeps each keystroke from becoming a new filter.
   */
  protected readonly bannerSearchQuery = signal('');
  protected readonly showArchived = signal(false);
  /**
   * The array is replaced and never changed in place, because a signal only notifies its readers
   * about a new reference.
   */
  protected readonly filterCategories = signal<readonly Banner_Category[]>([]);
  /**
   * A new object is created only after one of the three signals has changed, so the scroller gets
   * a stable reference in between. The categories become one string in the order of ticking: A and
   * then B gives "A,B", the reverse gives "B,A", and none gives an empty string.
   */
  protected readonly filter = computed(() => ({
    query: this.bannerSearchQuery(),
    archived: this.showArchived(),
    categories: this.filterCategories().join(','),
  }));

  /**
   * The category is filtered out first and added at the end only if it's ticked. This way a
   * repeated tick changes the order but can't put the same category into the filter twice.
   */
  protected categoryToggle(category: Banner_Category, isTicked: boolean): void {
    const others = this.filterCategories().filter(one => one !== category);
    this.filterCategories.set(isTicked ? [...others, category] : others);
  }

  /**
   * The link is built without a hash, since there is no banner yet. The editor treats a missing
   * hash as a new banner.
   */
  protected add(): void {
    void this.router.navigate(bannerEditorLink());
  }
}
