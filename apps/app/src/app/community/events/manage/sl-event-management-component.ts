/*
 * Shows an event's invite, going and ticket counts as tiles, adding three check-in counts and two
 * check-in buttons when that module is enabled. The counts load by `contextHash`, while titles,
 * times and the ticket flag come from `content`, so both inputs must describe the same event. A
 * press leads one of three ways: a router navigation for inviting, tickets and managers, a modal
 * table for the people with one status, or the people selector for checking in and out.
 */
import { Component, computed, inject, input, resource } from '@angular/core';
import { Router } from '@angular/router';
import { EventStatus } from '#domain/event/event-status.ts';
import { hasEventEnded } from '#domain/event/event-time.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import type { LongEventCardView } from '#generated/content_view';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlCountTileComponent } from '#ui/count-tile/sl-count-tile-component.ts';
import { stripHtml } from '#ui/html/sanitize-html.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { EVENT_PEOPLE_CHANGED } from '#app/community/event-data/event-content-service.ts';
import { eventDayText } from '#app/community/event-data/event-date-format.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import { EventManageMessages } from './event-manage-messages.ts';
import { type EventOverlay, eventOverlayCommands } from './event-overlays.ts';
import { type CheckDirection, EventManagementService } from './event-management-service.ts';
import { SlEventPeopleComponent } from './sl-event-people-component.ts';
import { EventCheckInSelector } from './event-selectors.ts';

/**
 * The figures about an event, for people who manage it. Each opens the list of the counted people.
 */
@Component({
  selector: 'sl-event-management',
  imports: [SlBtnComponent, SlCountTileComponent, SlLoadStatusComponent],
  template: `
    <header>
      <h2>{{ messages.EVENT_MANAGEMENT }}</h2>
      @if (isCheckinEnabled()) {
        <sl-btn size="small" [canGrow]="false" (pressed)="launchCheckInSelector('in')">{{
          messages.CHECK_IN
        }}</sl-btn>
        <sl-btn
          variant="outlined"
          size="small"
          [canGrow]="false"
          (pressed)="launchCheckInSelector('out')"
          >{{ messages.CHECK_OUT }}</sl-btn
        >
      }
    </header>
    <sl-load-status failureOnly [source]="counts" [failed]="messages.COUNTS_FAILED" />
    @if (counts.hasValue()) {
      <div class="tiles">
        @for (tile of tiles(); track tile.label) {
          <sl-count-tile
            horizontal
            [icon]="tile.icon"
            [count]="tile.count"
            [label]="tile.label"
            [disabled]="tile.disabled"
            (tileClicked)="tile.open()"
          />
        }
      </div>
    }
    <sl-btn variant="text" size="small" icon="sl-user-list" (pressed)="openOverlay('managers')">{{
      messages.MANAGERS
    }}</sl-btn>
  `,
  styles: `
    :host {
      display: grid;
      gap: 0.75rem;
      justify-items: start;
      padding: 1rem;
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-sunken);
    }
    header {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 0.5rem;
      width: 100%;
    }
    h2 {
      margin-right: auto;
      font: var(--sl-type-header-xs);
    }
    .tiles {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(9.75rem, 1fr));
      gap: 0.5rem;
      width: 100%;
    }
  `,
})
export class SlEventManagementComponent {
  private readonly overlays = inject(ModalOverlayService);
  private readonly router = inject(Router);
  private readonly selector = inject(PeopleSelectorService);
  private readonly service = inject(EventManagementService);
  private readonly sorla = inject(SorlaFacade);

  /**
   * Supplies what the loaded counts lack: the title, the times, the check-in reason and whether
   * the event has tickets.
   */
  readonly content = input.required<LongEventCardView>();
  readonly contextHash = input.required<string>();

  protected readonly messages = EventManageMessages;
  /**
   * Gates both the header buttons and the last three tiles, so the check-in controls and figures
   * appear and vanish together.
   */
  protected readonly isCheckinEnabled = computed(() =>
    this.sorla.getModuleEnabled(ModuleToggleKey.CHECKIN_ENABLED),
  );
  /**
   * Loads again whenever the context hash changes. The template shows the tiles only while there
   * is a value, and a failed load shows the message of the status element instead.
   */
  protected readonly counts = resource({
    params: this.contextHash,
    loader: ({ params }) => this.service.getEventManagementInfo(params),
  });
  protected readonly tiles = computed(() => {
    // Reading `value()` of a failed resource can throw, so `hasValue()` has to be asked first.
    const counts = this.counts.hasValue() ? this.counts.value() : undefined;
    if (!counts) return [];
    const { messages } = this;
    const { endTimestamp, hasTickets, startTimestamp } = this.content();
    // The template tracks tiles by label. Each recomputation makes new objects, but a tile with an
    // unchanged label keeps its element, so labels must be unique within the list.
    const tile = (
      label: string,
      icon: string,
      count: number,
      open: () => void,
      disabled = false,
    ) => ({ label, icon, count, open, disabled });
    // Returns a handler instead of calling it, so that computing the tiles doesn't open a table.
    const report = (status: EventStatus) => () => this.analyticsIconClicked(status);
    // The first tile doubles as the way to invite: with a count of 0 it is labelled INVITE, with
    // 12 it is labelled INVITED. It is disabled once the event has ended, and the tickets tile is
    // disabled for an event without tickets.
    const tiles = [
      tile(
        counts.inviteCount ? messages.INVITED : messages.INVITE,
        'sl-invite',
        counts.inviteCount,
        () => this.openOverlay('invite-people'),
        hasEventEnded(startTimestamp, endTimestamp),
      ),
      tile(messages.GOING, 'sl-user-list', counts.goingCount, report(EventStatus.GOING)),
      tile(
        messages.TICKETS,
        'sl-event-ticket',
        counts.ticketCount,
        () => this.openOverlay('tickets'),
        !hasTickets,
      ),
    ];
    // Without check-in the list ends here with three tiles. Otherwise three more follow, making
    // six.
    if (!this.isCheckinEnabled()) return tiles;
    const { CHECKED_IN, CHECKED_OUT, NOT_CHECKED_IN } = EventStatus;
    return [
      ...tiles,
      tile(messages.CHECKED_IN, 'sl-check-in', counts.checkinCount, report(CHECKED_IN)),
      tile(messages.CHECKED_OUT, 'sl-check-out', counts.checkoutCount, report(CHECKED_OUT)),
      tile(
        messages.NOT_CHECKED_IN,
        'sl-not-checked-in',
        counts.notCheckedInCount,
        report(NOT_CHECKED_IN),
      ),
    ];
  });

  /**
   * The resource itself is handed over, not its value, because the figures can change while the
   * context hash stays the same, and then `params` alone wouldn't cause another load.
   */
  constructor() {
    refreshOn(EVENT_PEOPLE_CHANGED, this.counts);
  }

  /**
   * The overlay is opened by navigation, so its commands carry the context hash that is current at
   * the time of the press.
   */
  protected openOverlay(overlay: EventOverlay): void {
    void this.router.navigate(eventOverlayCommands(overlay, this.contextHash()));
  }

  /**
   * Opens the same selector for both directions; `direction` alone tells it whether people are
   * checked in or out.
   */
  protected launchCheckInSelector(direction: CheckDirection): void {
    const { allDay, endTimestamp, eventReasonId, hasTickets, startTimestamp, title } =
      this.content();
    // The days of an event have the same title, and each has its own check-in.
    const day = eventDayText(startTimestamp, endTimestamp, true, allDay);
    // This plain text is both the selector's title and the `eventTitle` in its data, so the two
    // name the same day.
    const eventTitle = this.messages.TITLE_ON_DAY(stripHtml(title), day);
    void this.selector.open(EventCheckInSelector, direction, {
      title: eventTitle,
      data: { contextHash: this.contextHash(), eventReasonId, eventTitle, hasTickets },
    });
  }

  /**
   * The status picks the rows that the table shows first. The user can switch to another status
   * inside the overlay.
   */
  private analyticsIconClicked(status: EventStatus): void {
    const { hasTickets, title } = this.content();
    // SlEventPeopleComponent reads this object as EventPeopleData, so the keys must keep matching
    // that interface. The values are a copy made at the press, and later changes to the inputs
    // don't reach an open table.
    const data = {
      eventTitle: stripHtml(title),
      status,
      hasTickets,
      contextHash: this.contextHash(),
    };
    this.overlays.open(SlEventPeopleComponent, { data });
  }
}
