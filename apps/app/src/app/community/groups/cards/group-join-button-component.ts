/*
 * Shows the one membership action that fits the user's rank in a group. The template chooses by
 * `rank`: owners see a text, members a button to leave if the facade allows it, and pending users
 * a button to cancel. Other ranks get a join button if the facade finds a rank that joining would
 * lead to. The component changes nothing itself; a press emits an output, and the rank in the
 * `group` input decides what appears next.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import type { GroupRecord } from '#domain/group/group-record.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { GroupCardMessages } from '../groups-messages.ts';

/**
 * The button that joins a group, cancels a request to join it, or leaves it. Empty if the user can do
 * neither.
 */
@Component({
  selector: 'sl-group-join-button',
  imports: [SlBtnComponent],
  template: `
    @let name = group().name;
    @switch (group().rank) {
      @case ('OWNER') {
        <span>{{ messages.OWNER }}</span>
      }
      @case ('MEMBER') {
        @if (groups.mayLeave(group())) {
          <sl-btn
            variant="outlined"
            size="small"
            [label]="messages.LEAVE + ': ' + name"
            (pressed)="leaveGroup.emit()"
          >
            {{ messages.LEAVE }}
          </sl-btn>
        }
      }
      @case ('PENDING') {
        <sl-btn
          variant="outlined"
          size="small"
          [label]="messages.CANCEL_REQUEST + ': ' + name"
          (pressed)="cancelRequestToJoin.emit(group())"
        >
          {{ messages.CANCEL_REQUEST }}
        </sl-btn>
      }
      @default {
        @if (rankAfterJoin(); as rank) {
          @let label = rank === 'PENDING' ? messages.REQUEST : messages.JOIN;
          <sl-btn
            variant="outlined"
            size="small"
            [label]="label + ': ' + name"
            [loading]="group().rank === 'LOADING'"
            (pressed)="requestToJoin.emit(group())"
          >
            {{ label }}
          </sl-btn>
        }
      }
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      align-items: center;
      min-height: 2rem;
    }
    span {
      color: var(--sl-text-muted);
      font: var(--sl-type-label-sm);
    }
  `,
})
export class GroupJoinButtonComponent {
  protected readonly groups = inject(GroupsFacade);

  readonly group = input.required<GroupRecord>();

  readonly requestToJoin = output<GroupRecord>();
  readonly cancelRequestToJoin = output<GroupRecord>();
  /**
   * Carries no group, unlike the other two outputs, so a listener has to know which group this
   * button belongs to.
   */
  readonly leaveGroup = output();

  protected readonly messages = GroupCardMessages;
  /**
   * If joining would lead to `PENDING`, the button is labelled as a request; without a result
   * there is no button. The rank `LOADING` also reaches this case, so the spinner appears just as
   * long as the facade still returns a rank for such a group.
   */
  protected readonly rankAfterJoin = computed(() => this.groups.findRankAfterJoin(this.group()));
}
