import type { GroupRecord } from '#domain/group/group-record.ts';
import { optionFilter } from '#ui/select/option-filter.ts';

/** The number of characters of a description that are searched. */
const SEARCHED_LENGTH = 400;

/**
 * Returns a search by name and description. It tolerates a typing error and sorts the best match
 * first.
 */
export function createGroupSearch(groups: readonly GroupRecord[]) {
  const options = groups.map(group => ({
    label: group.name,
    // A simple replacement is enough, because this text is never shown. Sanitizing a thousand
    // descriptions would block the first key press.
    keywords: group.description.replace(/<[^>]*>/g, ' ').slice(0, SEARCHED_LENGTH),
    value: group,
  }));
  const find = optionFilter(options, { forgivesTypos: true });

  /** Without a search text or a category, the result is empty. */
  return (text: string, categoryIds: readonly number[]): readonly GroupRecord[] => {
    if (!text.trim() && !categoryIds.length) return [];
    const found = find(text).map(({ value }) => value);
    return categoryIds.length
      ? found.filter(({ categoryId }) => categoryIds.includes(categoryId))
      : found;
  };
}
