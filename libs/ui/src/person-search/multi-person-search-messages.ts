/**
 * Texts for both person searches and for people without a name.
 */
export const MultiPersonSearchMessages = {
  LABEL: 'Name, ID number or email',
  NO_RESULTS: 'No results found',
  NAME_UNKNOWN: 'Name not loaded',
} as const;
