/*
 * Drives the editor of a flex period. The overlay data decides between a new period, a copy and an
 * existing one; `crud` loads the record, and onSetForm turns it into the `value` signal that the
 * signal form edits and validates. Saving goes the other way: fromPeriodForm merges the form
 * values into the loaded period, and the periods service sends the result. The fields build on
 * each other, so their order in the class matters, and loading starts in the constructor once all
 * of them exist.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { FormField, apply, form } from '@angular/forms/signals';
import { startOfToday } from 'date-fns';
import { periodStart } from '#domain/flex-time/flex-period.ts';
import type { FlexTimePeriod } from '#generated/flex_time';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { injectOverlayOutcome } from '#ui/crud-form/inject-overlay-outcome.ts';
import { FormDateComponent } from '#ui/date/form-date-component.ts';
import { injectAskToDelete } from '#ui/dialog/inject-ask-to-delete.ts';
import { unlessTooLate } from '#ui/failure/failure-reason.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlTimeRangeRowComponent } from '#ui/time-range/sl-time-range-row-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { FlexTimePeriodsService } from '../../flex-time-periods-service.ts';
import { FlexTimeActivitiesMessages } from '../../shared/flex-time-messages.ts';
import { FormRelativeTimeInputComponent } from './form-relative-time-input-component.ts';
import { FtmPeriodsEditMessages as Messages } from './ftm-periods-edit-messages.ts';
import {
  fromPeriodForm,
  periodFormSchema,
  toClonedPeriodForm,
  toPeriodForm,
} from './period-form.ts';

export interface PeriodEditData {
  /** Absent for a new period. */
  readonly id?: number | undefined;
  /** Creates a copy of the period with this ID. */
  readonly isClone?: boolean;
}

/**
 * The copy is checked first, because a copy also comes with an ID, that of its source, and would
 * otherwise be titled as an edit.
 */
function titleOf({ id, isClone }: PeriodEditData): string {
  if (isClone) return Messages.MODAL_TITLE_CLONE;
  return id ? Messages.MODAL_TITLE_EDIT : Messages.MODAL_TITLE_NEW;
}

/** Creates, copies, changes or deletes a period. Closes with CREATE or SUBMIT and the period, or with DELETE. */
@Component({
  selector: 'sl-ftm-periods-edit',
  imports: [
    FormDateComponent,
    FormField,
    FormRelativeTimeInputComponent,
    FormTextInputComponent,
    FormToggleComponent,
    SlCrudFormActionsComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SlTimeRangeRowComponent,
  ],
  templateUrl: './ftm-periods-edit-component.html',
  styleUrl: '../../ftm-form.css',
  styles: `
    .permissions {
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
    }
    section {
      display: grid;
      gap: 0.875rem;
      padding: 1rem;
    }
    section + section {
      border-top: 1px solid var(--sl-border);
    }
  `,
})
export class FtmPeriodsEditComponent {
  private readonly askToDelete = injectAskToDelete();
  /**
   * Stands above isClone, title and the other fields that read it, since field initializers run
   * from top to bottom.
   */
  private readonly data = inject(MODAL_OVERLAY_DATA) as PeriodEditData;
  private readonly periods = inject(FlexTimePeriodsService);

  protected readonly messages = Messages;
  /**
   * Read once when the editor opens, so it doesn't move on at midnight.
   */
  protected readonly today = startOfToday();
  protected readonly isClone = !!this.data.isClone;

  protected readonly value = signal(toPeriodForm());
  /**
   * Reads `crud`, which is assigned further down. That works because a computed runs when it is
   * first read, and the validator that reads it is not run while the form is being built. Reading
   * it in an initializer above `crud` would fail.
   */
  private readonly startBefore = computed(() => {
    const stored = this.crud.record();
    return stored && periodStart(stored);
  });
  /**
   * The form writes to `value` itself, so value() holds the current input whenever create or
   * update runs.
   */
  protected readonly fields = form(this.value, path => {
    apply(path, periodFormSchema(this.startBefore));
  });

  protected readonly crud = createCrudForm<FlexTimePeriod, FlexTimePeriod | undefined>({
    form: this.fields,
    get: id => this.periods.fetch(Number(id)),
    // Without a period, toPeriodForm returns the defaults of a new one. Only a loaded period can
    // be moved to a coming week.
    onSetForm: period =>
      this.value.set(period && this.isClone ? toClonedPeriodForm(period) : toPeriodForm(period)),
    // Serves new periods and copies. The two clone toggles go along as options for a copy and are
    // left out for a new period, since fromPeriodForm doesn't put them into the period.
    create: (): Promise<FlexTimePeriod> => {
      const { cloneRegistered, cloneAssigned } = this.value();
      const options = this.isClone ? { cloneRegistered, cloneAssigned } : undefined;
      return this.periods.create(fromPeriodForm(this.value(), this.crud.source()), options);
    },
    // Merges into the loaded period, so what the form doesn't show, such as the activities, is
    // sent back unchanged.
    update: period => this.periods.update(fromPeriodForm(this.value(), period)),
    // Returns undefined because no period is left to hand to the page, which therefore skips its
    // steps for a saved period.
    delete: async ({ id }) => {
      await this.periods.delete(id);
      return undefined;
    },
    onDelete: () => this.askToDelete(Messages.DELETE_QUESTION, Messages.BUTTON_LABEL_DELETE),
    ...injectOverlayOutcome({
      update: unlessTooLate(Messages.ERROR_SAVING, FlexTimeActivitiesMessages.OTHER_SCHOOLS_TIME),
      delete: unlessTooLate(Messages.ERROR_DELETING, FlexTimeActivitiesMessages.OTHER_SCHOOLS),
    }),
  });
  protected readonly title = titleOf(this.data);

  constructor() {
    // Runs after the field initializers, as the callbacks of `crud` use `value`, `periods` and
    // `isClone`. The constructor can't wait for the promise, so the editor first shows the default
    // values from toPeriodForm().
    void this.crud.init(this.data.id, { asCopy: this.isClone });
  }
}
