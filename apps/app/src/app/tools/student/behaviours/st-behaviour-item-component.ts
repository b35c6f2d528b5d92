/*
 * Shows one behavior or consequence as a row and opens a dialog with its details. Computed signals
 * derive the icon, color, tags and date line from the `behaviour` input, and the dialog reuses
 * several of them, so both follow the same item. Whether the row is overdue also depends on the
 * current time. The dialog borrows the row's own tag template instead of building the tags again.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, type TemplateRef, computed, inject, input, viewChild } from '@angular/core';
import { format } from 'date-fns';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';
import { statusTagColor } from '#ui/report/status-tag-color.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import {
  StBehaviourItemMessages as Messages,
  OVERDUE_ACTION_NOTES,
  OVERDUE_ACTION_TAGS,
} from './behaviours-messages.ts';
import { type StudentToolsItem, isActive, isOverdue } from './student-tools-item.ts';

const dateOf = (date: Date | undefined): string => (date ? format(date, 'MMM d, yyyy') : '');

/** A behavior or a consequence as a row. Pressing it shows the details. */
@Component({
  selector: 'sl-st-behaviour-item',
  imports: [NgTemplateOutlet, SlIconComponent, SlPressComponent, SlTagComponent],
  templateUrl: './st-behaviour-item-component.html',
  styleUrl: './st-behaviour-item-component.css',
})
export class StBehaviourItemComponent {
  private readonly alerts = inject(SystemAlertModalService);
  private readonly now = injectNow(MINUTE);
  /**
   * A required query throws if it is read before the view exists, so it is read only when the
   * dialog opens.
   */
  private readonly tags = viewChild.required<TemplateRef<unknown>>('tags');

  readonly behaviour = input.required<StudentToolsItem>();

  protected readonly overdueActionTags = OVERDUE_ACTION_TAGS;
  protected readonly statusTagColor = statusTagColor;
  /**
   * Two flags give four names: a consequence for praise becomes `sl-consequence-praise`, a
   * behavior for guidance `sl-guidance`.
   */
  protected readonly icon = computed(() => {
    const { isConsequence, isPraise } = this.behaviour();
    return `sl-${isConsequence ? 'consequence-' : ''}${isPraise ? 'praise' : 'guidance'}`;
  });
  protected readonly iconColor = computed(() =>
    this.behaviour().isPraise ? 'success-500' : 'error-300',
  );
  /**
   * Also decides in `openModal` whether the status line gets the tag template or a dash.
   */
  protected readonly hasTags = computed(() => {
    const { status, overdueActionType } = this.behaviour();
    return !!status || !!overdueActionType;
  });
  protected readonly isOverdue = computed(() => isOverdue(this.behaviour(), this.now()));
  /**
   * The order matters: an active consequence shows its due date, then any item with a completion
   * time shows that. The rest, including behaviors and open consequences without a due date, show
   * the assigned date.
   */
  protected readonly line = computed(() => {
    const item = this.behaviour();
    if (isActive(item) && item.completeBy) return Messages.DUE_DATE_LINE + dateOf(item.completeBy);
    if (item.completeAt) return Messages.COMPLETED_DATE_LINE + dateOf(item.completeAt);
    return Messages.ASSIGNED_DATE_LINE + dateOf(item.displayDate);
  });

  /**
   * The due date and ID lines are spread in only when they have a value, so a behavior gets
   * neither. An overdue action type without a note gives an empty `subMessage`.
   */
  protected async openModal(): Promise<void> {
    const item = this.behaviour();
    const { completeBy, consequenceId, note, sourceOverdueActionType = '' } = item;
    await this.alerts.open({
      icon: this.icon(),
      iconColor: this.iconColor(),
      heading: item.name,
      message: note,
      subMessage: OVERDUE_ACTION_NOTES[sourceOverdueActionType] ?? '',
      detailedMessage: [
        [Messages.ASSIGNED_BY, assignerOf(item)],
        [Messages.ASSIGNED_DATE, dateOf(item.displayDate)],
        ...(completeBy ? [[Messages.DUE_DATE, dateOf(completeBy)] as const] : []),
        ...(consequenceId ? [[Messages.ID, Messages.ID_NUMBER(consequenceId)] as const] : []),
        [Messages.STATUS, this.hasTags() ? this.tags() : Messages.NO_STATUS],
      ],
      templateContext: { behavior: item },
      closeBtn: Messages.CLOSE,
    });
  }
}

/** Who or what gave it: another consequence, an automation or a person. */
const assignerOf = ({ sourceId, automationName, assignedBy }: StudentToolsItem): string =>
  sourceId ? Messages.ID_NUMBER(sourceId) : automationName || assignedBy;
