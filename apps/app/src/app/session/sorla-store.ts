/*
 * Holds the loaded Sorlas in an NgRx feature, keyed by hash, next to the hash of the current one.
 * Additions and updates both go through one merge, so a partial record adds to what is known
 * instead of replacing it. The current Sorla is not stored a second time: a selector looks it up
 * in the collection, so an updated record shows there at once. When the sign-in is cleared, the
 * state returns to its initial value.
 */
import {
  createActionGroup,
  createFeature,
  createReducer,
  createSelector,
  emptyProps,
  on,
  props,
} from '@ngrx/store';
import type { SorlaMinimal } from '#domain/sorla/sorla-minimal.ts';
import { AuthActions } from './auth-store.ts';

type SorlaChanges = Partial<SorlaMinimal> & Pick<SorlaMinimal, 'hash'>;

export const SorlaActions = createActionGroup({
  source: 'Sorla',
  events: {
    'Set SorlaCollection': props<{ payload: readonly SorlaChanges[] }>(),
    'Set Current Sorla': props<{ payload: Pick<SorlaMinimal, 'hash'> }>(),
    /** Loads the names of the person's other Sorlas. */
    'Get All Sorlas': emptyProps(),
    'Update Settings': props<{ payload: { id: string; changes: Partial<SorlaMinimal> } }>(),
  },
});

interface SorlaState {
  /** The person's Sorlas that have been loaded, by their hash. */
  readonly sorlaCollection: Readonly<Record<string, SorlaMinimal>>;
  /**
   * Nothing checks that the collection has this hash. Without a record for it, selectCurrentSorla
   * yields undefined.
   */
  readonly currentSorlaHash: string;
}

const nobodysSorlas: SorlaState = { sorlaCollection: {}, currentSorlaHash: '' };

function merge(state: SorlaState, changes: readonly SorlaChanges[]): SorlaState {
  const sorlaCollection: Record<string, SorlaMinimal> = { ...state.sorlaCollection };
  for (const change of changes) {
    const known = sorlaCollection[change.hash];
    // Fields that the change leaves out keep their value: { hash: 'a', logo: 'x' } merged into {
    // hash: 'a', name: 'N' } gives all three. A field that is present but undefined overwrites the
    // known one.
    sorlaCollection[change.hash] = { ...known, ...change } as SorlaMinimal;
  }
  return { ...state, sorlaCollection };
}

export const sorlaFeature = createFeature({
  name: 'sorlaStore',
  reducer: createReducer<SorlaState>(
    nobodysSorlas,
    on(SorlaActions.setSorlaCollection, (state, { payload }) => merge(state, payload)),
    on(SorlaActions.setCurrentSorla, (state, { payload: { hash } }) => ({
      ...state,
      currentSorlaHash: hash,
    })),
    on(SorlaActions.updateSettings, (state, { payload: { id, changes } }) =>
      id in state.sorlaCollection ? merge(state, [{ ...changes, hash: id }]) : state,
    ),
    on(AuthActions.cleared, () => nobodysSorlas),
  ),
  extraSelectors: ({ selectSorlaCollection, selectCurrentSorlaHash }) => {
    const selectCurrentSorla = createSelector(
      selectSorlaCollection,
      selectCurrentSorlaHash,
      (sorlas, hash) => sorlas[hash],
    );
    return {
      selectCurrentSorla,
      selectAllSorlas: createSelector(selectSorlaCollection, sorlas => Object.values(sorlas)),
    };
  },
});
