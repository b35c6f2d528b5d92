import { Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { HallPassTimerComponent } from '#app/school/hall-pass/components/hall-pass-timer-component.ts';
import { injectPassTime } from '#app/school/hall-pass/inject-pass-time.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { HallPassStatus, isPassRunning, passStatusOf } from '#domain/hall-pass/hall-pass-status.ts';
import type { PersonMinimal } from '#domain/person/person-minimal.ts';
import { viewIdCommands } from '#domain/student-id/view-id-route.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';
import { ToolsDashboardMessages } from '../tools-dashboard-messages.ts';
import { ToolsPersonComponent } from '../tools-person-component.ts';
import type { CurrentPasses } from './inject-current-passes.ts';

/**
 * Shows the person to whom the dashboard belongs, with their current pass. The caller's buttons
 * stand inside.
 */
@Component({
  selector: 'sl-tools-actions-header',
  imports: [
    HallPassTimerComponent,
    SlBtnComponent,
    SlIconComponent,
    SlLoadStatusComponent,
    SlPressComponent,
    ToolsPersonComponent,
  ],
  templateUrl: './tools-actions-header-component.html',
  styleUrl: './tools-actions-header-component.css',
})
export class ToolsActionsHeaderComponent {
  private readonly now = injectPassTime();
  private readonly router = inject(Router);

  readonly person = input.required<PersonMinimal>();
  /** The person's passes of today. */
  readonly hallPasses = input<CurrentPasses>();

  readonly hideIdNumber = input(false, { transform: booleanAttribute });

  protected readonly messages = ToolsDashboardMessages;
  protected readonly OVERDUE = HallPassStatus.OVERDUE;
  protected readonly sorla = inject(SorlaFacade);
  protected readonly runningPass = computed(() =>
    (this.hallPasses()?.loaded() ?? [])
      .map(pass => ({ type: pass.typeInfo, status: passStatusOf(pass, this.now()) }))
      .find(({ status }) => isPassRunning(status)),
  );

  protected async openId(): Promise<void> {
    await this.router.navigate(viewIdCommands(this.person().hash));
  }
}
