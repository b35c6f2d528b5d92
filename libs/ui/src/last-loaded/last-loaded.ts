import { type Resource, type WritableSignal, computed, linkedSignal } from '@angular/core';

/**
 * The last value that a resource has loaded. It stays while the resource loads again or after a
 * failure, but only while `subject` is the same: the counts of one day must never appear under
 * another date. The caller may change the value until a new one arrives.
 */
export function lastLoaded<T>(
  source: Resource<T | undefined>,
  subject: () => unknown = () => undefined,
): WritableSignal<T | undefined> {
  const answer = computed(
    () => ({ subject: subject(), value: source.hasValue() ? source.value() : undefined }),
    { equal: (a, b) => a.subject === b.subject && a.value === b.value },
  );
  return linkedSignal<ReturnType<typeof answer>, T | undefined>({
    source: answer,
    computation: ({ subject: present, value }, previous) =>
      value ?? (previous?.source.subject === present ? previous?.value : undefined),
  });
}
