export type { UserListFields, UserListRecord } from './user-list-record.ts';
export { UserListService } from './user-list-service.ts';
