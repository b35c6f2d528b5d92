import { Component, ViewContainerRef, computed, inject, signal } from '@angular/core';
import { AssetUrlPipe } from '#ui/asset';
import { SlBtnComponent } from '#ui/button';
import { SlEmptyStateComponent } from '#ui/empty-state';
import { SlIconComponent } from '#ui/icon';
import { SlLoadStatusComponent } from '#ui/load-status';
import { ModalOverlayService } from '#ui/overlay';
import { SlSortHeaderComponent, type Sort, sortRows } from '#ui/sort';
import { FormToggleComponent } from '#ui/toggle';
import { PmRewardsEditComponent } from './pm-rewards-edit-component.ts';
import { PmRewardsMessages } from './pm-rewards-messages.ts';
import { PmRewardsService } from './pm-rewards-service.ts';

/** The catalogue of rewards that points can buy. */
@Component({
  selector: 'sl-pm-rewards',
  imports: [
    AssetUrlPipe,
    FormToggleComponent,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlIconComponent,
    SlLoadStatusComponent,
    SlSortHeaderComponent,
  ],
  providers: [PmRewardsService],
  templateUrl: './pm-rewards-component.html',
  styleUrls: ['../pm-page.css', './pm-rewards-component.css'],
})
export class PmRewardsComponent {
  private readonly overlays = inject(ModalOverlayService);
  private readonly viewContainer = inject(ViewContainerRef);
  protected readonly service = inject(PmRewardsService);

  protected readonly messages = PmRewardsMessages;
  protected readonly sort = signal<Sort | undefined>(undefined);
  protected readonly rows = computed(() =>
    sortRows(this.service.rewardTypes.value() ?? [], this.sort()),
  );

  protected openEditor(id?: number): void {
    this.overlays.open(PmRewardsEditComponent, { data: { id } }, this.viewContainer);
  }
}
