export { MembershipListTableComponent } from '../table/membership-list-table-component.ts';
export {
  ViewMembershipListMembersComponent,
  type ViewMembershipListMembersData,
} from '../view-membership-list-members-component.ts';
