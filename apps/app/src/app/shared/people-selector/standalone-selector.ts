import type { PeopleSelectorHandle } from './people-selector-handle.ts';
import type { PeopleSelectorPerson } from './people-selector-person.ts';

export interface StandaloneData {
  readonly config: { readonly submitLabel?: string };
  readonly preSelection: readonly PeopleSelectorPerson[];
  /** Undefined after a reload, when no caller is waiting any more. */
  readonly onSelected?: (people: readonly PeopleSelectorPerson[]) => void;
}

export const StandaloneSelector = 'Standalone' as PeopleSelectorHandle<
  'Standalone',
  'select',
  StandaloneData
>;
