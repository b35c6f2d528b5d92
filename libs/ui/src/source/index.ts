export { AccountChecks } from './account-checks.ts';
export { CATEGORIES } from './categories.ts';
export { DATE_RANGE_PRESETS, type DateRangePresetSource } from './date-range-presets.ts';
export { FileRefusedError, type FileUploadOptions, FileUploader } from './file-uploader.ts';
export { type FoundPerson, PeopleSearch } from './people-search.ts';
export { RESTRICTION_SOURCE, type RestrictionSource } from './restriction-source.ts';
export { USER_LISTS, type UserLists } from './user-lists.ts';
