/** @public */
export { BehaviorService } from './behavior-service.ts';
/** @public */
export { BmRoutes, bmReportUrl } from './bm-route-names.ts';
/** @public */
export { ConsequenceService } from './consequence-service.ts';
/** @public */
export { activeFirst } from './type-options.ts';
export { PbisRouteService } from './pbis-route-service.ts';
/** @public */
export { behaviorLook, consequenceLook } from './type-look.ts';
