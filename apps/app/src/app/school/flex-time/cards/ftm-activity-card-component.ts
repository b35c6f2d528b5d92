import { Component, computed, input, linkedSignal, output, signal } from '@angular/core';
import { isFullyBooked } from '#domain/flex-time/flex-registration.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import {
  type ActivityItem,
  FtmActivityCardField,
  activityOf,
  isInstance,
} from './activity-item.ts';
import { ActivityRegisteredPipe } from './activity-registered-pipe.ts';
import { FtmActivityImgComponent } from './ftm-activity-img-component.ts';
import { FtmActivityCardMessages, FtmActivityMessages } from './ftm-activity-messages.ts';

const seats = new ActivityRegisteredPipe();

/**
 * An activity that can be selected. The arrow unfolds its details, and a press anywhere else
 * selects it.
 */
@Component({
  selector: 'sl-ftm-activity-card',
  imports: [FtmActivityImgComponent, SlIconComponent, SlTagComponent],
  templateUrl: './ftm-activity-card-component.html',
  styleUrl: './ftm-activity-card-component.css',
  host: { '[class.selected]': 'selected()', '[class.disabled]': 'isDisabled()' },
})
export class FtmActivityCardComponent {
  readonly activity = input<ActivityItem>();
  readonly visibleFields = input<readonly FtmActivityCardField[]>(
    Object.values(FtmActivityCardField),
  );
  readonly selected = input(false);
  /** Whether a full activity can be chosen. */
  readonly canOverbook = input(true);
  /** The cards of a list share a group, so that the arrow keys move between them. */
  readonly group = input('sl-ftm-activity');

  /** Emits for every press, even if the card was already selected. */
  readonly pressed = output();

  /** Keeps the last item while there is none, so that the card doesn't disappear. */
  private readonly item = linkedSignal<ActivityItem | undefined, ActivityItem | undefined>({
    source: this.activity,
    computation: (item, previous) => item ?? previous?.value,
  });
  protected readonly shown = computed(() => {
    const item = this.item();
    return item && activityOf(item);
  });
  protected readonly name = computed(() => this.shows('NAME') && this.shown()?.name);
  protected readonly description = computed(
    () => this.shows('DESCRIPTION') && this.shown()?.description,
  );
  protected readonly rows = computed(() => {
    const [item, activity] = [this.item(), this.shown()];
    const seatsLeft = item && isInstance(item) && seats.transform(item, true);
    const { TEACHER, LOCATION, SEATS_AVAILABLE } = FtmActivityMessages;
    return [
      { label: TEACHER, value: this.shows('TEACHER') && activity?.createdByPerson?.name },
      { label: LOCATION, value: this.shows('LOCATION') && activity?.location },
      { label: SEATS_AVAILABLE, value: this.shows('SEATS') && seatsLeft },
    ].filter(({ value }) => value);
  });
  protected readonly isFull = computed(() => {
    const item = this.item();
    return !!item && isInstance(item) && isFullyBooked(item);
  });
  protected readonly isDisabled = computed(() => this.isFull() && !this.canOverbook());
  protected readonly fullLabel = FtmActivityCardMessages.FULL;
  protected readonly detailsLabel = computed(() =>
    FtmActivityCardMessages.DETAILS(this.shown()?.name ?? ''),
  );
  protected readonly isOpen = signal(false);

  private shows(field: FtmActivityCardField): boolean {
    return this.visibleFields().includes(field);
  }
}
