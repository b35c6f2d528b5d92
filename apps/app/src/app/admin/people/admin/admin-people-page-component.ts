/*
 * Shows figures about the people of a Sorla and offers to add people, export the list and send
 * invites again. The people service holds the filters and figures, and this component derives
 * texts, percentages and the pie chart from them through computed signals. Actions that can fail
 * run through a call runner with their own error message. Adding people asks for a choice in a
 * dialog first and then navigates, and sending invites asks for a confirmation.
 */
import { DatePipe, DecimalPipe } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { min } from 'date-fns';
import { fromDate } from '#domain/date/proto-date-converters.ts';
import { Permission } from '#domain/role/permission.ts';
import { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import type { Date as CalendarDate } from '#generated/common';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FormCheckboxComponent } from '#ui/checkbox/form-checkbox-component.ts';
import { SlChipComponent } from '#ui/chip/sl-chip-component.ts';
import { SlCountTileComponent } from '#ui/count-tile/sl-count-tile-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import {
  SlStreamItemDirective,
  SlTableStreamHeaderDirective,
} from '#ui/list/sl-stream-item-directive.ts';
import { SlStreamScrollerComponent } from '#ui/list/sl-stream-scroller-component.ts';
import { SlFailureComponent } from '#ui/load-status/sl-failure-component.ts';
import { SlPersonMinimalComponent } from '#ui/person/sl-person-minimal-component.ts';
import { SlNavsearchComponent } from '#ui/search-field/sl-navsearch-component.ts';
import { SlPlaceholderSkeletonComponent } from '#ui/skeleton/sl-placeholder-skeleton-component.ts';
import { SlSuccessDialogService } from '#ui/success/sl-success-dialog-service.ts';
import { SlTooltipComponent } from '#ui/text/sl-tooltip-component.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { PeopleManagerService } from '../people-manager-service.ts';
import { PEOPLE_IMPORT_LINK, personFormLink } from '../people-route.ts';
import { type AddPeopleChoice, AddPeopleDialogComponent } from './add-people-dialog-component.ts';
import { AdminPeopleMessages, ResendInvitesMessages } from './admin-people-messages.ts';
import { AdminPeopleService } from './admin-people-service.ts';
import { ParentGroupSelectComponent } from './parent-group-select-component.ts';

/** The statistics of the Sorla's people by role and registration, with the list of these people. */
@Component({
  selector: 'sl-admin-people-page',
  imports: [
    DatePipe,
    DecimalPipe,
    FormCheckboxComponent,
    ParentGroupSelectComponent,
    RouterLink,
    SlAvatarComponent,
    SlBtnComponent,
    SlChipComponent,
    SlCountTileComponent,
    SlFailureComponent,
    SlNavsearchComponent,
    SlPersonMinimalComponent,
    SlPlaceholderSkeletonComponent,
    SlStreamItemDirective,
    SlStreamScrollerComponent,
    SlTableStreamHeaderDirective,
    SlTooltipComponent,
  ],
  providers: [AdminPeopleService],
  templateUrl: './admin-people-page-component.html',
  styleUrl: './admin-people-page-component.css',
})
export class AdminPeoplePageComponent {
  private readonly root = inject(RootService);
  private readonly router = inject(Router);
  private readonly modals = inject(SystemAlertModalService);
  private readonly overlayHost = inject(OverlayHost);
  private readonly saves = inject(RunningSaves);
  private readonly successDialog = inject(SlSuccessDialogService);
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly permissions = inject(PermissionsService);
  private readonly peopleManager = inject(PeopleManagerService);
  /**
   * The component provides this service itself, so its state starts and ends with the page. Child
   * components that inject it get the same instance.
   */
  protected readonly people = inject(AdminPeopleService);
  private readonly calls = injectCallRunner();
  protected readonly messages = AdminPeopleMessages;
  protected readonly formLink = personFormLink;
  /** The backend sends the day in UTC, which in the evening can already be tomorrow. */
  protected readonly lastLogin = (day: CalendarDate) => min([fromDate(day), new Date()]);

  /** The phone shell can't save files. */
  protected readonly canDownloadExport = !inject(AppRuntimeService).isNativeApp();
  /**
   * Both are needed: the Sorla must have the district feature, and the user must be allowed to use
   * any parent group.
   */
  protected readonly canChooseSchool = computed(
    () =>
      this.sorlaFacade.getSetting(SorlaSettingKey.FEATURE_DISTRICT_ENABLED) &&
      this.permissions.hasPermission(Permission.GROUP_ALLOW_ANY_PARENT_GROUP),
  );
  /**
   * Sending invites has a runner apart from the one for the export. It is protected, so the
   * template can read it.
   */
  protected readonly resending = injectCallRunner();
  /**
   * Turns a number into a list to loop over: 3 gives 0, 1 and 2.
   */
  protected readonly placesFor = (length: number) => Array.from({ length }, (_, index) => index);

  /**
   * Joins the titles of the active filters into one text, which is empty if nothing is selected.
   */
  protected readonly selections = computed(() =>
    this.people
      .active()
      .map(({ title }) => title)
      .join(', '),
  );

  /**
   * Shows how many of the people have signed in per day, week and month, as a share of the total.
   */
  protected readonly activity = computed(() => {
    // The last entry is used as the total of all rows, so the order in the service matters here.
    const total = this.people.secondaryStatFilters().at(-1);
    // With 120 people, of whom 30 were active, this gives 25%. Until there is a total, the result
    // is the placeholder, not 0%. Dividing by at least 1 makes a Sorla without people show 0%
    // instead of NaN.
    const share = (count = 0) =>
      total
        ? `${Math.round((100 * count) / Math.max(1, total.total))}%`
        : AdminPeopleMessages.UNKNOWN;
    return [
      { label: AdminPeopleMessages.DAILY, share: share(total?.daily) },
      { label: AdminPeopleMessages.WEEKLY, share: share(total?.weekly) },
      { label: AdminPeopleMessages.MONTHLY, share: share(total?.monthly) },
    ];
  });

  /**
   * Builds a CSS cone gradient in which each slice begins where the previous one ends. Values of
   * 30 and 10 add up to 40, so the first color runs from 0% to 75% and the second from 75% to
   * 100%. Without slices, the result is null, as a gradient without colors would be invalid CSS.
   */
  protected readonly chart = computed(() => {
    const slices = this.people.slices();
    const sum = slices.reduce((total, { value }) => total + value, 0);
    // Carries the end of one slice over to the next, so the slices must be visited in order.
    let end = 0;
    const stops = slices.map(({ color, value }) => {
      const start = end;
      end += (100 * value) / sum;
      return `${color} ${start}% ${end}%`;
    });
    return stops.length ? `conic-gradient(${stops.join(', ')})` : null;
  });

  protected openAddPeopleDialog(): void {
    this.overlayHost
      .openDialog<AddPeopleChoice>(AddPeopleDialogComponent)
      .closed.subscribe(choice => {
        // There is no choice if the dialog was dismissed, and the user then stays on this page. A
        // single person leads to the form, several lead to the import.
        if (choice)
          void this.router.navigate(choice === 'single' ? personFormLink() : PEOPLE_IMPORT_LINK);
      });
  }

  protected async exportPeople(): Promise<void> {
    await this.calls.run(
      async () => {
        // The promise is awaited here so that a failed export reaches the runner and its message
        // appears.
        await this.root.addLoadingPromise(this.people.exportPeople());
      },
      { failed: AdminPeopleMessages.EXPORT_ERROR, onlyReads: true },
    );
  }

  /**
   * Counts the open invites, asks for a confirmation and only then sends. If the count or the
   * sending fails, the success dialog is never reached and the runner gets the error.
   */
  protected async resendAllInviteEmails(): Promise<void> {
    await this.resending.run(
      async () => {
        // The count is fetched right before the question, so the user confirms a current number.
        // Declining ends the action without a message.
        if (!(await this.confirmResend(await this.people.countInvites()))) return;
        // Only the sending is registered as a running save. The time that the user spends on the
        // question is not part of it.
        await this.saves.add(this.peopleManager.resendAllInvites());
        this.successDialog.open();
      },
      // The question isn't a save yet.
      { failed: ResendInvitesMessages.ERROR, onlyReads: true },
    );
  }

  /**
   * The invites go to everybody who has not registered, whatever the filters say. If the filters
   * hide some of these people, a second sentence says so, because the count can then be higher
   * than the list suggests.
   */
  private confirmResend(count: number): Promise<boolean> {
    const { QUESTION, REGARDLESS_OF_FILTERS } = ResendInvitesMessages;
    const question = QUESTION(count);
    return this.modals.confirm({
      modalType: SystemAlertModalType.WARNING,
      heading: ResendInvitesMessages.HEADING(count),
      message: this.people.hidesInvites() ? `${question} ${REGARDLESS_OF_FILTERS}` : question,
      confirmActionBtn: ResendInvitesMessages.PROCEED,
      closeBtn: ResendInvitesMessages.CANCEL,
    });
  }
}
