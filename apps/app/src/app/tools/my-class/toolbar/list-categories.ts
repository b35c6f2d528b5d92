/*
 * Builds the categories from which the user chooses lists, and brings a stored list into the same
 * form as a fetched option. A category fetches its options on demand and stamps each with its
 * category and kind, so that a chosen option already carries what is stored with it. Which
 * categories there are depends on the flex time module and on the user's rights.
 */
import { inject } from '@angular/core';
import { startOfToday } from 'date-fns';
import { FlexActivityOptionsService } from '#app/school/flex-time/flex-activity-options-service.ts';
import { FlexTimePermissionsService } from '#app/school/flex-time/flex-time-permissions-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { formatTimeOfDay } from '#domain/date/time-of-day.ts';
import { Permission } from '#domain/role/permission.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { getAppColor } from '#ui/color/get-app-color.ts';
import type {
  GroupedSelectCategory,
  GroupedSelectOption,
} from '#ui/grouped-select/grouped-select-option.ts';
import {
  UserListFilterLabels,
  UserListFilterService,
} from '#ui/user-list/user-list-filter-service.ts';
import { isFlexList } from '../state/my-class-preferences.ts';
import type { MyClassActivity, MyClassList } from '../state/my-class-types.ts';
import { injectTellApart } from './inject-tell-apart.ts';

type CategoryKey = MyClassList['category']['value'];
type ActivityKey = 'todaysFlexActivities' | 'todaysFlexActivitiesMine';

/**
 * The category in the form that a chosen list stores. Its icon distinguishes homerooms and
 * activities from other lists.
 */
function categoryOf(value: CategoryKey) {
  // The label depends on the key alone. The prefixes below cover both variants of a category, such
  // as `homeroom` and `homeroomMine`.
  const category = { value, label: UserListFilterLabels[value] };
  if (value.startsWith('homeroom')) {
    return { ...category, icon: 'sl-homeroom', iconColor: getAppColor('surface') };
  }
  // Without an icon, both keys are still present, so that each result has the same shape.
  return value.startsWith('todays')
    ? { ...category, icon: 'sl-flextime-menu', iconColor: getAppColor('flextime') }
    : { ...category, icon: undefined, iconColor: undefined };
}

/**
 * Lists with the same ID are the same list in every category, but an activity may share its ID with
 * a list.
 */
const kindOf = (category: CategoryKey) =>
  isFlexList({ category: { value: category } }) ? 'activity' : 'list';

/**
 * Derives the kind and the category again from the stored key, so an old list gets the current
 * label and icon instead of those saved with it.
 */
export function toListOption(list: MyClassList): GroupedSelectOption<number> {
  const { value } = list.category;
  return { ...list, kind: kindOf(value), category: categoryOf(value) };
}

/** Contains the period, since an activity may be offered in several ones. */
export function tagOf({ label, category, data }: MyClassList): string {
  // `data` is read as an activity only after the category has confirmed it. An activity without a
  // period or a start time is tagged with its label alone, like any other list.
  const activity = isFlexList({ category }) ? (data as MyClassActivity | null) : null;
  const start = activity?.period?.startTime;
  return start ? `${label}, ${formatTimeOfDay(start)}` : label;
}

/** Returns a function for the categories from which the user may choose lists at that moment. */
export function injectListCategories(): () => readonly GroupedSelectCategory[] {
  const activities = inject(FlexActivityOptionsService);
  const auth = inject(AuthInfoService);
  const flexRights = inject(FlexTimePermissionsService);
  const lists = inject(UserListFilterService);
  const permissions = inject(PermissionsService);
  const sorla = inject(SorlaFacade);
  const tellApart = injectTellApart();

  // Wraps `fetch` so that its options are stamped. `more` is spread last and therefore overrides
  // the defaults.
  function category(
    value: CategoryKey,
    fetch: () => Promise<GroupedSelectOption<number>[]>,
    more: Partial<GroupedSelectCategory> = {},
  ): GroupedSelectCategory {
    // One object, shared by the category itself and all its options.
    const own = categoryOf(value);
    const stamp = async () =>
      (await fetch()).map(option => ({ ...option, kind: kindOf(value), category: own }));
    return { ...own, fetch: stamp, ...more };
  }
  // Names are told apart within one category only, so the same name in two categories doesn't add
  // a teacher. The activity keys are excluded because their options come from another service.
  const ofLists = (
    value: Exclude<CategoryKey, ActivityKey>,
    more?: Partial<GroupedSelectCategory>,
  ) =>
    category(value, async () => tellApart(await lists.getLists(value)), {
      failedText: lists.getCategory(value).failedText,
      ...more,
    });
  // A function, so that the day is determined when a category is fetched. A fixed range would be
  // outdated on a page that stays open past midnight.
  const today = () => ({ startDate: startOfToday(), endDate: startOfToday() });

  // Checks the module and the rights on each call instead of once at injection. The own lists come
  // before the complete ones in each pair.
  return () => {
    const hasFlexTime = sorla.getModuleEnabled(ModuleToggleKey.FLEX_TIME_ENABLED);
    const seesAllHomerooms = permissions.hasPermission(Permission.SORLA_MANAGE);
    const userHash = auth.authPersonHash();
    return [
      ...(hasFlexTime
        ? [
            ofLists('homeroomMine'),
            ...(seesAllHomerooms ? [ofLists('homeroom')] : []),
            category('todaysFlexActivitiesMine', () =>
              activities.getFlexActivitesListByUser({ ...today(), userHash }),
            ),
            ...(flexRights.isFlexTimeAdmin()
              ? [category('todaysFlexActivities', () => activities.getFlexActivitesList(today()))]
              : []),
          ]
        : []),
      ofLists('myListsCurrentTerm', { openByDefault: true }),
      ofLists('myLists'),
      ofLists('allCurrentTerm'),
      ofLists('all', { usedForUserSearch: true }),
    ];
  };
}
