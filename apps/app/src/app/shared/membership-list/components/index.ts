export { MembershipListTableComponent } from '../table/membership-list-table-component.ts';
export {
  ViewMembershipListMembersComponent,
  type ViewMembershipListMembersData,
} from '../view-membership-list-members-component.ts';
export {
  NoPartyGroupEditComponent,
  type NoPartyGroupEditData,
} from '../edit/no-party-group-edit-component.ts';
export {
  type MembershipListImage,
  MembershipListImageEditDialogComponent,
} from '../edit/membership-list-image-edit-dialog-component.ts';
