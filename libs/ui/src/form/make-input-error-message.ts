import type { ValidationError } from '@angular/forms/signals';
import { FormErrorMessages } from './form-error-messages.ts';

/** The fields of signal form errors that aren't placeholder values. */
const COMMON_KEYS = new Set(['__brand', 'kind', 'message', 'fieldTree', 'formField']);

/** Returns the text of the first error, with its placeholders filled in. */
export function makeInputErrorMessage(
  errors: Readonly<Record<string, unknown>> | null | undefined,
): string | undefined {
  const first = Object.entries(errors ?? {})[0];
  if (!first) return undefined;
  const [key, value] = first;
  const text = FormErrorMessages[key];
  if (!text) return typeof value === 'string' ? value : '';
  const values: unknown[] = typeof value === 'object' && value ? Object.values(value) : [];
  return values.reduce<string>(
    (line, filling) => line.replace(/\{[^}]+\}/, () => String(filling)),
    text,
  );
}

/** Converts an error of a signal form or a reactive form to the record that reactive forms use. */
export function toErrorRecord(error: ValidationError, value: unknown): Record<string, unknown> {
  const { kind, message } = error;
  if (message !== undefined) return { message };
  const context: unknown = 'context' in error ? error.context : error;
  if (typeof context !== 'object' || !context) return { [kind]: context };
  const values = Object.entries(context).filter(([name]) => !COMMON_KEYS.has(name));
  if (kind !== 'minLength' && kind !== 'maxLength') return { [kind]: Object.fromEntries(values) };
  const actualLength = typeof value === 'string' || Array.isArray(value) ? value.length : 0;
  return { [kind.toLowerCase()]: { ...Object.fromEntries(values), actualLength } };
}
