import { Component, computed, inject, input } from '@angular/core';
import { EventStatus } from '#domain/event/event-status.ts';
import { hasEventEnded, isEventHappening } from '#domain/event/event-time.ts';
import { Permission } from '#domain/role/permission.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import type { ShortEventCardView } from '#generated/content_view';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { stripHtml } from '#ui/html/sanitize-html.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { formatCount } from '#ui/text/format-count.ts';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { EventContentService } from '#app/community/event-data/event-content-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { EventCardsMessages } from './event-cards-messages.ts';

/** The fields that both cards of an event share. */
export type EventCardView = Pick<
  ShortEventCardView,
  | 'title'
  | 'eventStatus'
  | 'goingCount'
  | 'startTimestamp'
  | 'endTimestamp'
  | 'allDay'
  | 'allowSelfCheckIn'
  | 'eventReasonId'
> & { readonly hasCode: boolean };

/** The number beside "Going" is shown from this count on. */
const SHOWN_COUNT = 15;
const ATTENDED: readonly string[] = [EventStatus.CHECKED_IN, EventStatus.CHECKED_OUT];

/** The buttons for answering an event, and for checking in and out while it takes place. */
@Component({
  selector: 'sl-event-going-state',
  imports: [SlBtnComponent, ToggleGroupComponent],
  template: `
    @switch (offer()) {
      @case ('answers') {
        <sl-toggle-group
          [label]="messages.STATE(status())"
          [options]="answers()"
          [value]="status()"
          (valueChange)="answer($event)"
        />
      }
      @case ('check in') {
        <sl-btn size="small" icon="sl-check-in" (pressed)="checkIn()">{{
          messages.CHECK_IN
        }}</sl-btn>
      }
      @case ('check out') {
        <sl-btn
          variant="outlined"
          size="small"
          icon="sl-check-out"
          (pressed)="answer(EventStatus.CHECK_OUT)"
          >{{ messages.CHECK_OUT }}</sl-btn
        >
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }
    :host:empty {
      display: none;
    }
  `,
})
export class EventGoingStateComponent {
  private readonly calls = injectCallRunner();
  private readonly events = inject(EventContentService);
  private readonly host = inject(OverlayHost);
  private readonly now = injectNow(MINUTE);
  private readonly permissions = inject(PermissionsService);
  private readonly sorla = inject(SorlaFacade);

  readonly content = input.required<EventCardView>();
  readonly context = input.required<string>();

  protected readonly EventStatus = EventStatus;
  protected readonly messages = EventCardsMessages;
  protected readonly status = computed(() =>
    this.events.statusOf(this.context(), this.content().eventStatus),
  );
  protected readonly answers = computed(() => {
    const count = this.events.goingCountOf(this.context(), this.content());
    const { GOING, MAYBE, CANT_GO } = this.messages;
    return [
      {
        value: EventStatus.GOING,
        label: count < SHOWN_COUNT ? GOING : `${formatCount(count)} ${GOING}`,
      },
      { value: EventStatus.INTERESTED, label: MAYBE },
      { value: EventStatus.NOT_GOING, label: CANT_GO },
    ];
  });
  protected readonly offer = computed(() => {
    this.now();
    const { startTimestamp, endTimestamp, allowSelfCheckIn, hasCode } = this.content();
    const canCheckIn =
      this.sorla.getModuleEnabled(ModuleToggleKey.CHECKIN_ENABLED) && allowSelfCheckIn && hasCode;
    const status = this.status();
    // People who have checked in may check out at any time, even without the permission.
    if (ATTENDED.includes(status)) {
      return canCheckIn && status === EventStatus.CHECKED_IN ? 'check out' : undefined;
    }
    const isOpen = canCheckIn && isEventHappening(startTimestamp, endTimestamp);
    // An event without an end counts as over after its start, but people can still check in.
    if (isOpen && this.permissions.hasPermission(Permission.SELF_CHECKIN)) return 'check in';
    return hasEventEnded(startTimestamp, endTimestamp) ? undefined : 'answers';
  });

  protected answer(status: unknown): void {
    const { eventReasonId } = this.content();
    void this.events.setStatus(this.context(), status as EventStatus, eventReasonId);
  }

  /** Asks for the code that is announced at the event. */
  protected async checkIn(): Promise<void> {
    const open = async () => {
      const { EventCodeCheckInDialogComponent } =
        await import('#ui/content-dialog/event-code-check-in-dialog-component.ts');
      const { eventReasonId, title } = this.content();
      const eventTitle = stripHtml(title);
      const context = this.context();
      // The user may close the dialog before the answer arrives.
      const checkInToEvent = async (id: number, code: string) => {
        const answer = await this.events.checkInToEvent(id, code);
        if (answer.errorMessage) this.events.refresh(context);
        else this.events.setCheckIn(context, EventStatus.CHECKED_IN);
        return answer;
      };
      this.host.openDialog(EventCodeCheckInDialogComponent, {
        data: { eventReasonId, eventTitle, checkInToEvent },
      });
    };
    await this.calls.run(open, { failed: this.messages.CODE_FAILED });
  }
}
