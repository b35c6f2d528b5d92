export type { Actor } from './actor.ts';
export { Permission } from './permission.ts';
export { SorlaRoleType } from './sorla-role-type.ts';
