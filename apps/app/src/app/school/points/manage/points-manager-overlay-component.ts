import { Component, computed, inject, resource, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormField, form, required, submit } from '@angular/forms/signals';
import { switchMap, take } from 'rxjs';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { leaveOnBack } from '#ui/back/leave-on-back.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { requiredText } from '#ui/form/required-text.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import {
  type PointsAction,
  PointsManagerService,
  type PointsRecipient,
} from '../points-manager-service.ts';
import { PointsSelector } from '../points-selectors.ts';
import { pointAmount } from '../points-validators.ts';
import {
  PointsManagerOverlayMessages as messages,
  PointsManagerOverlayNotices as notices,
} from './points-manager-overlay-messages.ts';

/** Adds or removes points, directly for a team, and through the people selector for people. */
@Component({
  selector: 'sl-points-manager-overlay',
  imports: [
    FormField,
    FormSelectComponent,
    FormTextInputComponent,
    SlBtnComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SystemAlertComponent,
  ],
  templateUrl: './points-manager-overlay-component.html',
  styles: `
    .body,
    section {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 1.125rem;
    }
    section {
      grid-template-columns: repeat(2, minmax(0, 1fr));
      gap: 0.75rem;
      padding: 1rem;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
    }
    h2 {
      grid-column: 1 / -1;
      font: var(--sl-type-label-sm);
    }
    .back {
      margin-right: auto;
    }
  `,
})
export class PointsManagerOverlayComponent {
  private readonly overlay = inject(ModalOverlayRef);
  private readonly points = inject(PointsManagerService);
  private readonly selector = inject(PeopleSelectorService);
  private readonly pending = this.points.takePendingAction();

  protected readonly messages = messages;
  protected readonly notices = notices;
  protected readonly calls = injectCallRunner();
  protected readonly groups = [
    { recipient: 'TEAM', heading: messages.TEAMS },
    { recipient: 'PEOPLE', heading: messages.INDIVIDUALS },
  ] as const;

  protected readonly page = signal<PointsAction | 'CHOICES'>(this.pending.action ?? 'CHOICES');
  private readonly pageType = signal<PointsRecipient>(this.pending.recipient ?? 'PEOPLE');
  protected readonly isAdding = computed(() => this.page() === 'ADD');
  protected readonly isForTeam = computed(() => this.pageType() === 'TEAM');

  protected readonly teams = resource({
    loader: async () =>
      (await this.points.getActiveTeams()).map(team => ({
        label: team.teamName,
        value: team.teamId,
      })),
  });
  protected readonly pointCategories = resource({
    loader: async () =>
      (await this.points.getPointCategories()).map(value => ({ label: value, value })),
  });

  private readonly fields = signal({
    teamId: null as number | null,
    value: null as number | null,
    reason: '',
    category: '',
  });
  protected readonly pointsForm = form(this.fields, field => {
    required(field.teamId, {
      when: () => this.isForTeam(),
      message: () => (this.isAdding() ? notices.SELECT_TEAM_ADD : notices.SELECT_TEAM_REMOVE),
    });
    pointAmount(field.value);
    requiredText(field.reason);
    required(field.category, { when: () => this.isAdding(), message: messages.SELECT_CATEGORY });
  });

  constructor() {
    leaveOnBack(
      () => this.page() !== 'CHOICES',
      () => this.page.set('CHOICES'),
    );
    // Closing the selector returns to the form with its input, unless the points were saved.
    this.selector
      .eventWhen('submitted')
      .pipe(
        switchMap(() => this.selector.eventWhen('after-closed')),
        take(1),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.finish());
  }

  protected choose(action: PointsAction, recipient: PointsRecipient): void {
    this.page.set(action);
    this.pageType.set(recipient);
  }

  protected async submit(): Promise<void> {
    await submit(this.pointsForm, async () => {
      await (this.isForTeam() ? this.giveToTeam() : this.choosePeople());
    });
  }

  private giveToTeam() {
    const { teamId, value, reason, category } = this.fields();
    const isAdding = this.isAdding();
    return this.calls.run(
      async () => {
        if (isAdding) await this.points.addPointsToTeam(teamId!, value!, reason, category);
        else await this.points.removePointsFromTeam(teamId!, value!, reason);
        this.finish();
      },
      {
        failed: notices.ERROR,
        succeeded: isAdding ? notices.SUCCESS_ADD : notices.SUCCESS_REMOVE,
        retry: false,
      },
    );
  }

  private choosePeople() {
    const { value, reason, category } = this.fields();
    return this.selector.open(PointsSelector, 'redeem', {
      dontCloseModal: true,
      data: { type: this.isAdding() ? 'add' : 'remove', value: value!, reason, category },
    });
  }

  private finish(): void {
    this.pointsForm().reset();
    this.overlay.close(ModalOverlayActionType.SUBMIT);
  }
}
