import { formatISO } from 'date-fns';
import type { UserListFilterCategory } from '#ui/user-list/user-list-filter-service.ts';
import type {
  MyClassActionKey,
  MyClassList,
  MyClassPreferences,
  MyClassSortColumn,
} from './my-class-types.ts';

type Unknown = Readonly<Record<string, unknown>>;

const SORT_COLUMNS: readonly unknown[] = [
  'firstName',
  'lastName',
  'checkinPill',
  'flextimePill',
  'flextimeName',
  'praisePill',
  'guidancePill',
] satisfies MyClassSortColumn[];

const dayOf = (date: Date) => formatISO(date, { representation: 'date' });

export const isFlexList = ({ category }: Pick<MyClassList, 'category'>): boolean =>
  category.value.startsWith('todays');

/** Reads the stored preferences field by field. Invalid fields get their default. */
export function toPreferences(stored: unknown, now: Date): MyClassPreferences {
  const record = isRecord(stored) ? stored : {};
  const flag = (name: keyof MyClassPreferences, fallback: boolean) =>
    typeof record[name] === 'boolean' ? record[name] : fallback;
  return {
    listFilter: toLists([record['listFilter'] ?? []].flat()).filter(
      list => !isFlexList(list) || list.day === dayOf(now),
    ),
    category: (record['category'] || 'most_used') as MyClassPreferences['category'],
    selectedAction: toActionKey(record['selectedAction']),
    hidePictureFilter: flag('hidePictureFilter', false),
    sortColumn: SORT_COLUMNS.includes(record['sortColumn'])
      ? (record['sortColumn'] as MyClassSortColumn)
      : 'lastName',
    pageLayout: record['pageLayout'] === 'list' ? 'list' : 'grid',
    enabledSound: flag('enabledSound', false),
    showBehaviors: flag('showBehaviors', true),
    showCheckIn: flag('showCheckIn', true),
    showFlexTime: flag('showFlexTime', false),
  };
}

/**
 * Stores the day with flex activities, so that tomorrow's check-ins don't go to yesterday's
 * activity.
 */
export const withDay = (lists: readonly MyClassList[], now: Date): readonly MyClassList[] =>
  lists.map(list => (isFlexList(list) ? { ...list, day: dayOf(now) } : list));

/** Parses the lists in a link to the page. One invalid list makes all of them invalid. */
export function toLists(lists: unknown): readonly MyClassList[] {
  const isValid =
    Array.isArray(lists) && lists.every(list => isRecord(list) && isRecord(list['category']));
  return isValid ? lists.map(toList) : [];
}

function toList(list: Unknown): MyClassList {
  const category = list['category'] as Unknown;
  return {
    value: typeof list['value'] === 'number' ? list['value'] : 0,
    label: textOf(list['label']),
    data: list['data'] ?? null,
    category: { value: textOf(category['value']) as UserListFilterCategory },
    ...(typeof list['day'] === 'string' && { day: list['day'] }),
  };
}

/** Only the key is stored. The message action has the value 0 and isn't restored. */
function toActionKey(action: unknown): MyClassActionKey | null {
  if (!isRecord(action) || !action['value']) return null;
  const { value, assignmentType } = action as unknown as MyClassActionKey;
  return { value, assignmentType };
}

const isRecord = (value: unknown): value is Unknown => typeof value === 'object' && value !== null;
const textOf = (value: unknown) => (typeof value === 'string' ? value : '');
