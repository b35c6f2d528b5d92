/*
 * Loads the ticket holders of the event in the route and offers the actions on them: showing
 * guests, removing a person, exporting, uploading and adding. No action edits the loaded list
 * itself. The management service announces each change to the people under EVENT_PEOPLE_CHANGED,
 * and the list is bound to that key, so changes from other overlays and dialogs arrive the same
 * way. Actions that can fail here go through the call runner, which gets a text for the failure.
 */
import { Component, computed, inject, resource } from '@angular/core';
import { Router } from '@angular/router';
import type { PersonView } from '#generated/person';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { SlVirtualFeedComponent } from '#ui/list/sl-virtual-feed-component.ts';
import { toListSource } from '#ui/list/to-list-source.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlPersonListElement } from '#ui/person/sl-person-list-element.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { SlEllipsisComponent } from '#app/community/content/components/sl-ellipsis-component.ts';
import { EVENT_PEOPLE_CHANGED } from '#app/community/event-data/event-content-service.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { menuPosition } from '#app/core/loading/menu-position.ts';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import { EventGuestListDialogComponent } from './event-guest-list-dialog-component.ts';
import { EventManagementService } from './event-management-service.ts';
import { EventOverlayPage } from './event-overlay-page.ts';
import { eventOverlayCommands } from './event-overlays.ts';
import { TicketsSelector } from './event-selectors.ts';

/** The people with tickets, and their guests. */
@Component({
  selector: 'sl-event-tickets',
  imports: [
    SlBtnComponent,
    SlEllipsisComponent,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SlPersonListElement,
    SlStreamItemDirective,
    SlVirtualFeedComponent,
  ],
  templateUrl: './event-tickets-component.html',
  styles: `
    .actions {
      display: flex;
      flex-wrap: wrap;
      gap: 0.5rem;
      margin-bottom: 1rem;
    }
    sl-virtual-feed {
      --feed-item-margin-vert: 0;
    }
    sl-person-list-element :is(sl-btn, sl-ellipsis) {
      vertical-align: middle;
    }
  `,
})
export default class EventTicketsComponent extends EventOverlayPage {
  private readonly calls = injectCallRunner();
  private readonly host = inject(OverlayHost);
  private readonly root = inject(RootService);
  private readonly router = inject(Router);
  private readonly selector = inject(PeopleSelectorService);
  private readonly service = inject(EventManagementService);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  /**
   * Read once when the component is created. It is false in the native app.
   */
  protected readonly canDownloadExport = !inject(AppRuntimeService).isNativeApp();
  /**
   * The hash is the parameter, so another event in the route loads its own tickets.
   */
  protected readonly people = resource({
    params: this.hash,
    loader: ({ params }) => this.service.getEventTickets(params),
  });
  /**
   * The list is empty while nothing is loaded. The hasValue check also covers a failed load, where
   * reading the value would throw. The person hash identifies an entry.
   */
  protected readonly list = toListSource(
    computed(() => (this.people.hasValue() ? this.people.value() : [])),
    ({ personHash }) => personHash,
  );

  /**
   * The fields of this class exist only after super returns, so the resource can't be bound
   * earlier.
   */
  constructor() {
    super();
    refreshOn(EVENT_PEOPLE_CHANGED, this.people);
  }

  protected openGuestListDialog(eventPerson: PersonView): void {
    this.host.openDialog(EventGuestListDialogComponent, { data: { eventPerson } });
  }

  protected openMenu(event: MouseEvent, person: PersonView): void {
    // Stops the browser's own reaction to the event, such as its context menu, which would compete
    // with this one.
    event.preventDefault();
    const items = [{ name: this.messages.DELETE_PERSON, click: () => this.deletePerson(person) }];
    this.root.openGlobalMenu({ ...menuPosition(event), items });
  }

  private async deletePerson({ personHash }: PersonView): Promise<void> {
    const remove = async () => {
      // The service announces the change after the removal has succeeded, so nothing is taken out
      // of the list here. The promise is also handed to the root service, and the notice waits for
      // what that returns. If it rejects, the notice is skipped.
      const removal = this.service.removePeopleFromEvent(this.hash(), [personHash]);
      await this.root.addLoadingPromise(removal);
      this.snackBar.success(this.messages.REMOVED);
    };
    await this.calls.run(remove, { failed: this.messages.FAILED });
  }

  protected async downloadList(): Promise<void> {
    // The export changes nothing about the event, which onlyReads tells the runner.
    const download = () => this.service.exportEventTickets(this.hash());
    await this.calls.run(download, { failed: this.messages.DOWNLOAD_FAILED, onlyReads: true });
  }

  /**
   * The upload takes the place of this overlay, because both use the same outlet. It navigates
   * back here when it is done.
   */
  protected gotoUploadList(): void {
    void this.router.navigate(eventOverlayCommands('event-ticket-holder-upload', this.hash()));
  }

  /**
   * The selector gets only the event's hash. TicketsSelectorForm sends the chosen people through
   * addEventTickets, whose announcement brings the new tickets into this list.
   */
  protected gotoAddTicket(): void {
    const options = { title: this.messages.ADD_TICKETS, data: { contextHash: this.hash() } };
    void this.selector.open(TicketsSelector, 'add', options);
  }
}
