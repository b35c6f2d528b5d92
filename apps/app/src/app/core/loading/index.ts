export { BadgeManagerService, BadgeName } from './badge-manager-service.ts';
export { type GlobalMenuRequest, RootService } from './root-service.ts';
export { menuPosition } from './menu-position.ts';
