import { Component, booleanAttribute, computed, input, model } from '@angular/core';
import { addDays, differenceInCalendarDays, differenceInDays, set } from 'date-fns';
import { SlDateTimePickerComponent } from '#ui/date/sl-date-time-picker-component.ts';
import {
  MultiSelectRoleComponent,
  type RoleSelectOption,
} from '#ui/role-select/multi-select-role-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { HasPermissionPipe } from '#app/session/has-permission-pipe.ts';
import { endsTooEarly } from '../publish-info.ts';
import { PublishingMessages as messages } from '../publishing-messages.ts';
import { SlCommentSettingsSelectionComponent } from './sl-comment-settings-selection-component.ts';

/**
 * The publish settings: dates, pin, e-mail and commenting roles. Each change is emitted at once.
 */
@Component({
  selector: 'sl-content-publish-controls',
  imports: [
    FormSelectComponent,
    FormToggleComponent,
    HasPermissionPipe,
    MultiSelectRoleComponent,
    SlCommentSettingsSelectionComponent,
    SlDateTimePickerComponent,
  ],
  templateUrl: './sl-content-publish-controls-component.html',
  styles: `
    :host,
    section {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 1.25rem;
    }
    section {
      gap: 0.75rem;
    }
    sl-form-select {
      max-width: 12rem;
    }
    p {
      font: var(--sl-type-label-md);
    }
  `,
})
export class SlContentPublishControlsComponent {
  readonly publishDate = model<Date | null>(null);
  readonly unpublishDate = model<Date | null>(null);
  readonly stackInputs = input(false, { transform: booleanAttribute });

  readonly pinned = model(false);
  readonly pinDays = model(0);
  readonly endPinDate = model<Date | null>(null);
  /** For content that is already pinned. Shows the remaining time instead of the choice of days. */
  readonly readonlyPinDays = input(false, { transform: booleanAttribute });

  readonly enableEmailContentOption = input(false, { transform: booleanAttribute });
  readonly emailContent = model(false);
  readonly emailContentRoleOptions = input<readonly RoleSelectOption[]>([]);
  /** An empty list means all roles. */
  readonly emailContentRoles = model<readonly string[]>([]);
  readonly emailContentIncludeUnregistered = model(false);

  readonly enableCommentingRoles = input(true, { transform: booleanAttribute });
  readonly commentingRoles = model<readonly string[] | null>(null);

  protected readonly messages = messages;
  protected readonly today = new Date();
  protected readonly pinOptions = [1, 2, 3, 4, 5, 6, 7].map(value => ({
    value,
    label: messages.PIN_DAYS(value),
  }));
  protected readonly unpublishError = computed(() => {
    const dates = { publishDate: this.publishDate(), unpublishDate: this.unpublishDate() };
    return endsTooEarly(dates) ? messages.UNPUBLISH_TOO_EARLY : undefined;
  });
  /** Derives the number of days from the end of the pin, for callers that store only that. */
  protected readonly chosenPinDays = computed(() => {
    const end = this.endPinDate();
    return this.pinDays() || (end ? differenceInCalendarDays(end, new Date()) : 0);
  });
  protected readonly remainingPinTime = computed(() => {
    const end = this.endPinDate();
    return end ? messages.PIN_REMAINING(Math.max(1, differenceInDays(end, new Date()))) : '';
  });
  protected readonly emailRoles = computed(() =>
    this.emailContentRoles().length
      ? this.emailContentRoles()
      : this.emailContentRoleOptions().map(({ roleType }) => roleType),
  );

  protected setPinned(isPinned: boolean): void {
    if (isPinned) this.pinFor(this.pinDays() || 1);
    else this.endPinDate.set(null);
    this.pinned.set(isPinned);
  }

  /** Uses calendar days, so that the pin ends at 23:59 even if the clocks change. */
  protected pinFor(days: number): void {
    this.pinDays.set(days);
    const endOfDay = { hours: 23, minutes: 59, seconds: 0, milliseconds: 0 };
    this.endPinDate.set(set(addDays(new Date(), days), endOfDay));
  }

  /** The last role can't be removed, because an empty list would send the e-mail to everybody. */
  protected setEmailRoles(roles: readonly string[]): void {
    if (roles.length) this.emailContentRoles.set(roles);
  }
}
