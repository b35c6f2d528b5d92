export { createMembersForm } from './create-members-form.ts';
export { MembershipListService } from './membership-list-service.ts';
export { StickersService } from './stickers-service.ts';
export {
  type MembershipListEntry,
  type MembershipListRow,
  imageOf,
} from './table/membership-list-row.ts';
export { MembershipListRowsService } from './table/membership-list-rows-service.ts';
