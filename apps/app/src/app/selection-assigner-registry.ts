import type { SelectionAssignerActions } from '#app/shared/selection-assigner';

/** False in production builds, which leave out what stands behind it. */
declare const ngDevMode: boolean;

/** What can be chosen first and given to people afterwards, by its path in the assigner's address. */
export const SelectionAssignerRegistry: SelectionAssignerActions = {
  ...(ngDevMode && {
    kit: {
      form: 'Standalone',
      accessRestrictions: {},
      load: async () => (await import('./kit/kit-assigner-action.ts')).KitAssignerAction,
    },
  }),
};
