import {
  type LogicFn,
  REQUIRED,
  type SchemaPath,
  metadata,
  requiredError,
  validate,
} from '@angular/forms/signals';
import { isBlank } from '#domain/content/is-blank.ts';

interface Options {
  readonly message?: string;
  readonly when?: LogicFn<string, boolean>;
}

/** Like `required`, but a text of blanks counts as missing too. The text may be HTML. */
export function requiredText(
  path: SchemaPath<string>,
  { message, when = () => true }: Options = {},
): void {
  metadata(path, REQUIRED, when);
  validate(path, context =>
    when(context) && isBlank(context.value())
      ? requiredError(message ? { message } : {})
      : undefined,
  );
}
