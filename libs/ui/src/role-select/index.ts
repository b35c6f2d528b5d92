export { MultiSelectRoleComponent, type RoleSelectOption } from './multi-select-role-component.ts';
