export type {
  PeopleSelectorSummaryData,
  PeopleSelectorSummaryEntry,
} from './outcome/outcome-data.ts';
export type { PeopleSelectorForm, PeopleSelectorPage, ScanSource } from './people-selector-form.ts';
export type { DataOf, PageDataOf, PageOf, PeopleSelectorHandle } from './people-selector-handle.ts';
export type { PeopleSelectorPageData } from './people-selector-page-data.ts';
export type { PeopleSelectorPerson } from './people-selector-person.ts';
export { PeopleSelectorService } from './people-selector-service.ts';
export type { PeopleSelectorForms, PeopleSelectorRegistry } from './provide-people-selector.ts';
export { StandaloneSelector } from './standalone-selector.ts';
