import { InjectionToken, signal } from '@angular/core';
import type { AccessRestrictions } from '#app/session/access-restrictions.ts';
import type { SelectionAssignerAction } from './selection-assigner-action.ts';

interface RegisteredAction<Form> {
  /** The people selector's form that carries out the action. */
  readonly form: Form;
  readonly accessRestrictions: AccessRestrictions;
  readonly load: () => Promise<SelectionAssignerAction>;
}

/** The actions by path. `Form` lists the names of the registered selector forms. */
export type SelectionAssignerActions<Form extends string = string> = Readonly<
  Record<string, RegisteredAction<Form>>
>;

/** Set with the frame's routes, so that signed-out visitors don't load the registry. */
export const ASSIGNER_ACTIONS = new InjectionToken('assigner actions', {
  providedIn: 'root',
  factory: () => signal<SelectionAssignerActions>({}),
});
