export type { PeopleSelectorForm, PeopleSelectorPage } from './people-selector-form.ts';
export type { PeopleSelectorPageData } from './people-selector-page-data.ts';
export type { PeopleSelectorPerson } from './people-selector-person.ts';
export { PeopleSelectorService } from './people-selector-service.ts';
export type { PeopleSelectorForms } from './provide-people-selector.ts';
