import { Service, inject } from '@angular/core';
import { Subject, firstValueFrom } from 'rxjs';
import { RootService } from '#app/core/loading/root-service.ts';
import { ErrorHandlerService } from '#app/core/errors/error-handler-service.ts';
import type { PeopleSelectorPerson } from '#app/shared/people-selector/people-selector-person.ts';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import type { FlexTimeActivityInstance } from '#generated/flex_time';
import {
  SystemAlertModalHangTime,
  SystemAlertModalType,
} from '#ui/alert-modal/system-alert-modal-data.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { MOST_NAMES, joinLabels } from '#ui/text/join-labels.ts';
import { ASSIGN, FlexAssignMessages as Messages, REGISTER } from './shared/flex-action-messages.ts';
import { refusalSummary } from './shared/flex-action-views.ts';
import { type FlexActivityData, FlexActivitySelector } from './flex-activity-selector.ts';
import { FlexTimePermissionsService } from './flex-time-permissions-service.ts';
import { FlexTimeRegistrationService } from './flex-time-registration-service.ts';

/** Opens the people selector for an activity in its period. */
@Service()
export class FlexActivityAssignService {
  private readonly errorHandler = inject(ErrorHandlerService);
  private readonly modals = inject(SystemAlertModalService);
  private readonly permissions = inject(FlexTimePermissionsService);
  private readonly registrations = inject(FlexTimeRegistrationService);
  private readonly root = inject(RootService);
  private readonly selector = inject(PeopleSelectorService);
  private readonly successes = new Subject<readonly PeopleSelectorPerson[]>();

  /** Emits the people who were registered by `onPeopleSelectSave`. */
  readonly activityAssignmentSuccess$ = this.successes.asObservable();

  openActivityPeopleSelector(instance: FlexTimeActivityInstance): void {
    this.open(instance, 'assign');
  }

  openActivityCheckin(instance: FlexTimeActivityInstance): void {
    this.open(instance, 'checkin');
  }

  /**
   * Every caller that opens the selector uses this data, so that the deadline applies everywhere.
   */
  pageDataOf(instance: FlexTimeActivityInstance): { title: string; data: FlexActivityData } {
    const { id, periodId, checkinReasonId, activity } = instance;
    const title = activity?.name ?? '';
    return {
      title,
      data: {
        flexTimeActivityId: id,
        flexTimePeriodId: periodId,
        checkinReasonId,
        flexTimeActivityName: title,
        showProfilePicture: !!activity?.showStudentPhotoOnCheckin,
        canOverride: this.permissions.canOverrideRegistration(instance),
      },
    };
  }

  /** Registers people without a confirmation, and shows who was registered and who was refused. */
  async onPeopleSelectSave(
    people: readonly PeopleSelectorPerson[],
    activityId: number,
    asRegistration: boolean,
  ): Promise<void> {
    if (!people.length) return;
    const hashes = people.map(({ personHash }) => personHash);
    try {
      const call = this.registrations.assign(activityId, hashes, asRegistration, false);
      const { assignments, errors } = await this.root.addLoadingPromise(call);
      const placedHashes = assignments.map(({ personHash }) => personHash);
      const placed = people.filter(({ personHash }) => placedHashes.includes(personHash));
      if (errors.length) {
        const nameOf = (hash: string) =>
          people.find(({ personHash }) => personHash === hash)?.displayName ?? '';
        const words = asRegistration ? REGISTER : ASSIGN;
        const view = { words, isAdmin: false, nameOf };
        await this.selector.openSummary(refusalSummary(view, placedHashes, errors));
      } else await this.announce(placed, asRegistration);
      if (placed.length) this.successes.next(placed);
    } catch (error) {
      const message = error instanceof Error ? error.message : String(error);
      this.errorHandler.gateWayError(message, error, true);
    }
  }

  private async announce(placed: readonly PeopleSelectorPerson[], asRegistration: boolean) {
    const { closed } = await this.modals.open({
      modalType: SystemAlertModalType.SUCCESS,
      heading: asRegistration ? Messages.REGISTERED : Messages.ASSIGNED,
      message: joinLabels(
        placed.map(({ displayName }) => displayName),
        MOST_NAMES,
      ),
      hangTime: SystemAlertModalHangTime.LONG,
    });
    await firstValueFrom(closed, { defaultValue: undefined });
  }

  private open(instance: FlexTimeActivityInstance, page: 'assign' | 'checkin'): void {
    void this.selector.open(FlexActivitySelector, page, this.pageDataOf(instance));
  }
}
