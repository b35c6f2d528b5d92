import { type Resource, type WritableSignal, linkedSignal } from '@angular/core';

/**
 * What a resource has loaded. It stays while the resource loads again, or fails to, but only as long as
 * `subject` is the same: one day's counts must never stand under another date.
 */
export function lastLoaded<T>(
  source: Resource<T | undefined>,
  subject: () => unknown = () => undefined,
): WritableSignal<T | undefined> {
  return linkedSignal<{ subject: unknown; value: T | undefined }, T | undefined>({
    source: () => ({
      subject: subject(),
      value: source.hasValue() ? source.value() : undefined,
    }),
    computation: ({ subject: present, value }, previous) =>
      value ?? (previous?.source.subject === present ? previous?.value : undefined),
  });
}
