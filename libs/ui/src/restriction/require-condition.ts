import { type SchemaPath, validate } from '@angular/forms/signals';
import type { FormRestrictionInputComponent } from './form-restriction-input-component.ts';

/** Makes the form invalid while its restriction is switched on without a condition, or with too many. */
export function requireCondition<T>(
  path: SchemaPath<T>,
  input: () => FormRestrictionInputComponent | undefined,
): void {
  validate(path, () =>
    input()?.isIncomplete() || input()?.hasSeveral() ? { kind: 'restrictionMissing' } : undefined,
  );
}
