/*
 * Shows banners in a horizontal strip of buttons and keeps the hash of the chosen one in `value`.
 * The inputs meet in `filter`, which goes to the paged scroller together with the data source
 * `banners`. The loaded entries then drive the rest: they supply the whole banner for
 * `selectedBannerChange`, decide which button the Tab key reaches, and tell the effect in the
 * constructor when a search has found nothing.
 */
import {
  Component,
  ElementRef,
  booleanAttribute,
  computed,
  debounced,
  effect,
  inject,
  input,
  model,
  output,
  signal,
  untracked,
} from '@angular/core';
import { outputFromObservable, toObservable } from '@angular/core/rxjs-interop';
import type { FormValueControl } from '@angular/forms/signals';
import { filter } from 'rxjs';
import type { Banner_Category } from '#generated/banner';
import { SlPagedScrollerComponent } from '#ui/list/sl-paged-scroller-component.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { createBannerLibraryDataSource } from './banner-library-service.ts';
import { SlBannerPreviewComponent } from '#ui/banner/sl-banner-preview-component.ts';

/**
 * Milliseconds for which the search text must stay the same before it is used.
 */
const QUERY_WAIT = 300;

/** Picks a banner for an event or a group. Its value is the banner's hash. */
@Component({
  selector: 'sl-banner-select2',
  imports: [SlBannerPreviewComponent, SlPagedScrollerComponent, SlStreamItemDirective],
  template: `
    <sl-paged-scroller horizontal [dataSource]="banners" [filter]="filter()">
      <ng-template [slStreamItem]="banners" let-banner>
        <button
          type="button"
          [tabIndex]="banner.bannerHash === tabStop() ? 0 : -1"
          [class.banner-selected]="!!banner.bannerHash && banner.bannerHash === value()"
          [attr.aria-pressed]="!!banner.bannerHash && banner.bannerHash === value()"
          [disabled]="disabled() || !banner.bannerHash"
          (click)="value.set(banner.bannerHash); pressed.emit()"
          (focus)="focused.set(banner.bannerHash)"
          (blur)="touch.emit()"
        >
          <sl-banner-preview [banner]="banner" />
        </button>
      </ng-template>
    </sl-paged-scroller>
  `,
  styleUrl: './sl-banner-select2-component.css',
  host: {
    '(keydown.arrowright)': 'moveFocus($event, 1)',
    '(keydown.arrowleft)': 'moveFocus($event, -1)',
  },
})
export class SlBannerSelect2Component implements FormValueControl<string> {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly value = model('');
  readonly query = input('');
  readonly categories = input<readonly Banner_Category[]>([]);
  readonly archived = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly touch = output();
  /** Emits for the selected banner too. An upload that would replace it must end then. */
  readonly pressed = output();

  protected readonly banners = createBannerLibraryDataSource();
  /** The Tab key reaches one banner, and the arrow keys the others. */
  protected readonly focused = signal('');
  /**
   * Prefers the banner that last had the focus, then the selected one, then the first in the list.
   * IDs that are not loaded are passed over, as after a change of the filter.
   */
  protected readonly tabStop = computed(() => {
    const ids = this.banners.entries().map(({ itemId }) => itemId);
    return [this.focused(), this.value()].find(id => ids.includes(id)) ?? ids[0];
  });
  private readonly settledQuery = debounced(this.query, QUERY_WAIT);
  /** The latest search text without results. All banners are offered instead. */
  private readonly unmatchedQuery = signal('');
  /**
   * If "zebra" finds nothing, it becomes the unmatched text and the query turns into an empty one.
   * "zeb" differs from it and is searched for as usual. The other conditions apply in both cases.
   */
  protected readonly filter = computed(() => ({
    query: this.settledQuery.value() === this.unmatchedQuery() ? '' : this.settledQuery.value(),
    categories: this.categories(),
    archived: this.archived(),
    type: 'EVENT',
  }));

  /**
   * Undefined while nothing is selected or the selected banner has not been loaded. The output
   * below skips that.
   */
  private readonly selectedBanner = computed(
    () => this.banners.entries().find(({ itemId }) => itemId === this.value())?.item,
  );
  /** Emits the selected banner as soon as the list contains it. */
  readonly selectedBannerChange = outputFromObservable(
    toObservable(this.selectedBanner).pipe(filter(banner => !!banner)),
  );

  constructor() {
    effect(() => {
      const { entries, frontExhausted } = this.banners;
      // An empty list is not enough, since it is also empty before the first page has arrived.
      if (frontExhausted() && !entries().length) {
        // Read without tracking. Otherwise a new text would run the effect while the list is still
        // empty from the old one, and would be marked as unmatched before its own search.
        this.unmatchedQuery.set(untracked(this.settledQuery.value));
      }
    });
  }

  /**
   * Follows the order of the buttons in the document. At either end there is no next button, so
   * the focus stays and the key keeps its default effect.
   */
  protected moveFocus(event: Event, step: number): void {
    const buttons = [...this.host.querySelectorAll('button')];
    const next = buttons[buttons.findIndex(button => button === document.activeElement) + step];
    if (!next) return;
    event.preventDefault();
    // This also runs the button's focus handler, which moves the Tab stop along.
    next.focus();
  }
}
