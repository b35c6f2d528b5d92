export type { RoleInfo } from './role-info.ts';
export { RolesService } from './roles-service.ts';
