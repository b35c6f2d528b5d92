import { type SchemaPath, max, min, required, validate } from '@angular/forms/signals';
import { BmMessages } from './bm-messages.ts';

/** Far more than any school needs, and small enough for the messages' fields. */
const LIMIT = 999_999;

export function wholeNumber(path: SchemaPath<number | null>, least = -LIMIT): void {
  min(path, least);
  max(path, LIMIT);
  validate(path, ({ value }) =>
    Number.isInteger(value() ?? 0)
      ? undefined
      : { kind: 'whole', message: BmMessages.WHOLE_NUMBER },
  );
}

export function requiredCount(path: SchemaPath<number | null>, least: number): void {
  required(path);
  wholeNumber(path, least);
}
