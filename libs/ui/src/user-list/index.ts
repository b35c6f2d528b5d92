export { flexActivityToOption } from './flex-activity-to-option.ts';
export { UserListFilterComponent } from './user-list-filter-component.ts';
export {
  UserListFilterCategory,
  UserListFilterLabels,
  UserListFilterService,
} from './user-list-filter-service.ts';
