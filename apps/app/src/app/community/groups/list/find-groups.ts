import type { GroupRecord } from '#domain/group/group-record.ts';
import { optionFilter } from '#ui/select/option-filter.ts';

/** The part of a description that is searched. */
const SEARCHED_LENGTH = 400;

/** Prepares a search by name and description, which forgives a typing error and puts the best match first. */
export function createGroupSearch(groups: readonly GroupRecord[]) {
  const options = groups.map(group => ({
    label: group.name,
    // Sanitizing a thousand descriptions would block the first keystroke. This text is never shown.
    keywords: group.description.replace(/<[^>]*>/g, ' ').slice(0, SEARCHED_LENGTH),
    value: group,
  }));
  const find = optionFilter(options, { forgivesTypos: true });

  /** Without a search text or category, nothing is found. */
  return (text: string, categoryIds: readonly number[]): readonly GroupRecord[] => {
    if (!text.trim() && !categoryIds.length) return [];
    const found = find(text).map(({ value }) => value);
    return categoryIds.length
      ? found.filter(({ categoryId }) => categoryIds.includes(categoryId))
      : found;
  };
}
