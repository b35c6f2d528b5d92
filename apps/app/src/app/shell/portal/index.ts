/** @public */
export { PortalLayoutSection, PortalLayoutService } from './portal-layout-service.ts';
export { PortalLayoutSectionComponent } from './portal-layout-section-component.ts';
export { type OverlayStructureMode, TemplateRegions } from './template-regions.ts';
