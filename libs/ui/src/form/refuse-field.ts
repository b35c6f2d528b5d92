import type { FieldTree, ValidationError } from '@angular/forms/signals';

/** Focuses a field that the server refused. Return the result from the form's action to mark the field. */
export function refuseField(
  fieldTree: FieldTree<string>,
  message: string,
): ValidationError.WithFieldTree {
  fieldTree().focusBoundControl();
  return { kind: 'refused', message, fieldTree };
}
