export { PortalLayoutSectionComponent } from '../portal-layout-section-component.ts';
