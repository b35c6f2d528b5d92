export { isTypeInUse } from './is-type-in-use.ts';
export { ModuleToggleKey } from './module-toggle-key.ts';
export { SchoolType } from './school-type.ts';
export { SorlaManagerRoutes } from './sorla-manager-routes.ts';
export {
  type SorlaMinimal,
  sorlaMinimalProtoToSorlaMinimal,
  sorlaProtoToSorlaMinimal,
  toSorlaSettings,
} from './sorla-minimal.ts';
export { SorlaStatus } from './sorla-status.ts';
export { SorlaType } from './sorla-type.ts';
