import { NgTemplateOutlet } from '@angular/common';
import { Component, type TemplateRef, computed, contentChild, input, output } from '@angular/core';
import { compareTexts } from '#ui/sort/compare-texts.ts';
import { type ActivityItem, FtmActivityCardField, activityOf } from './activity-item.ts';
import { FtmActivityCardComponent } from './ftm-activity-card-component.ts';
import { FtmActivityCardMessages } from './ftm-activity-messages.ts';

const nameOf = (item: ActivityItem) => activityOf(item)?.name ?? '';

let lists = 0;

/** A list of activities sorted by name. The caller keeps the selection. */
@Component({
  selector: 'sl-ftm-activity-selector-list',
  imports: [FtmActivityCardComponent, NgTemplateOutlet],
  template: `
    @for (item of sorted(); track item.id) {
      <sl-ftm-activity-card
        [activity]="item"
        [group]="group"
        [visibleFields]="activityCardFields()"
        [selected]="item.id === selectedId()"
        [canOverbook]="canOverbook()"
        (pressed)="activitySelected.emit(item)"
      />
    } @empty {
      @if (noResults(); as template) {
        <ng-container [ngTemplateOutlet]="template" />
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 0.5rem;
    }
  `,
  host: { role: 'radiogroup', '[attr.aria-label]': 'label' },
})
export class FtmActivitySelectorListComponent<Item extends ActivityItem> {
  readonly activities = input<readonly Item[]>();
  /** The ID of the selected item. It is the ID of an instance if the list contains instances. */
  readonly selectedId = input<number>();
  readonly activityCardFields = input<readonly FtmActivityCardField[]>(
    Object.values(FtmActivityCardField),
  );
  readonly canOverbook = input(true);
  readonly activitySelected = output<Item>();

  protected readonly label = FtmActivityCardMessages.ACTIVITIES;
  protected readonly group = `sl-ftm-activities-${lists++}`;
  protected readonly noResults = contentChild<TemplateRef<unknown>>('noResults');
  protected readonly sorted = computed(() =>
    (this.activities() ?? []).toSorted((a, b) => compareTexts(nameOf(a), nameOf(b))),
  );
}
