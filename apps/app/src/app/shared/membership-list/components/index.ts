export { MembershipListTableComponent } from '../table/membership-list-table-component.ts';
export {
  ViewMembershipListMembersComponent,
  type ViewMembershipListMembersData,
} from '../view-membership-list-members-component.ts';
export { injectNoPartyGroupEditor } from '../edit/inject-no-party-group-editor.ts';
export {
  type MembershipListImage,
  MembershipListImageEditDialogComponent,
} from '../edit/membership-list-image-edit-dialog-component.ts';
