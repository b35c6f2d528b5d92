export { PortalLayoutSection, PortalLayoutService } from './portal-layout-service.ts';
export { type OverlayStructureMode, TemplateRegions } from './template-regions.ts';
