import type { ValueOf } from '#domain/type/value-of.ts';
import type {
  CheckinReasonTypeCount,
  ConsequenceTypeCount,
  HallpassTypeCount,
  PbisTypeCount,
} from '#generated/class_types';
import type {
  FlexTimeActivity,
  FlexTimeActivityInstance,
  FlexTimePeriod,
} from '#generated/flex_time';
import type { ConsequenceType } from '#generated/pbis';
import type { UserListMinimal } from '#generated/user_list';
import type { UserListFilterCategory } from '#ui/user-list/user-list-filter-service.ts';

export const MyClassAssignmentType = {
  HALLPASS: 'hallpass',
  BEHAVIOR: 'behavior',
  CONSEQUENCE: 'consequence',
  CHECK_IN: 'check_in',
  COMMUNICATION: 'communication',
  FLEX_TIME: 'flex_time',
} as const;
export type MyClassAssignmentType = ValueOf<typeof MyClassAssignmentType>;

export const MyClassFlexAction = {
  ASSIGN: 1,
  REGISTER: 2,
  CHECKIN: 3,
  REGISTER_HOMEROOM: 4,
} as const;
export type MyClassFlexAction = ValueOf<typeof MyClassFlexAction>;

export const MyClassActionCategory = {
  HALLPASS: 'hallpass',
  GUIDANCE: 'guidance',
  PRAISE: 'praise',
  CONSEQUENCE: 'consequence',
  MOST_USED: 'most_used',
  MOST_USED_BY_LIST: 'most_used_by_list',
  COMMUNICATION: 'communication',
  FLEX_TIME: 'flex_time',
  CHECK_IN: 'check_in',
} as const;
export type MyClassActionCategory = ValueOf<typeof MyClassActionCategory>;

/** The number of actions in each "most used" group. */
export const MY_CLASS_MOST_USED_LIMIT = 4;

export interface MyClassStudent {
  readonly personHash: string;
  readonly firstName: string;
  readonly lastName: string;
  readonly profileImageUrl: string;
  readonly studentId: string;
  /** The file name of the ID photo. */
  readonly filename: string;
  readonly listTypeOrigin: 'userlist' | 'flextime';
  /** Set only for students who are registered for a chosen activity. */
  readonly flexTimeActivity?: {
    readonly instance: MyClassActivity;
    readonly status: string;
    readonly checkedInAt: Date | undefined;
  };
}

/** The record behind an action, by assignment type. */
export interface MyClassActionData {
  readonly hallpass: HallpassTypeCount;
  readonly behavior: PbisTypeCount;
  readonly consequence: ConsequenceTypeCount & Pick<ConsequenceType, 'addNotes'>;
  readonly check_in: CheckinReasonTypeCount;
  readonly communication: null;
  readonly flex_time: null;
}

interface ActionOf<Type extends MyClassAssignmentType> {
  /** Types of different kinds share IDs: compare actions with `isSameAction`. */
  readonly value: number;
  readonly assignmentType: Type;
  readonly data: MyClassActionData[Type];
  readonly label: string;
  readonly count: number;
  readonly icon: string;
  /** A CSS color. */
  readonly color: string;
  readonly iconNamespace?: string | undefined;
  readonly disabled?: boolean;
  readonly tooltip?: string;
}

/** Something that can be given to students. */
export type MyClassAction = {
  [Type in MyClassAssignmentType]: ActionOf<Type>;
}[MyClassAssignmentType];
export type MyClassActionKey = Pick<MyClassAction, 'value' | 'assignmentType'>;

export const isSameAction = (a: MyClassActionKey | null, b: MyClassActionKey | null): boolean =>
  a?.value === b?.value && a?.assignmentType === b?.assignmentType;

export interface MyClassActionGroup {
  readonly value: MyClassActionCategory;
  readonly label: string;
  readonly icon: string;
  readonly iconNamespace?: string;
  readonly items: readonly MyClassAction[];
  /** Names the group for analytics. */
  readonly id: string;
  readonly hideFromSearch?: boolean;
}

/** The fields of an activity that the page needs. */
export type MyClassActivity = Pick<FlexTimeActivityInstance, 'checkinReasonId'> & {
  readonly activity?: Pick<FlexTimeActivity, 'name' | 'showStudentPhotoOnCheckin'> | undefined;
  /** Distinguishes the same activity in several periods. */
  readonly period?: Pick<FlexTimePeriod, 'startTime'> | undefined;
};

/** A user list, a homeroom or an activity of today, whose students are shown. */
export interface MyClassList {
  /** The ID of the list, or of the activity in its period. The two ranges overlap. */
  readonly value: number;
  readonly label: string;
  /** The page needs this only for activities. */
  readonly data?: Partial<UserListMinimal> | MyClassActivity | null;
  /** The category in which the list was chosen. It determines the icon and the label. */
  readonly category: { readonly value: UserListFilterCategory };
  /** The day of an activity, such as "2026-05-11". */
  readonly day?: string;
}

export type MyClassSortColumn =
  | 'firstName'
  | 'lastName'
  | 'checkinPill'
  | 'flextimePill'
  | 'flextimeName'
  | 'praisePill'
  | 'guidancePill';

/** What the page remembers of the teacher's choices. */
export interface MyClassPreferences {
  readonly listFilter: readonly MyClassList[];
  readonly category: MyClassActionCategory;
  readonly selectedAction: MyClassActionKey | null;
  readonly hidePictureFilter: boolean;
  readonly sortColumn: MyClassSortColumn;
  readonly pageLayout: 'grid' | 'list';
  readonly enabledSound: boolean;
  readonly showBehaviors: boolean;
  readonly showCheckIn: boolean;
  readonly showFlexTime: boolean;
}

export type MyClassFormState = 'idle' | 'submitting' | 'randomizing';

/** An action that a student was given since the page was opened. */
export type PastAssignment = MyClassAction & { readonly assignedAt: Date };

/** The kinds of actions whose types the school defines. */
type CountedType = 'hallpass' | 'behavior' | 'consequence' | 'check_in';

/** What `ClassTypeCountsService.fetchAll` resolves to. */
export type MyClassTypeLists = {
  readonly [Type in CountedType]: readonly MyClassActionData[Type][];
};

/** How often each type was used with one list, by the type's ID. */
export type MyClassListCounts = Readonly<Record<CountedType, ReadonlyMap<number, number>>>;

/** What a student was given since the page was opened, as the pills show it. */
export interface StudentHistory {
  /** Behaviors and consequences, the oldest first. */
  readonly praises: readonly PastAssignment[];
  readonly guidances: readonly PastAssignment[];
  readonly checkIns: readonly PastAssignment[];
}

export const NO_HISTORY: StudentHistory = { praises: [], guidances: [], checkIns: [] };
