import { type SchemaPath, validate } from '@angular/forms/signals';
import type { FormRestrictionInputComponent } from './form-restriction-input-component.ts';
import { type RestrictionValue, kindsOf } from './restriction-kinds.ts';

/** Makes the form invalid while its restriction is switched on without a condition, or with too many. */
export function requireCondition<T extends { restriction?: RestrictionValue | undefined }>(
  path: SchemaPath<T>,
  input: () => FormRestrictionInputComponent | undefined,
): void {
  validate(path, ({ value }) => {
    const { restriction } = value();
    const shown = input();
    // The input doesn't show yet what was merged just before saving.
    const isShown = shown?.value() === restriction;
    const hasSeveral = isShown ? shown?.hasSeveral() : kindsOf(restriction).length > 1;
    return shown?.isIncomplete() || hasSeveral ? { kind: 'restrictionMissing' } : undefined;
  });
}
