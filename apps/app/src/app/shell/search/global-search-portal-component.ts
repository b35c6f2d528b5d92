import { NgTemplateOutlet } from '@angular/common';
import { Component, inject } from '@angular/core';
import { PortalLayoutService } from '#app/shell/portal/portal-layout-service.ts';

/** Shows the results that the page below puts into `sl-portal-layout-search`. */
@Component({
  selector: 'sl-global-search-portal',
  imports: [NgTemplateOutlet],
  template: '<ng-container [ngTemplateOutlet]="searchContent() ?? null" />',
})
export class GlobalSearchPortalComponent {
  protected readonly searchContent = inject(PortalLayoutService).searchContent;
}
