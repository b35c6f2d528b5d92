import { NgComponentOutlet } from '@angular/common';
import { Component, ElementRef, afterRenderEffect, computed, inject } from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlChoiceSearchComponent } from '#ui/choice-search/sl-choice-search-component.ts';
import { getAppColor } from '#ui/color/get-app-color.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { protectChanges } from '#ui/leave/protect-changes.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { SlPlaceholderSkeletonComponent } from '#ui/skeleton/sl-placeholder-skeleton-component.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import type { OverlayContent } from '#app/shell/overlay/overlay-content.ts';
import { SelectionAssignerMessages } from './selection-assigner-messages.ts';
import { SelectionAssignerService } from './selection-assigner-service.ts';
import { SaTileComponent } from './components/sa-tile-component.ts';

/** Asks what to assign. The people selector then asks for the people. */
@Component({
  selector: 'sl-selection-assigner',
  imports: [
    FormSelectComponent,
    NgComponentOutlet,
    SaTileComponent,
    SlBtnComponent,
    SlChoiceSearchComponent,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SlPlaceholderSkeletonComponent,
    ToggleGroupComponent,
  ],
  providers: [SelectionAssignerService],
  templateUrl: './selection-assigner-modal-component.html',
  styleUrl: './selection-assigner-modal-component.css',
})
export class SelectionAssignerModalComponent implements OverlayContent {
  protected readonly assigner = inject(SelectionAssignerService);
  protected readonly texts = SelectionAssignerMessages;

  protected readonly tabOptions = computed(() =>
    this.assigner.tabs().map(({ selector, title, icon, color }) => ({
      value: selector,
      label: title,
      icon,
      color: color && getAppColor(color),
    })),
  );
  protected readonly periodOptions = computed(() =>
    this.assigner.periods().map(({ label }, index) => ({ label, value: index })),
  );

  constructor() {
    // Not through the overlay's `isChanged`, which learns of a change only when the page is drawn.
    protectChanges(this.assigner.isChanged);
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    let wasLoading = false;
    afterRenderEffect(() => {
      const isLoading = this.assigner.isLoading();
      // While the choices load, "Back" is the first control and gets the focus.
      if (wasLoading && !isLoading && host.querySelector('footer :focus')) {
        host.querySelector<HTMLElement>('section :is(input, button)')?.focus();
      }
      wasLoading = isLoading;
    });
  }

  async onOverlayClose(): Promise<boolean> {
    await this.assigner.close();
    return true;
  }
}
