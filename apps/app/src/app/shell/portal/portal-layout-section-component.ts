import { Component, ElementRef, TemplateRef, effect, inject, viewChild } from '@angular/core';
import { type PortalLayoutSection, PortalLayoutService } from './portal-layout-service.ts';

/**
 * Shows its content in the layout's header, its footer or the search results, while the page is
 * open.
 */
@Component({
  selector: 'sl-portal-layout-header, sl-portal-layout-footer, sl-portal-layout-search',
  template: '<ng-template #portalContent><ng-content /></ng-template>',
  host: { hidden: '' },
})
export class PortalLayoutSectionComponent {
  private readonly portalContent = viewChild.required('portalContent', { read: TemplateRef });

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    const section = nativeElement.localName.split('-').at(-1) as PortalLayoutSection;
    const service = inject(PortalLayoutService);
    effect(onCleanup => onCleanup(service.setContent(section, this.portalContent())));
  }
}
