/*
 * Shows a modal in which a person picks an activity for a period, and saves the choice as a new or
 * replaced instance. The list loads when the component is created, limited to one teacher unless
 * an administrator opened it without `myActivities`. A pick is only held in a signal until the
 * person submits, and then the service writes it and the overlay closes with a merged instance for
 * the caller. Removal closes the overlay without calling the server.
 */
import { Component, inject, resource, signal } from '@angular/core';
import { Router } from '@angular/router';
import { Code } from '@connectrpc/connect';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import type { FlexTimeActivity } from '#generated/flex_time';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectAskToDelete } from '#ui/dialog/inject-ask-to-delete.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { unlessTooLate } from '#ui/failure/failure-reason.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA, ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { GrpcError } from '#wire/client/grpc-error.ts';
import { FtmActivityPickerComponent } from '../../cards/ftm-activity-picker-component.ts';
import { FlexTimeActivitiesService } from '../../shared/flex-time-activities-service.ts';
import { FlexTimeActivityInstanceService } from '../../flex-time-activity-instance-service.ts';
import { FlexTimePermissionsService } from '../../flex-time-permissions-service.ts';
import { FtmPeriodsActivityEditMessages } from './ftm-periods-activity-edit-messages.ts';
import { FlexTimeManagerRoutes } from '../../ftm-route-names.ts';

export interface PeriodActivityEditData {
  /** The ID of the period. */
  readonly id: number;
  /** The ID of the instance to replace. Undefined if an activity is added. */
  readonly currentInstanceId?: number | undefined;
  /** The ID of the activity in `currentInstanceId`. */
  readonly currentActivityId?: number | undefined;
  /** Offers only the signed-in person's own activities. */
  readonly myActivities?: boolean;
}

const { CREATE, SUBMIT, DELETE, CLOSE } = ModalOverlayActionType;

/**
 * Adds an activity to a period or replaces one. Closes with CREATE or SUBMIT and the saved instance, or
 * with DELETE if the caller has to remove the activity.
 */
@Component({
  selector: 'sl-ftm-periods-activity-edit',
  imports: [
    FtmActivityPickerComponent,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
  ],
  template: `
    <sl-overlay-primary
      size="auto"
      titleIcon="sl-flextime-menu-o"
      titleIconColor="teal"
      [overlayTitle]="data.currentInstanceId ? messages.MODAL_TITLE : messages.MODAL_TITLE_NEW"
      [isChanged]="!!chosen() && !calls.isRunning()"
    >
      <sl-load-status [source]="activities" [failed]="messages.LOAD_FAILED" />
      @if (activities.hasValue()) {
        <sl-ftm-activity-picker
          [activities]="activities.value()"
          [selectedId]="chosen()?.id ?? data.currentActivityId"
          [showTeachers]="!data.myActivities"
          (activitySelected)="setActive($event)"
        >
          <sl-empty-state
            empty
            [title]="messages.EMPTY_STATE_TITLE"
            [subtitle]="messages.EMPTY_STATE_SUBTITLE"
            [actionButtonLabel]="messages.BUTTON_ACTIVITY_TEMPLATES"
            (handleAction)="goToTemplates()"
          />
        </sl-ftm-activity-picker>
      }
      <ng-template #overlayFooter>
        @if (data.currentInstanceId) {
          <sl-btn
            variant="destructive"
            icon="trash-o"
            [disabled]="calls.isRunning()"
            (pressed)="remove()"
            >{{ messages.BUTTON_LABEL_REMOVE }}</sl-btn
          >
        } @else {
          <sl-btn variant="text" (pressed)="overlay.dismiss()">{{
            messages.BUTTON_LABEL_CANCEL
          }}</sl-btn>
        }
        <sl-btn [disabled]="!chosen()" [loading]="calls.isRunning()" (pressed)="submit()">{{
          messages.BUTTON_LABEL_ADD
        }}</sl-btn>
      </ng-template>
    </sl-overlay-primary>
  `,
  styles: `
    [variant='destructive'] {
      margin-right: auto;
    }
  `,
})
export class FtmPeriodsActivityEditComponent {
  private readonly askToDelete = injectAskToDelete();
  private readonly instances = inject(FlexTimeActivityInstanceService);
  private readonly router = inject(Router);
  private readonly service = inject(FlexTimeActivitiesService);
  /**
   * While a save runs, this blocks removal, shows the submit button as loading and turns
   * `isChanged` off, so the overlay doesn't count as changed when `submit` closes it.
   */
  protected readonly calls = injectCallRunner();
  /**
   * Must stay above `teacherHash`, because field initializers run in order and that one reads
   * `this.data`.
   */
  protected readonly data = inject(MODAL_OVERLAY_DATA) as PeriodActivityEditData;
  protected readonly overlay = inject(ModalOverlayRef);

  protected readonly messages = FtmPeriodsActivityEditMessages;
  /**
   * Stays undefined until the person picks something, even when an instance is being replaced. The
   * picker then falls back to `currentActivityId`: with 7 as the current activity, 7 is shown as
   * selected, but submitting stays disabled until a pick is made.
   */
  protected readonly chosen = signal<FlexTimeActivity | undefined>(undefined);

  /** Teachers can offer only their own activities. */
  private readonly teacherHash =
    this.data.myActivities || !inject(FlexTimePermissionsService).isFlexTimeAdmin()
      ? inject(AuthInfoService).authPersonHash()
      : undefined;
  /**
   * Without `params` there is nothing to react to, so the list loads once per opened modal and
   * later changes of permissions don't load it again.
   */
  protected readonly activities = resource({
    loader: () => this.service.fetchAll(this.teacherHash),
  });

  protected setActive(activity: FlexTimeActivity): void {
    this.chosen.set(activity);
  }

  protected async submit(): Promise<void> {
    // A missing instance ID becomes 0, which is the ID of an instance that doesn't exist yet. The
    // same 0 is falsy, so it also selects CREATE below.
    const { id: periodId, currentInstanceId: id = 0 } = this.data;
    const save = async () => {
      // The assertion relies on the submit button, which is disabled while nothing is chosen.
      // Another caller of `submit` would have to check this first.
      const activity = this.chosen()!;
      const offer = { periodId, activityId: activity.id };
      const saved = await this.instances.save({ id, ...offer });
      // The answer may contain only the ID.
      const spaces = saved.spaces || activity.registrationLimit;
      // The order of the spreads matters: `offer` comes after `saved`, so that empty IDs in a
      // sparse answer can't replace the real ones. Likewise, if the answer has 0 spaces and the
      // activity's limit is 30, the caller gets 30. This line is reached only after the save has
      // succeeded, so a failure leaves the modal open with the choice intact.
      this.overlay.close(id ? SUBMIT : CREATE, { ...saved, ...offer, activity, spaces });
    };
    // An AlreadyExists code gets its own message, because the person can solve that by picking
    // another activity. Other errors go through `unlessTooLate`.
    const failed = (error: unknown) =>
      error instanceof GrpcError && error.code === Code.AlreadyExists
        ? this.messages.ALREADY_OFFERED
        : unlessTooLate(this.messages.SAVE_FAILED, this.messages.OTHER_SCHOOLS)(error);
    await this.calls.run(save, { failed, retry: false });
  }

  protected async remove(): Promise<void> {
    const { REMOVE_QUESTION, BUTTON_LABEL_REMOVE } = this.messages;
    // If the person declines, nothing happens and the modal stays open.
    if (await this.askToDelete(REMOVE_QUESTION, BUTTON_LABEL_REMOVE)) this.overlay.close(DELETE);
  }

  protected goToTemplates(): void {
    const { ROOT, ACTIVITY_TEMPLATES } = FlexTimeManagerRoutes;
    // Closes before navigating, so that the modal doesn't stay above the templates page. CLOSE
    // carries no instance, so a choice that wasn't submitted is dropped.
    this.overlay.close(CLOSE);
    void this.router.navigate([ROOT, ACTIVITY_TEMPLATES]);
  }
}
