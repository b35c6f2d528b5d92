/*
 * Shows a pill for each offered category that has banners, and keeps the choice in `value`, an
 * array even when one category is the limit. The constructor asks the shared statistics service
 * for the counts, and `offered` follows them, so there are no pills until the first counts arrive.
 * A press goes through `onPillChecked`, which decides whether the change is accepted.
 */
import { Component, booleanAttribute, computed, inject, input, model, output } from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import type { Banner_Category } from '#generated/banner';
import { FailureService } from '#ui/failure/failure-service.ts';
import { SlPillCheckboxComponent } from '#ui/toggle/sl-pill-checkbox-component.ts';
import { BANNER_CATEGORIES, BannerCategoryStatsService } from './banner-category-stats-service.ts';

/** Selects one of the banner categories that contain banners. */
@Component({
  selector: 'sl-banner-category-select',
  imports: [SlPillCheckboxComponent],
  template: `
    @for (category of offered(); track category.value) {
      <sl-pill-checkbox
        #pill
        [checked]="value().includes(category.value)"
        [disabled]="disabled()"
        (checkedChange)="onPillChecked(pill, category.value, $event)"
        (touch)="touch.emit()"
      >
        {{ category.label }}
        @if (!disableStatCount()) {
          ({{ category.count }})
        }
      </sl-pill-checkbox>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 0.5rem;
    }
  `,
})
export class SlBannerCategorySelectComponent implements FormValueControl<
  readonly Banner_Category[]
> {
  private readonly stats = inject(BannerCategoryStatsService);
  private readonly failures = inject(FailureService);

  readonly value = model<readonly Banner_Category[]>([]);
  readonly multiple = input(false, { transform: booleanAttribute });
  /** Whether the selection can be removed again. */
  readonly allowDeselect = input(false, { transform: booleanAttribute });
  /**
   * Hides the numbers only. Categories without banners are still left out.
   */
  readonly disableStatCount = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly touch = output();

  /**
   * A category without an entry counts as 0 and gets no pill. It can still be in `value` if the
   * form wrote it there.
   */
  protected readonly offered = computed(() =>
    BANNER_CATEGORIES.map(category => ({
      ...category,
      count: this.stats.categoryCounts()[category.value] ?? 0,
    })).filter(({ count }) => count > 0),
  );

  constructor() {
    this.stats.refreshIfOld().catch(this.failures.report);
  }

  protected onPillChecked(
    pill: SlPillCheckboxComponent,
    category: Banner_Category,
    checked: boolean,
  ): void {
    const others = this.multiple() ? this.value().filter(other => other !== category) : [];
    // With `multiple`, checking Art after General gives General, Art. Unchecking the last category
    // is refused unless `allowDeselect` is set. By then the pill has unchecked itself, and since
    // `value` stays the same its binding would not check it again, so the pill is set directly.
    if (checked) this.value.set([...others, category]);
    else if (others.length || this.allowDeselect()) this.value.set(others);
    else pill.checked.set(true);
  }
}
