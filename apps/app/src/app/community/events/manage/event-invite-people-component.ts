import { Component, computed, inject, resource } from '@angular/core';
import { describeRestrictionError } from '#domain/restriction/restriction-error.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import type { PersonView } from '#generated/person';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { SlVirtualFeedComponent } from '#ui/list/sl-virtual-feed-component.ts';
import { toListSource } from '#ui/list/to-list-source.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlPersonListElement } from '#ui/person/sl-person-list-element.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { ContentDataCacheService } from '#app/community/content/content-data-cache-service.ts';
import { EVENT_PEOPLE_CHANGED } from '#app/community/event-data/event-content-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import { EventManagementService } from './event-management-service.ts';
import { EventOverlayPage } from './event-overlay-page.ts';
import { EventInviteSelector } from './event-selectors.ts';
import { EventTicketScanDialogService } from './event-ticket-scan-dialog-service.ts';

/** The invited people with their answers. They can be checked in here. */
@Component({
  selector: 'sl-event-invite-people',
  imports: [
    SlBtnComponent,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SlPersonListElement,
    SlStreamItemDirective,
    SlTagComponent,
    SlVirtualFeedComponent,
  ],
  template: `
    <sl-overlay-primary
      size="small"
      [overlayTitle]="messages.INVITED"
      [overlaySubtitle]="eventTitle()"
      [backText]="messages.BACK"
      (back)="leave()"
    >
      <sl-load-status [source]="people" [failed]="messages.INVITED_FAILED" />
      @if (people.hasValue()) {
        @if (people.value().length) {
          <p>{{ messages.INVITED_TITLE }}</p>
        } @else {
          <sl-empty-state [title]="messages.NOBODY_INVITED" />
        }
        <sl-virtual-feed [source]="list">
          <ng-template [slStreamItem]="list" let-person>
            <sl-person-list-element showContent noWrap [person]="person">
              <sl-tag>{{ stateOf(person) }}</sl-tag>
              @if (isCheckinEnabled() && !person.checkedInTime) {
                <sl-btn
                  variant="outlined"
                  size="small"
                  (pressed)="checkInUser(person.personHash)"
                  >{{ messages.CHECK_IN }}</sl-btn
                >
              }
            </sl-person-list-element>
          </ng-template>
        </sl-virtual-feed>
      }
      <ng-template #overlayFooter>
        <sl-btn wide (pressed)="launchInvitePeopleSelector()">{{ messages.INVITE }}</sl-btn>
      </ng-template>
    </sl-overlay-primary>
  `,
  styles: `
    p {
      margin-bottom: 0.5rem;
      color: var(--sl-text-muted);
    }
    sl-tag {
      margin-right: 0.5rem;
    }
    sl-virtual-feed {
      --feed-item-margin-vert: 0;
    }
  `,
})
export default class EventInvitePeopleComponent extends EventOverlayPage {
  private readonly cache = inject(ContentDataCacheService);
  private readonly calls = injectCallRunner();
  private readonly dialogs = inject(EventTicketScanDialogService);
  private readonly selector = inject(PeopleSelectorService);
  private readonly service = inject(EventManagementService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly sorla = inject(SorlaFacade);

  protected readonly isCheckinEnabled = computed(() =>
    this.sorla.getModuleEnabled(ModuleToggleKey.CHECKIN_ENABLED),
  );
  protected readonly people = resource({
    params: this.hash,
    loader: ({ params }) => this.service.getEventInvitePeople(params),
  });
  protected readonly list = toListSource(
    computed(() => (this.people.hasValue() ? this.people.value() : [])),
    ({ personHash }) => personHash,
  );

  constructor() {
    super();
    refreshOn(EVENT_PEOPLE_CHANGED, this.people);
  }

  protected stateOf({ currentStatus }: PersonView): string {
    return this.messages.STATUS_OF[currentStatus] ?? this.messages.INVITED;
  }

  protected launchInvitePeopleSelector(): void {
    void this.selector.open(EventInviteSelector, 'invite', { data: { contextHash: this.hash() } });
  }

  protected async checkInUser(personHash: string): Promise<void> {
    await this.calls.run(() => this.checkIn(personHash), { failed: this.messages.FAILED });
  }

  private async checkIn(personHash: string): Promise<void> {
    const contextHash = this.hash();
    const view = (await this.cache.getData({ contextHash, storeData: true }))?.view;
    if (view?.case !== 'longEventCard') return;
    const { eventReasonId } = view.value;
    const result = await this.dialogs.openForChosen({
      eventContextHash: contextHash,
      eventReasonId,
      direction: 'in',
      selectedPersonHashes: [personHash],
    });
    const [error] = result?.errors ?? [];
    if (!error) return;
    const words = { verb: this.messages.CHECK_IN, action: this.messages.CHECK_IN };
    this.snackBar.error(describeRestrictionError(error, words).message);
  }
}
