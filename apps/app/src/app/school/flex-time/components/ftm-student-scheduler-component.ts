import {
  Component,
  DestroyRef,
  ElementRef,
  type TemplateRef,
  computed,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { NgTemplateOutlet } from '@angular/common';
import { format } from 'date-fns';
import { RootService } from '#app/core/loading/root-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { injectShownPerson } from '#app/session/shown-person.ts';
import { fromDate, fromDateTime } from '#domain/date/proto-date-converters.ts';
import { FlexRegistrationType, registrationTypeOf } from '#domain/flex-time/flex-registration.ts';
import { isPastDeadline } from '#domain/flex-time/flex-period.ts';
import { Permission } from '#domain/role/permission.ts';
import type { FlexTimeActivityInstance, Registration } from '#generated/flex_time';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { FormatTimeRangePipe } from '#ui/time/format-time-pipe.ts';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import { ActivitySearch } from '../cards/activity-search.ts';
import { FtmActivityImgComponent } from '../cards/ftm-activity-img-component.ts';
import { FtmActivityMessages as Messages } from '../cards/ftm-activity-messages.ts';
import { FlexTimeActionsService } from '../flex-time-actions-service.ts';
import { FlexTimeActivityInstanceService } from '../flex-time-activity-instance-service.ts';
import { FlexTimePermissionsService } from '../flex-time-permissions-service.ts';
import { FlexTimeRegistrationService } from '../flex-time-registration-service.ts';
import type { ScheduledPeriod } from '../scheduled-period.ts';

/**
 * The flex periods of the person whose page is open, with their activities or a button to choose
 * one.
 */
@Component({
  selector: 'sl-ftm-activites-student-scheduler',
  imports: [
    FormatTimeRangePipe,
    FtmActivityImgComponent,
    NgTemplateOutlet,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlIconComponent,
    SlPressComponent,
    SlTagComponent,
  ],
  templateUrl: './ftm-student-scheduler-component.html',
  styleUrl: './ftm-student-scheduler-component.css',
})
export class FtmStudentSchedulerComponent {
  private readonly actions = inject(FlexTimeActionsService);
  private readonly alerts = inject(SystemAlertModalService);
  private readonly calls = injectCallRunner();
  private readonly destroyRef = inject(DestroyRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly instances = inject(FlexTimeActivityInstanceService);
  private readonly now = injectNow(MINUTE);
  private readonly permissions = inject(PermissionsService);
  private readonly registrations = inject(FlexTimeRegistrationService);
  private readonly rights = inject(FlexTimePermissionsService);
  private readonly root = inject(RootService);
  private readonly shown = injectShownPerson();
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly tag = viewChild.required<TemplateRef<unknown>>('tag');

  readonly schedule = input.required<readonly ScheduledPeriod[]>();
  /** Emits when the signed-in student has registered for an activity. */
  readonly activityRegistered = output<Registration>();

  protected readonly messages = Messages;
  protected readonly ASSIGNED = FlexRegistrationType.ASSIGNED;
  protected readonly typeOf = registrationTypeOf;
  /** Staff who manage activities can move the student anyway, so they see no lock. */
  protected readonly hasLock = computed(() => !this.rights.isFlexTimeSelfManager());
  protected readonly cards = computed(() => {
    const cards = this.schedule().map(period => this.cardOf(period));
    const next = cards.find(({ canRegister }) => canRegister);
    return cards.map(card => ({ ...card, isNext: card === next }));
  });

  protected async register(period: ScheduledPeriod, search = new ActivitySearch()): Promise<void> {
    const { id: periodId, date } = period;
    const day = fromDate(date!);
    const instance = await this.instances.openActivitySelector({
      startDate: day,
      endDate: day,
      periodId,
      selectorType: 'register',
      search,
    });
    if (!instance) return;
    if (this.shown.isProfile) {
      const selectedPeople = [this.shown.person()!];
      await this.actions.register({ activityId: instance.id, periodId, selectedPeople });
      this.focusPeriod(periodId);
    } else {
      const register = async () => {
        const isRefused = !(await this.registerSelf(instance));
        // Opens the selection again, because another activity may still have a seat.
        if (isRefused && !this.destroyRef.destroyed) void this.register(period, search);
      };
      await this.calls.run(register, { failed: Messages.REGISTRATION_ERROR });
    }
  }

  protected async openActivityModal(period: ScheduledPeriod): Promise<void> {
    const { activity, canChange } = this.cardOf(period);
    const wantsChange = await this.alerts.confirm({
      icon: 'sl-flextime-menu-o',
      iconColor: 'flextime',
      heading: activity?.name ?? '',
      message: activity?.description ?? '',
      detailedMessage: [
        [Messages.STATUS_LABEL, this.tag()],
        [Messages.TEACHER_LABEL, activity?.createdByPerson?.name ?? ''],
        [Messages.LOCATION_LABEL, activity?.location ?? ''],
      ],
      templateContext: { $implicit: period.myRegistration },
      confirmActionBtn: canChange ? Messages.CHANGE_BTN : '',
    });
    if (wantsChange) await this.register(period);
  }

  /** Resolves to false if the student was refused. A message has been shown then. */
  private async registerSelf({ id, periodId }: FlexTimeActivityInstance): Promise<boolean> {
    const call = this.registrations.register(this.shown.hash(), id);
    const { registration, error } = await this.root.addLoadingPromise(call);
    if (!registration) this.snackBar.error(error);
    // The registration is valid even if the student has left the page meanwhile.
    else if (!this.destroyRef.destroyed) {
      this.focusPeriod(periodId);
      this.activityRegistered.emit(registration);
    }
    return !!registration;
  }

  /** The registration replaces the button that was pressed, which would lose the focus. */
  private focusPeriod(id: number): void {
    this.host.querySelector<HTMLElement>(`[data-period="${id}"]`)?.focus({ preventScroll: true });
  }

  private cardOf(period: ScheduledPeriod) {
    const { myRegistration, studentRegistrationDeadline: deadline } = period;
    const isLate = isPastDeadline(deadline, this.now());
    const isOpen = !isLate && this.mayRegisterIn(period);
    return {
      period,
      activity: myRegistration?.registration.value?.activity,
      date: format(fromDate(period.date!), 'EEE MMM dd'),
      deadline: deadline && !isLate && format(fromDateTime(deadline), 'EEE MMM d, h:mm aaa'),
      isLate,
      isLocked: !isLate && !period.enableStudentSelfManagement,
      canRegister: isOpen && !myRegistration,
      canChange: isOpen && !!myRegistration && !myRegistration.cannotUnregister,
    };
  }

  /** Staff can register students in the periods in which they may manage activities. */
  private mayRegisterIn({ enableStudentSelfManagement }: ScheduledPeriod): boolean {
    if (this.permissions.hasPermission(Permission.FLEX_TIME_VIEW_MY_ACTIVITY)) return false;
    if (this.rights.isFlexTimeAdmin()) return true;
    const { rights, shown } = this;
    const mayAct = shown.isProfile ? rights.isFlexTimeSelfManager() : rights.isFlexTimeRegistrant();
    return mayAct && enableStudentSelfManagement;
  }
}
