export type { SelectionAssignerActions } from './provide-selection-assigner.ts';
export type {
  AssignerItem,
  HandOver,
  FlexPeriodOption,
  SelectionAssignerAction,
  SelectionAssignerTab,
} from './selection-assigner-action.ts';
export { SelectionAssignerOpener } from './selection-assigner-opener.ts';
export { SelectionAssignerRoutes } from './selection-assigner-routes.ts';
export { SelectionAssignerService } from './selection-assigner-service.ts';
