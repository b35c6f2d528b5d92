/*
 * Defines the registry of assigner actions and the provider that fills it.
 */
import { InjectionToken, type Provider } from '@angular/core';
import type { AccessRestrictions } from '#app/session';
import type { SelectionAssignerAction } from './selection-assigner-action.ts';

interface RegisteredAction {
  /** The form of the people selector that carries it out. */
  readonly form: string;
  readonly accessRestrictions: AccessRestrictions;
  /**
   * A function, so that an action's code can load when it is needed.
   */
  readonly load: () => Promise<SelectionAssignerAction>;
}

/** By their paths. */
export type SelectionAssignerActions = Readonly<Record<string, RegisteredAction>>;

/**
 * Has no default, so injecting it without `provideSelectionAssigner` throws unless the injection
 * is optional.
 */
export const ASSIGNER_ACTIONS = new InjectionToken<SelectionAssignerActions>('assigner actions');

export const provideSelectionAssigner = (actions: SelectionAssignerActions): Provider => ({
  provide: ASSIGNER_ACTIONS,
  useValue: actions,
});
