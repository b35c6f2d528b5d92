import type { MembershipList, Restriction } from '#generated/membership_list';

type Fields<T> = Partial<Omit<T, '$typeName' | '$unknown'>>;

/** A restriction as it is received and sent. */
export interface RestrictionValue extends Omit<Fields<Restriction>, 'membershipList'> {
  readonly membershipList?: Fields<MembershipList> | undefined;
}

export interface RestrictionKind {
  /** The restriction's field for this condition. */
  readonly key:
    | 'roles'
    | 'userLists'
    | 'stickerIds'
    | 'sorlaGroupHashes'
    | 'grades'
    | 'restrictedCheckinReasonId'
    | 'membershipList';
  readonly label: string;
  readonly placeholder: string;
  /** The number of selected values that the field shows. */
  readonly selectedItemsToShow?: number;
}

/** The kinds of conditions, in the order in which they are offered. */
export const RESTRICTION_TAB_LIST: readonly RestrictionKind[] = [
  { key: 'roles', label: 'Role', placeholder: 'Select role(s)', selectedItemsToShow: 3 },
  { key: 'userLists', label: 'User list', placeholder: 'Select lists' },
  { key: 'stickerIds', label: 'Sticker', placeholder: 'Select sticker(s)', selectedItemsToShow: 2 },
  {
    key: 'sorlaGroupHashes',
    label: 'Group',
    placeholder: 'Select group(s)',
    selectedItemsToShow: 2,
  },
  { key: 'grades', label: 'Grade', placeholder: 'Select grade(s)', selectedItemsToShow: 6 },
  { key: 'restrictedCheckinReasonId', label: 'Reasons', placeholder: 'Select reason' },
  { key: 'membershipList', label: 'People', placeholder: 'Select people' },
];

/** Returns the kinds for which the restriction contains a condition. */
export function kindsOf(restriction: RestrictionValue = {}): RestrictionKind[] {
  return RESTRICTION_TAB_LIST.filter(
    ({ key }) =>
      isSet(restriction[key]) || (key === 'membershipList' && !!restriction.membershipListId),
  );
}

export function isSet(condition: unknown): boolean {
  return Array.isArray(condition) ? condition.length > 0 : !!condition;
}
