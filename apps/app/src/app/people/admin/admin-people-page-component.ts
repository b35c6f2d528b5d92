/*
 * Derives what the admin people page displays from AdminPeopleService and carries out the page's
 * actions. The component provides that service itself, so each page has its own figures and
 * filters, which go when the page does. The activity shares and the chart are computed from the
 * service's signals and follow their changes. Exporting goes through the same service, resending
 * through PeopleManagerService after a confirmation, and both report a failure in the snack bar.
 */
import { DatePipe, DecimalPipe } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { fromDate } from '#domain/date';
import {
  SystemAlertCloseEventType,
  SystemAlertModalService,
  SystemAlertModalType,
} from '#ui/alert-modal';
import { SystemAlertSnackBarService } from '#ui/alert';
import { SlAvatarComponent } from '#ui/avatar';
import { SlBtnComponent } from '#ui/button';
import { FormCheckboxComponent } from '#ui/checkbox';
import { SlChipComponent } from '#ui/chip';
import { SlCountTileComponent } from '#ui/count-tile';
import { SlEmptyStateComponent } from '#ui/empty-state';
import {
  SlStreamItemDirective,
  SlStreamScrollerComponent,
  SlTableStreamHeaderDirective,
} from '#ui/list';
import { SlPersonMinimalComponent } from '#ui/person';
import { SlNavsearchComponent } from '#ui/search-field';
import { withReason } from '../../core/failure/index.ts';
import { RootService } from '../../core/loading/index.ts';
import { PeopleManagerService } from '../people-manager-service.ts';
import { personFormLink } from '../people-route.ts';
import { AdminPeopleMessages, ResendInvitesMessages } from './admin-people-messages.ts';
import { AdminPeopleService } from './admin-people-service.ts';

/** Who has joined the Sorla and comes by, by their roles, and the list of them. */
@Component({
  selector: 'sl-admin-people-page',
  imports: [
    DatePipe,
    DecimalPipe,
    FormCheckboxComponent,
    RouterLink,
    SlAvatarComponent,
    SlBtnComponent,
    SlChipComponent,
    SlCountTileComponent,
    SlEmptyStateComponent,
    SlNavsearchComponent,
    SlPersonMinimalComponent,
    SlStreamItemDirective,
    SlStreamScrollerComponent,
    SlTableStreamHeaderDirective,
  ],
  providers: [AdminPeopleService],
  templateUrl: './admin-people-page-component.html',
  styleUrl: './admin-people-page-component.css',
})
export class AdminPeoplePageComponent {
  private readonly root = inject(RootService);
  private readonly router = inject(Router);
  private readonly modals = inject(SystemAlertModalService);
  private readonly peopleManager = inject(PeopleManagerService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  protected readonly people = inject(AdminPeopleService);
  protected readonly messages = AdminPeopleMessages;
  protected readonly formLink = personFormLink;
  protected readonly fromDate = fromDate;

  /**
   * Takes the last role entry as the total. Before the figures arrive there is none, and the three
   * shares are 0%.
   */
  protected readonly activity = computed(() => {
    const total = this.people.secondaryStatFilters().at(-1);
    // Math.max keeps the divisor at 1 or more, so a total of 0 doesn't lead to a division by zero.
    // A count of 45 out of 180 gives 4500 / 180, so 25%.
    const share = (count = 0) => `${Math.round((100 * count) / Math.max(1, total?.total ?? 0))}%`;
    return [
      { label: AdminPeopleMessages.DAILY, share: share(total?.daily) },
      { label: AdminPeopleMessages.WEEKLY, share: share(total?.weekly) },
      { label: AdminPeopleMessages.MONTHLY, share: share(total?.monthly) },
    ];
  });

  /**
   * Lays the slices end to end around a circle. Values 1 and 3 have the sum 4, so the first runs
   * from 0% to 25% and the second from 25% to 100%.
   */
  protected readonly chart = computed(() => {
    const slices = this.people.slices();
    const sum = slices.reduce((total, { value }) => total + value, 0);
    let end = 0;
    const stops = slices.map(({ color, value }) => {
      // Each slice starts where the previous one ended, so map has to run in order and end has to
      // live outside it.
      const start = end;
      end += (100 * value) / sum;
      return `${color} ${start}% ${end}%`;
    });
    // A gradient without stops isn't valid CSS, so no slices give null.
    return stops.length ? `conic-gradient(${stops.join(', ')})` : null;
  });

  protected addPerson(): void {
    void this.router.navigate(personFormLink());
  }

  protected async exportPeople(): Promise<void> {
    try {
      // Awaited inside the try, so that a failed export reaches the catch below.
      await this.root.addLoadingPromise(this.people.exportPeople());
    } catch (error) {
      this.snackBar.error(withReason(AdminPeopleMessages.EXPORT_ERROR, error));
    }
  }

  protected async resendAllInviteEmails(): Promise<void> {
    // Read once, so heading and question name the same number even if the figures reload in
    // between. It is only shown; the resend call takes no count.
    const count = this.people.unregisteredCount();
    const modal = await this.modals.open({
      modalType: SystemAlertModalType.WARNING,
      heading: ResendInvitesMessages.HEADING(count),
      message: ResendInvitesMessages.QUESTION(count),
      confirmActionBtn: ResendInvitesMessages.PROCEED,
      closeBtn: ResendInvitesMessages.CANCEL,
    });
    // A dialog that closes without a value gives undefined, which the next line treats like a
    // refusal.
    const answer = await firstValueFrom(modal.closed, { defaultValue: undefined });
    if (answer?.type !== SystemAlertCloseEventType.CONFIRM) return;
    try {
      await this.peopleManager.resendAllInvites();
      this.snackBar.success(ResendInvitesMessages.SUCCESS);
    } catch (error) {
      // The person sees only a general text, so the cause is kept in the console.
      console.error(error);
      this.snackBar.error(ResendInvitesMessages.ERROR);
    }
  }
}
