import { Component, computed, input, output } from '@angular/core';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { type ActivityItem, activityOf } from './activity-item.ts';
import { ActivitySearch } from './activity-search.ts';
import { FtmActivityMessages } from './ftm-activity-messages.ts';
import { FtmActivitySelectorListComponent } from './ftm-activity-selector-list-component.ts';
import { teacherOptions } from '../teacher-options.ts';

/**
 * A selection of activities with a search by name and teacher. Projected content can add filters,
 * and `[empty]` content is shown if nothing is found.
 */
@Component({
  selector: 'sl-ftm-activity-picker',
  imports: [FormSelectComponent, FormTextInputComponent, FtmActivitySelectorListComponent],
  template: `
    <div class="filters">
      <ng-content />
      @if (showTeachers() && teachers().length) {
        <sl-form-select
          searchable
          isClearable
          [placeholder]="messages.TEACHER_FILTER_LABEL"
          [options]="teachers()"
          [(value)]="search().teacher"
        />
      }
      <sl-form-text-input
        isClearable
        iconLeft="sl-search"
        [label]="messages.TEXT_FILTER_LABEL"
        [(value)]="search().text"
      />
    </div>
    <sl-ftm-activity-selector-list
      [activities]="found()"
      [selectedId]="selectedId()"
      [canOverbook]="canOverbook()"
      (activitySelected)="activitySelected.emit($event)"
    >
      <ng-template #noResults><ng-content select="[empty]" /></ng-template>
    </sl-ftm-activity-selector-list>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 1rem;
    }
    .filters {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(13rem, 100%), 1fr));
      gap: 0.75rem;
    }
  `,
})
export class FtmActivityPickerComponent<Item extends ActivityItem> {
  readonly activities = input.required<readonly Item[]>();
  readonly selectedId = input<number>();
  readonly showTeachers = input(true);
  readonly canOverbook = input(true);
  readonly search = input(new ActivitySearch());
  readonly activitySelected = output<Item>();

  protected readonly messages = FtmActivityMessages;

  protected readonly teachers = computed(() =>
    teacherOptions(this.activities().map(item => activityOf(item))),
  );
  protected readonly found = computed(() => {
    const search = this.search();
    const text = search.text().trim().toLowerCase();
    // The selected teacher may have no activity in another period.
    const teacher = this.teachers().find(({ value }) => value === search.teacher())?.value;
    return this.activities().filter(item => {
      const activity = activityOf(item);
      return (
        (!teacher || activity?.createdByPerson?.hash === teacher) &&
        (activity?.name ?? '').toLowerCase().includes(text)
      );
    });
  });
}
