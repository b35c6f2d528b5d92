export { GroupContentManager, SorlaContentManager } from './content-manager-service.ts';
export type { ContentManager, ContentPlacementResult } from './content-manager.ts';
export {
  DEFAULT_PUBLISH_INFO,
  type PublishInfo,
  type PublishInfoEditComponent,
} from './publish-info.ts';
