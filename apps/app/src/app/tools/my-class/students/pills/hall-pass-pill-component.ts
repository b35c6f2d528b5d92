import { Component, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { format } from 'date-fns';
import {
  HALL_PASS_STATUS_COLOR,
  type HallPassDashboardItem,
  hpmCanApprove,
} from '#app/school/hall-pass/pass-status.ts';
import { HallPassTimerComponent } from '#app/school/hall-pass/components/hall-pass-timer-component.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { HallPassStatus, isPassRunning } from '#domain/hall-pass/hall-pass-status.ts';
import { Permission } from '#domain/role/permission.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { MyClassMessages } from '../../my-class-messages.ts';
import { type PillAction, PillMenuComponent, type PillView } from './pill-menu-component.ts';
import { StudentPillMessages as Messages } from './student-pill-messages.ts';
import type { PillType } from './tt-pill-component.ts';

const { ACTIVE, ENDED, OVERDUE, PENDING_APPROVAL } = HallPassStatus;

/** The states that have a pill. */
export const PASS_STATUS_TO_TYPE: Readonly<Partial<Record<HallPassStatus, PillType>>> = {
  [PENDING_APPROVAL]: 'pending',
  [OVERDUE]: 'overdue',
  [ACTIVE]: 'success',
  [ENDED]: 'muted',
};
const PILL_LABELS: Readonly<Partial<Record<HallPassStatus, string>>> = {
  [PENDING_APPROVAL]: MyClassMessages.ARIA_LABEL_REQUESTED_HALL_PASS_DETAILS,
  [OVERDUE]: MyClassMessages.ARIA_LABEL_OVERDUE_HALL_PASS_DETAILS,
  [ACTIVE]: MyClassMessages.ARIA_LABEL_ACTIVE_HALL_PASS_DETAILS,
  [ENDED]: MyClassMessages.ARIA_LABEL_ENDED_HALL_PASS_DETAILS,
};

export interface HallPassChange {
  readonly action: 'end' | 'approve' | 'deny';
  readonly hallPass: HallPassDashboardItem;
  /** The buttons beside the pill act at once. The actions in its menu ask first. */
  readonly opts?: { readonly skipConfirmation: boolean };
}

/** A student's pass with its countdown, and buttons to end, approve or deny it. */
@Component({
  selector: 'sl-tt-hall-pass-pill',
  imports: [
    HallPassTimerComponent,
    PillMenuComponent,
    SlBtnComponent,
    SlIconComponent,
    SlPressComponent,
    SlTagComponent,
  ],
  template: `
    @let state = pass().status.state;
    @if (showStatus() && state !== states.ENDED) {
      <sl-tag [color]="colors[state]">{{ state }}</sl-tag>
    }
    <sl-tt-pill-menu
      [class.ended]="state === states.ENDED"
      [pill]="pill()"
      (chosen)="change($event)"
    >
      @if (isRunning()) {
        <span class="visually-hidden">{{ label() }}</span>
        <sl-hall-pass-timer
          [status]="pass().status"
          [studentName]="pass().recipientPersonView?.displayName ?? ''"
        />
      }
    </sl-tt-pill-menu>
    @if (canDecide()) {
      <button
        type="button"
        class="deny"
        slPress="tools-myclass-click-pill-deny"
        [disabled]="busy()"
        [attr.aria-label]="messages.ARIA_LABEL_DENY_PASS"
        [attr.data-hint]="messages.TOOLTIP_DENY_PASS"
        (pressed)="change('deny', true)"
      >
        <sl-icon iconName="close" />
      </button>
      <button
        type="button"
        class="approve"
        slPress="tools-myclass-click-pill-approve"
        [disabled]="busy()"
        [attr.aria-label]="messages.ARIA_LABEL_APPROVE_PASS"
        [attr.data-hint]="messages.TOOLTIP_APPROVE_PASS"
        (pressed)="change('approve', true)"
      >
        <sl-icon iconName="check" />
      </button>
    } @else if (isRunning()) {
      <sl-btn
        id="tools-myclass-click-pill-end"
        variant="outlined"
        size="small"
        [disabled]="busy()"
        [label]="messages.ARIA_LABEL_END_PASS"
        (pressed)="change('end', true)"
      >
        {{ texts.END }}
      </sl-btn>
    }
  `,
  styleUrl: './hall-pass-pill-component.css',
})
export class HallPassPillComponent {
  private readonly auth = inject(AuthInfoService);
  private readonly permissions = inject(PermissionsService);

  readonly pass = input.required<HallPassDashboardItem>();
  /** Whether the student is selected. */
  readonly selected = input(false, { transform: booleanAttribute });
  /** Shows the state as a word too. */
  readonly showStatus = input(false, { transform: booleanAttribute });
  /** Whether an action on the pass is under way. */
  readonly busy = input(false, { transform: booleanAttribute });
  readonly hallPassChange = output<HallPassChange>();

  protected readonly colors = HALL_PASS_STATUS_COLOR;
  protected readonly messages = MyClassMessages;
  protected readonly states = HallPassStatus;
  protected readonly texts = Messages;
  protected readonly isRunning = computed(() => isPassRunning(this.pass().status));
  protected readonly canDecide = computed(() =>
    hpmCanApprove(
      this.pass(),
      this.auth.authPersonHash(),
      this.permissions.hasPermission(Permission.HALL_PASS_TYPE_MANAGE),
    ),
  );

  protected readonly label = computed(
    () => PILL_LABELS[this.pass().status.state] ?? MyClassMessages.ARIA_LABEL_HALL_PASS_DETAILS,
  );
  protected readonly pill = computed((): PillView => {
    const { status, typeInfo } = this.pass();
    const isHighlighted = this.selected() && status.state === ACTIVE;
    return {
      type: isHighlighted ? 'selected' : PASS_STATUS_TO_TYPE[status.state]!,
      ...(!this.isRunning() && { icon: 'sl-hallpass-menu' }),
      label: this.isRunning() ? undefined : this.label(),
      id: 'tools-myclass-click-pill-hp',
      heading: Messages.PASS_HEADING(status.state),
      rows: [[Messages.PASS, typeInfo?.name ?? ''], ...detailsOf(this.pass())],
      actions: this.actions(),
    };
  });

  private readonly actions = computed((): readonly PillAction[] => {
    const { ARIA_LABEL_APPROVE_PASS, ARIA_LABEL_DENY_PASS, ARIA_LABEL_END_PASS } = MyClassMessages;
    if (this.canDecide()) {
      return [
        { value: 'deny', text: Messages.DENY, label: ARIA_LABEL_DENY_PASS },
        { value: 'approve', text: Messages.APPROVE, label: ARIA_LABEL_APPROVE_PASS },
      ];
    }
    return this.isRunning()
      ? [{ value: 'end', text: Messages.END, label: ARIA_LABEL_END_PASS }]
      : [];
  });

  protected change(action: string, skipConfirmation = false): void {
    this.hallPassChange.emit({
      action: action as HallPassChange['action'],
      hallPass: this.pass(),
      opts: { skipConfirmation },
    });
  }
}

function detailsOf(pass: HallPassDashboardItem): PillView['rows'] {
  const { start, expire, end, state } = pass.status;
  const time = (date: Date | undefined) => (date ? format(date, 'h:mm a') : '');
  const teacher = pass.authorPersonView?.displayName ?? '';
  const rows: PillView['rows'] =
    state === ENDED
      ? [
          [Messages.ENDED, time(end)],
          [Messages.ENDED_BY, pass.endedByPersonView?.displayName ?? ''],
        ]
      : [
          [Messages.STARTED, time(start)],
          [Messages.ENDS, start ? time(expire) : ''],
          [Messages.TEACHER, teacher],
          [Messages.NOTE, pass.note],
        ];
  return rows.filter(([, value]) => value);
}
