import { type Resource, type WritableSignal, computed, linkedSignal } from '@angular/core';

/**
 * What a resource has loaded. It stays while the resource loads again, or fails to, but only as long as
 * `subject` is the same: one day's counts must never stand under another date. The caller may change it until
 * there is a new answer.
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
