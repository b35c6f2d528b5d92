export { LandingComponent } from '../landing-component.ts';
export { LandingFormComponent } from '../landing-form-component.ts';
export { LegalComponent } from '../legal-component.ts';
export { SsoUiComponent } from '../sso-ui-component.ts';
