export { CategoryService } from './category-service.ts';
export { GroupActivityService } from './group-activity-service.ts';
export { GroupChangesService } from './group-changes-service.ts';
export { groupMemberGuard } from './group-member-guard.ts';
export { GroupsFacade, findGroupHash } from './groups-facade.ts';
export { type GroupFormInputs, GroupsService } from './groups-service.ts';
export { navigateToGroupView } from './navigate-to-group-view.ts';
