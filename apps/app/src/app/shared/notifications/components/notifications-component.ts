/*
 * Shows the paged notification list under a filter that is kept in the URL's query parameters. The
 * toggle only writes the parameter; the current filter is computed from it and feeds both the
 * toggle and the scroller. Creating the component also asks for push permission, clears the badge
 * count and starts marking entries as viewed. Opening an item goes to the handler service and to
 * the list service, and neither waits for the other.
 */
import { Component, computed, effect, inject, untracked } from '@angular/core';
import { Router } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import type { Notification } from '#generated/notification';
import { FirebaseMessaging } from '#platform/push/firebase-messaging.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { SlPagedScrollerComponent } from '#ui/list/sl-paged-scroller-component.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { QueryParamService } from '#app/core/query-params/query-param-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { NotificationBadgeSyncService } from '../notification-badge-sync-service.ts';
import { NotificationHandlerService } from '../notification-handler-service.ts';
import { NotificationMessages } from '../notification-messages.ts';
import { NotificationsFacade } from '../notifications-facade.ts';
import { NotificationItemComponent } from '../list/notification-item-component.ts';
import { NotificationListService } from '../list/notification-list-service.ts';

/**
 * Each value serves as query parameter, toggle option and list filter, so the three must stay
 * equal. The first entry is also the fallback for an unknown value.
 */
const FILTERS = [
  { value: 'all', label: NotificationMessages.ALL, empty: NotificationMessages.EMPTY },
  { value: 'unread', label: NotificationMessages.UNREAD, empty: NotificationMessages.EMPTY_UNREAD },
  { value: 'read', label: NotificationMessages.READ, empty: NotificationMessages.EMPTY_READ },
] as const;

/** The user's notifications, the newest first. */
@Component({
  selector: 'sl-notifications',
  imports: [
    NotificationItemComponent,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlPagedScrollerComponent,
    SlStreamItemDirective,
    ToggleGroupComponent,
  ],
  providers: [NotificationListService, QueryParamService],
  template: `
    <div class="head">
      <h2 class="header-md">{{ messages.TITLE }}</h2>
      @if (canAlert()) {
        <sl-btn variant="outlined" icon="broadcast" [canGrow]="false" (pressed)="openAlert()">
          {{ messages.ALERT }}
        </sl-btn>
      }
      <sl-toggle-group
        [label]="messages.FILTER"
        [options]="filters"
        [value]="filter().value"
        (valueChange)="onFilterChange($event)"
      />
    </div>
    <sl-paged-scroller [dataSource]="list" [filter]="filter().value">
      <ng-template [slStreamItem]="list" let-notification>
        <sl-notification
          [notification]="notification"
          [read]="notifications.isRead(notification)"
          (opened)="open(notification)"
        />
      </ng-template>
      <sl-empty-state [title]="filter().empty" />
    </sl-paged-scroller>
  `,
  styles: `
    :host {
      display: block;
      max-width: 34rem;
      margin: 0 auto;
      padding: 1.5rem 1rem 2rem;
    }
    .head {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 0.5rem;
      margin-bottom: 0.75rem;
    }
    h2 {
      margin-right: auto;
    }
    @media (width < 960px) {
      :host {
        padding-top: 1rem;
      }
    }
  `,
})
export class NotificationsComponent {
  private readonly permissions = inject(PermissionsService);
  private readonly queryParams = inject(QueryParamService);
  private readonly query = this.queryParams.useQueryParams({ filter: 'all' });
  private readonly router = inject(Router);
  private readonly handlers = inject(NotificationHandlerService);
  /**
   * The component provides this service itself, so each instance of the page has its own list,
   * which ends together with it.
   */
  private readonly service = inject(NotificationListService);
  protected readonly list = this.service.list;
  protected readonly notifications = inject(NotificationsFacade);

  protected readonly filters = FILTERS;
  /**
   * The parameter can hold whatever the URL says. With ?filter=foo no entry matches, and the first
   * one, 'all', applies.
   */
  protected readonly filter = computed(
    () => FILTERS.find(({ value }) => value === this.query().filter) ?? FILTERS[0],
  );
  /**
   * Decides only whether the button is drawn. A refusal by the server is handled where the alert
   * is sent.
   */
  protected readonly canAlert = computed(() =>
    this.permissions.hasPermission(Permission.APP_BROADCAST_SEND),
  );
  protected readonly messages = NotificationMessages;

  constructor() {
    // A rejected request is reported instead of becoming an unhandled rejection. The report
    // function is passed without its object, so it must not depend on being called as a method.
    inject(FirebaseMessaging).requestPermission().catch(inject(FailureService).report);
    inject(NotificationBadgeSyncService).clearBadgeCount();
    // Notifications that arrive while the list is open count as viewed too.
    effect(() => {
      // Reading entries() makes the effect run again whenever the entries change. Marking runs
      // untracked, so that signals read inside markAllViewed() don't become dependencies too;
      // otherwise a change it makes to them could start the effect again. With no entries there is
      // nothing to mark.
      if (this.notifications.entries().length) untracked(() => this.notifications.markAllViewed());
    });
  }

  protected open(notification: Notification): void {
    // Neither promise is awaited. The check may need several requests to search the list, and
    // opening must not wait for that.
    void this.handlers.clickNotification(notification);
    void this.service.checkOpened(notification);
  }

  /**
   * Writes to the URL only. The computed filter picks up the new value from there, so no second
   * copy of it has to be kept in step.
   */
  protected onFilterChange(filter: unknown): void {
    void this.queryParams.updateQueryParams({ filter });
  }

  protected openAlert(): void {
    // Fills only the named overlay outlet, so the page below stays in place. Without preserving
    // the parameters, ?filter=unread would be dropped and the list behind would switch back to
    // 'all'.
    void this.router.navigate(['/', { outlets: { [OverlayOutlet.OVERLAY]: ['broadcast'] } }], {
      queryParamsHandling: 'preserve',
    });
  }
}
