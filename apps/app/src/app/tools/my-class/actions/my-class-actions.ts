import { behaviorLook, consequenceLook } from '#app/school/behaviors/type-look.ts';
import { BehaviorCategory } from '#domain/behavior/behavior-category.ts';
import { getAppColor } from '#ui/color/get-app-color.ts';
import { MyClassMessages as Messages } from '../my-class-messages.ts';
import {
  MY_CLASS_MOST_USED_LIMIT,
  type MyClassAction,
  type MyClassActionData,
  type MyClassActionGroup,
  type MyClassActionKey,
  type MyClassListCounts,
  type MyClassTypeLists,
  MyClassFlexAction,
  MyClassAssignmentType as Type,
} from '../state/my-class-types.ts';

const BEHAVIOR_ICONS = 'sorla.behaviors';

export interface MyClassOffers {
  readonly includeDirectMessage: boolean;
  readonly includeFlexTime: boolean;
  /** Whether a single activity is chosen as the only list. */
  readonly includeFlexTimeCheckin: boolean;
}

export const isFlexCheckInAction = (action: MyClassActionKey | null): boolean =>
  action?.assignmentType === Type.FLEX_TIME && action.value === MyClassFlexAction.CHECKIN;

const common = ({ id, name, count }: { id: number; name: string; count: number }) => ({
  value: id,
  label: name,
  count,
});

const toHallPass = (data: MyClassActionData['hallpass']): MyClassAction => ({
  ...common(data),
  assignmentType: Type.HALLPASS,
  data,
  icon: data.bannerHash || 'hallpass',
  color: data.color || getAppColor('surface'),
});
const toBehavior = (data: MyClassActionData['behavior']): MyClassAction => ({
  ...common(data),
  assignmentType: Type.BEHAVIOR,
  data,
  ...behaviorLook(data),
});
const toConsequence = (data: MyClassActionData['consequence']): MyClassAction => ({
  ...common(data),
  assignmentType: Type.CONSEQUENCE,
  data,
  ...consequenceLook(data),
});
const toCheckIn = (data: MyClassActionData['check_in']): MyClassAction => ({
  ...common(data),
  assignmentType: Type.CHECK_IN,
  data,
  icon: data.icon,
  color: data.color,
});

const message: MyClassAction = {
  value: 0,
  label: 'Direct messaging',
  color: getAppColor('primary'),
  icon: 'sl-chat',
  count: 0,
  assignmentType: Type.COMMUNICATION,
  data: null,
};

const flexActions = (canCheckIn: boolean): MyClassAction[] =>
  [
    {
      value: MyClassFlexAction.CHECKIN,
      label: 'Check in',
      disabled: !canCheckIn,
      tooltip: canCheckIn ? '' : 'Can only be used with students in Flextime lists',
    },
    { value: MyClassFlexAction.REGISTER, label: 'Register activity' },
    { value: MyClassFlexAction.ASSIGN, label: 'Assign activity' },
    {
      value: MyClassFlexAction.REGISTER_HOMEROOM,
      label: "Register to homeroom teacher's activity",
    },
  ].map(action => ({
    ...action,
    icon: '',
    color: '',
    count: 0,
    assignmentType: Type.FLEX_TIME,
    data: null,
  }));

/** The most used first. Equal counts keep their order. */
const inCountOrder = (actions: readonly MyClassAction[]) =>
  [...actions].sort((a, b) => b.count - a.count);

/** The actions that can be assigned, grouped by kind. Empty groups are left out. */
export function toTypeGroups(types: MyClassTypeLists, offers: MyClassOffers): MyClassActionGroup[] {
  const active = <T extends { readonly active: boolean }>(
    records: readonly T[],
    toAction: (record: T) => MyClassAction,
  ) => inCountOrder(records.filter(record => record.active).map(toAction));
  const behaviors = (category: BehaviorCategory) =>
    active(
      types.behavior.filter(({ categoryId }) => categoryId === category),
      toBehavior,
    );

  const groups: MyClassActionGroup[] = [
    {
      value: 'hallpass',
      label: Messages.SELECT_CATEGORY_HALLPASS,
      icon: 'sl-hallpass-menu',
      items: active(types.hallpass, toHallPass),
      id: 'tools-myclass-click-action-hp',
    },
    {
      value: 'praise',
      label: Messages.SELECT_CATEGORY_PRAISE,
      icon: 'behavior-praise',
      iconNamespace: BEHAVIOR_ICONS,
      items: behaviors(BehaviorCategory.PRAISE),
      id: 'tools-myclass-click-action-prai',
    },
    {
      value: 'guidance',
      label: Messages.SELECT_CATEGORY_GUIDANCE,
      icon: 'behavior-guidance',
      iconNamespace: BEHAVIOR_ICONS,
      items: behaviors(BehaviorCategory.GUIDANCE),
      id: 'tools-myclass-click-action-guid',
    },
    {
      value: 'consequence',
      label: Messages.SELECT_CATEGORY_CONSEQUENCE,
      icon: 'sl-behavior-menu',
      items: active(types.consequence, toConsequence),
      id: 'tools-myclass-click-action-csq',
    },
    {
      value: 'check_in',
      label: Messages.SELECT_CATEGORY_CHECK_IN,
      icon: 'sl-checkin-menu',
      items: active(types.check_in, toCheckIn),
      id: 'tools-myclass-click-action-checkin',
    },
    {
      value: 'flex_time',
      label: Messages.SELECT_CATEGORY_FLEX_TIME,
      icon: 'sl-flextime-menu',
      items: offers.includeFlexTime ? flexActions(offers.includeFlexTimeCheckin) : [],
      id: 'tools-myclass-click-action-flex',
    },
    {
      value: 'communication',
      label: Messages.SELECT_CATEGORY_COMMUNICATION,
      icon: 'sl-chat',
      items: offers.includeDirectMessage ? [message] : [],
      id: 'tools-myclass-click-action-dm',
    },
  ];
  return groups.filter(({ items }) => items.length);
}

/** Adds the two groups with the most used actions at the front. */
export function withMostUsed(
  groups: readonly MyClassActionGroup[],
  listCounts: MyClassListCounts | undefined,
): MyClassActionGroup[] {
  const all = groups.flatMap(({ items }) => items);
  const usedInList = inCountOrder(all).flatMap(action => {
    const counts = listCounts?.[action.assignmentType as keyof MyClassListCounts];
    const count = counts?.get(action.value);
    return count && action.data
      ? ({ ...action, count, data: { ...action.data, count } } as MyClassAction)
      : [];
  });
  const first = (actions: readonly MyClassAction[]) =>
    inCountOrder(actions).slice(0, MY_CLASS_MOST_USED_LIMIT);
  return [
    {
      value: 'most_used',
      label: Messages.SELECT_CATEGORY_MOST_USED,
      icon: 'star',
      iconNamespace: BEHAVIOR_ICONS,
      items: first(all),
      id: 'tools-myclass-click-action-most',
      hideFromSearch: true,
    },
    {
      value: 'most_used_by_list',
      label: Messages.SELECT_CATEGORY_MOST_USED_BY_LIST,
      icon: 'sl-per-list',
      items: first(usedInList),
      id: 'tools-myclass-click-action-most-by-list',
      hideFromSearch: true,
    },
    ...groups,
  ];
}
