export { PermissionOverrideAdminService } from './permission-override-admin-service.ts';
export { PermissionOverridesFormComponent } from './permission-overrides-form-component.ts';
export { OVERRIDE_LABELS } from './permission-overrides-messages.ts';
