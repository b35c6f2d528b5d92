import { DatePipe, LowerCasePipe } from '@angular/common';
import { Component, ElementRef, computed, inject, viewChild } from '@angular/core';
import { SlAvatarComponent } from '#ui/avatar';
import { SlBtnComponent } from '#ui/button';
import { SlIconComponent } from '#ui/icon';
import { SlVirtualRowDirective, injectVirtualRows } from '#ui/list';
import { SlFailureComponent } from '#ui/load-status';
import { SlTagComponent } from '#ui/tag';
import { HallPassService } from './hall-pass-service.ts';
import { HallPassStatus } from '#domain/hall-pass';
import { HallPassTimerComponent } from './hall-pass-timer-component.ts';
import { HpmDashboardService } from './hpm-dashboard-service.ts';
import { HpmDashboardTableMessages } from './hpm-messages.ts';
import { HALL_PASS_STATUS_COLOR } from './pass-status.ts';

/** The passes as a table; on phones each row is laid out as a card. */
@Component({
  selector: 'sl-hpm-dashboard-table',
  imports: [
    DatePipe,
    HallPassTimerComponent,
    LowerCasePipe,
    SlAvatarComponent,
    SlBtnComponent,
    SlFailureComponent,
    SlIconComponent,
    SlTagComponent,
    SlVirtualRowDirective,
  ],
  templateUrl: './hpm-dashboard-table-component.html',
  styleUrl: './hpm-dashboard-table-component.css',
})
export class HpmDashboardTableComponent {
  protected readonly dashboard = inject(HpmDashboardService);
  protected readonly hallPassService = inject(HallPassService);
  protected readonly messages = HpmDashboardTableMessages;
  protected readonly colors = HALL_PASS_STATUS_COLOR;
  protected readonly states = HallPassStatus;

  protected readonly types = computed(
    () => new Map(this.dashboard.typeCounts().map(({ type }) => [type.id, type])),
  );

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly body = viewChild<ElementRef<HTMLElement>>('body');
  protected readonly rows = injectVirtualRows({
    entries: computed(() => this.dashboard.passes().map(item => ({ itemId: `${item.id}`, item }))),
    estimatedSize: 57,
    bufferAmount: () => 5,
    container: () => this.body()?.nativeElement ?? this.host,
  });
}
