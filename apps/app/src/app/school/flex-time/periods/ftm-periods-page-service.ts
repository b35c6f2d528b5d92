/*
 * Loads the periods of the chosen days and keeps the list current while the two editors change it.
 * The page sets the range, which triggers the resource, and reads `periods`. When an editor
 * closes, the action type decides what happens: saved or deleted periods and replaced activities
 * are patched into the list at once, while added or removed activities cause a reload. The service
 * isn't provided automatically, so the page component lists it as a provider and gets its own
 * instance.
 */
import { Service, computed, inject, resource, signal } from '@angular/core';
import { startOfDay } from 'date-fns';
import { firstValueFrom } from 'rxjs';
import { periodStart } from '#domain/flex-time/flex-period.ts';
import type { FlexTimeActivityInstance, FlexTimePeriod } from '#generated/flex_time';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { unlessTooLate } from '#ui/failure/failure-reason.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { lastLoaded } from '#ui/last-loaded/last-loaded.ts';
import { injectReload } from '#ui/stream-manager/inject-reload.ts';
import { FlexTimeActivityInstanceService } from '../flex-time-activity-instance-service.ts';
import { FlexTimePeriodsService } from '../flex-time-periods-service.ts';
import { FlexTimeActivitiesMessages } from '../shared/flex-time-messages.ts';
import {
  FtmPeriodsActivityEditComponent,
  type PeriodActivityEditData,
} from './activity/ftm-periods-activity-edit-component.ts';
import { FtmPeriodsEditComponent, type PeriodEditData } from './edit/ftm-periods-edit-component.ts';
import { FtmPeriodsMessages as Messages } from './ftm-periods-messages.ts';
import { SavedPeriodDays } from './saved-period-days.ts';

interface DayRange {
  readonly start: Date;
  readonly end: Date;
}

const { CREATE, SUBMIT, DELETE } = ModalOverlayActionType;

/** The periods on the page, and the two editors for them. */
@Service({ autoProvided: false })
export class FtmPeriodsPageService {
  private readonly calls = injectCallRunner();
  private readonly instances = inject(FlexTimeActivityInstanceService);
  private readonly overlays = inject(ModalOverlayService);
  private readonly savedDays = inject(SavedPeriodDays);
  private readonly service = inject(FlexTimePeriodsService);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  /**
   * Undefined until the first fetchAll, and a resource doesn't load without parameters. The dates
   * are compared by time, because new Date objects for the same days would otherwise start another
   * load.
   */
  private readonly range = signal<DayRange | undefined>(undefined, {
    equal: (a, b) => +(a?.start ?? 0) === +(b?.start ?? 0) && +(a?.end ?? 0) === +(b?.end ?? 0),
  });
  readonly source = resource({
    params: this.range,
    loader: ({ params: { start, end } }) => this.service.fetchAll(start, end),
  });
  private readonly reload = injectReload(this.source);
  /** The previous periods stay while others load or if that fails. */
  private readonly list = lastLoaded(this.source);
  /**
   * Read-only for the page; changes to the list go through `change`.
   */
  readonly periods = computed(() => this.list());

  fetchAll(start: Date, end: Date): void {
    this.range.set({ start, end });
  }

  /** Without an ID, the editor creates a period. Resolves to the saved period. */
  async openModal(id?: number, isClone = false): Promise<FlexTimePeriod | undefined> {
    const data: PeriodEditData = { id, isClone };
    const { afterClosed } = this.overlays.open<FlexTimePeriod>(FtmPeriodsEditComponent, { data });
    // The default covers an overlay that closes without emitting a value, for which firstValueFrom
    // would otherwise reject.
    const result = await firstValueFrom(afterClosed, { defaultValue: undefined });
    const period = result?.data;
    // The new period goes to the front, even if nothing has loaded yet. Its place doesn't matter,
    // since the page sorts the list itself.
    if (result?.type === CREATE) {
      this.change((all = []) => [period!, ...all]);
      this.snackBar.success(Messages.CREATED);
    } else if (result?.type === SUBMIT) {
      // The answer has no counts, so keep the previous ones until the next load.
      this.change(all =>
        all?.map(one =>
          one.id === id ? { ...period!, activityInstances: one.activityInstances } : one,
        ),
      );
      this.snackBar.success(Messages.UPDATED);
    } else if (result?.type === DELETE) {
      // The period is removed by the ID the editor was opened with, because a deletion returns no
      // data.
      this.change(all => all?.filter(one => one.id !== id));
      this.savedDays.set(id!);
      this.snackBar.success(Messages.DELETED);
    }
    // Reached after creating and updating. The day is remembered so that the page can extend its
    // dates to it when the URL has none.
    if (period) this.savedDays.set(period.id, startOfDay(periodStart(period)));
    return period;
  }

  /**
   * Each patch of the list goes through here, so that a load in progress is dealt with in one
   * place. `edit` gets undefined while there is no list and must return a new array rather than
   * change the old one.
   */
  private change(
    edit: (periods: FlexTimePeriod[] | undefined) => FlexTimePeriod[] | undefined,
  ): void {
    this.list.update(edit);
    // The answer to a call that is already running would undo the change.
    if (this.source.isLoading()) this.reload();
  }

  /**
   * Swaps the activity of one instance in the loaded list. Just the three fields that describe the
   * activity are copied, so the rest of the instance, such as its registered count, stays as
   * loaded.
   */
  private replaceActivity({
    id,
    periodId,
    activityId,
    activity,
    spaces,
  }: FlexTimeActivityInstance) {
    this.change(all =>
      all?.map(period => {
        // Other periods keep their object, and the changed one gets a new one, so the old list is
        // never modified.
        if (period.id !== periodId) return period;
        const activityInstances = period.activityInstances.map(one =>
          one.id === id ? { ...one, activityId, activity, spaces } : one,
        );
        return { ...period, activityInstances };
      }),
    );
  }

  /**
   * Returns at once; the outcome is handled when the overlay closes. Closing with another type, or
   * with none of the three handled here, changes nothing.
   */
  openActivityEditModal(data: PeriodActivityEditData): void {
    const { afterClosed } = this.overlays.open<FlexTimeActivityInstance>(
      FtmPeriodsActivityEditComponent,
      { data },
    );
    afterClosed.subscribe(({ type, data: saved }) => {
      if (type === SUBMIT) {
        this.replaceActivity(saved!);
        this.snackBar.success(Messages.ACTIVITY_UPDATED);
      }
      // A new instance isn't patched in, so the reload is what brings it into the list.
      if (type === CREATE) {
        this.snackBar.success(Messages.ACTIVITY_ADDED);
        this.reload();
      }
      if (type === DELETE) {
        // The deletion runs here, after the editor has closed. The reload follows only once it has
        // succeeded; if it fails, the list stays as it is.
        const remove = async () => {
          // The ID must be set here, so the editor may close with DELETE only if it was opened for
          // an existing instance.
          await this.instances.delete(data.currentInstanceId!);
          this.reload();
        };
        void this.calls.run(remove, {
          failed: unlessTooLate(Messages.REMOVE_FAILED, FlexTimeActivitiesMessages.OTHER_SCHOOLS),
          succeeded: Messages.ACTIVITY_REMOVED,
        });
      }
    });
  }
}
