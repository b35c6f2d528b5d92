import { changedFields } from './changed-fields.ts';
import { mergeLists } from './merge-lists.ts';

type Fields = Readonly<Record<string, unknown>>;

export interface MergeOptions {
  /**
   * Fields whose parts are merged one by one, such as filters. Their lists aren't merged, because an
   * empty filter lets everything through.
   */
  readonly compositeFields?: readonly string[];
  /** The name of the ID in the entries of a list, by its field. Defaults to "id". */
  readonly entryIds?: Readonly<Record<string, string>>;
  /** How to merge fields that aren't lists of their own, such as `mergeAudience` for roles. */
  readonly mergers?: Readonly<Record<string, Merger>>;
}

type Merger = (current: never, opened: never, own: never) => unknown;

/**
 * Merges the changes that the user has made since the form was opened into the current values. Lists
 * are merged entry by entry, and other fields as a whole.
 */
export function mergeChanges<T extends object>(
  current: T,
  opened: T,
  typed: T,
  { compositeFields = [], entryIds = {}, mergers = {} }: MergeOptions = {},
): T {
  const [now, before, own] = [current, opened, typed] as [Fields, Fields, Fields];
  const merged = mergeFields(now, before, own);
  for (const [key, value] of Object.entries(merged)) {
    if (value === now[key]) continue;
    const merge = mergers[key];
    const lists = [now[key], before[key], value];
    if (merge) merged[key] = merge(now[key] as never, before[key] as never, value as never);
    else if (lists.every(list => Array.isArray(list)))
      merged[key] = mergeLists<unknown>(lists[0]!, lists[1]!, lists[2]!, entryIds[key]);
  }
  for (const key of compositeFields) {
    merged[key] = mergeFields(now[key] as Fields, before[key] as Fields, own[key] as Fields);
  }
  return merged as T;
}

function mergeFields(now: Fields, before: Fields, own: Fields): Record<string, unknown> {
  const removed = Object.fromEntries(Object.keys(before).map(key => [key, undefined]));
  return { ...now, ...changedFields<Fields>(before, { ...removed, ...own }) };
}
