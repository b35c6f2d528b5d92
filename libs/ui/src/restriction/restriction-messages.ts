/*
 * Holds the texts of the restriction input and its condition field in one constant object, where
 * only the number of people is built from an argument.
 */
import { pluralize } from '../text/format-count.ts';

export const RestrictionInputMessages = {
  DEFAULT_LABEL: 'Restrictions',
  DEFAULT_ERROR:
    "Restrictions cannot have more than 1 restrict condition, double check you don't have options selected on the other tabs",
  ERROR_REQUIRED: 'You must select a restriction',
  ERROR_PEOPLE: 'The people could not be loaded',
  ERROR_OPTIONS: 'The options could not be loaded',
  INPUT_PLACEHOLDER_RESTRICTION: 'Select restriction',
  LABEL_PEOPLE: (count: number) => pluralize(count, 'person', 'people'),
} as const;
