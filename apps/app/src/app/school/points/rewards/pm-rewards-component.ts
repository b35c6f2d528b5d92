/*
 * Shows the rewards in a sortable list and opens the editor for a new or an existing one. The
 * component provides `PmRewardsService`, whose list is the source of the rows. The editor changes
 * that same list, so `rows` is computed again after a save or a deletion.
 */
import { Component, ViewContainerRef, computed, inject, signal } from '@angular/core';
import { AssetUrlPipe } from '#ui/asset/asset-url-pipe.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { ScrollIntoViewDirective } from '#ui/scroll-target/scroll-into-view-directive.ts';
import { SlSortHeaderComponent, type Sort } from '#ui/sort/sl-sort-header-component.ts';
import { sortRows } from '#ui/sort/sort-rows.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { PmRewardsEditComponent } from './pm-rewards-edit-component.ts';
import { PmRewardsMessages } from './pm-rewards-messages.ts';
import { PmRewardsService } from './pm-rewards-service.ts';

/** The rewards that can be bought with points. */
@Component({
  selector: 'sl-pm-rewards',
  imports: [
    AssetUrlPipe,
    FormToggleComponent,
    ScrollIntoViewDirective,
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
  /**
   * Undefined until a column has been chosen for sorting.
   */
  protected readonly sort = signal<Sort | undefined>(undefined);
  /**
   * The resource has no value during the first load, so the rows are empty then.
   */
  protected readonly rows = computed(() =>
    sortRows(this.service.rewardTypes.value() ?? [], this.sort()),
  );

  /**
   * Without an id the editor creates a reward, with one it loads and changes that reward.
   */
  protected openEditor(id?: number): void {
    // The editor injects `PmRewardsService`, which is not provided automatically. The view
    // container leads it to the instance of this page.
    this.overlays.open(PmRewardsEditComponent, { data: { id } }, this.viewContainer);
  }
}
