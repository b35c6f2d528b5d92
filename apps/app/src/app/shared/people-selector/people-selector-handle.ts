import type { PeopleSelectorPageData } from './people-selector-page-data.ts';

declare const types: unique symbol;

/**
 * A form's name, typed with its pages and the data that it needs. Declare it apart from the form, so
 * that opening a form does not load its code:
 * `const UserListSelector = 'User List' as PeopleSelectorHandle<'User List', 'add', { listId: number }>`
 */
export type PeopleSelectorHandle<
  Name extends string = string,
  Page extends string = string,
  Data extends object = object,
> = Name & { readonly [types]: { name: Name; page: Page; data: Data } };

export type NameOf<Handle extends PeopleSelectorHandle> = Handle[typeof types]['name'];
export type PageOf<Handle extends PeopleSelectorHandle> = Handle[typeof types]['page'];
export type DataOf<Handle extends PeopleSelectorHandle> = Handle[typeof types]['data'];

/** The data with which a form is opened. `data` is required unless the form needs none. */
export type PageDataOf<Handle extends PeopleSelectorHandle> = Omit<PeopleSelectorPageData, 'data'> &
  (object extends DataOf<Handle>
    ? { readonly data?: DataOf<Handle> }
    : { readonly data: DataOf<Handle> });
