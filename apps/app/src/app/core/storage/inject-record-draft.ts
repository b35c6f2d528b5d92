import {
  type ResourceRef,
  type Signal,
  type WritableSignal,
  computed,
  linkedSignal,
  resource,
} from '@angular/core';
import { changedFields } from '#domain/equal/changed-fields.ts';
import { injectDraft } from './inject-draft.ts';

interface RecordDraftOptions<T> {
  /** The storage key, one for each record. */
  readonly key: () => string;
  /** The values of a new record. */
  readonly empty: () => T;
  /** Fetches the saved record each time the form opens. Leave it out for a new record. */
  readonly load?: (() => Promise<T>) | undefined;
  /** Applies the draft's changes to the saved record. By default, they replace whole fields. */
  readonly merge?: (saved: T, changes: Partial<T>) => T;
}

export interface RecordDraft<T> {
  /** The saved record with the draft's changes in it. Give it to a signal form as its model. */
  readonly value: WritableSignal<T>;
  /** Show the form only when this is true. */
  readonly isLoaded: Signal<boolean>;
  /** The saved record. Give it to an `sl-load-status`. */
  readonly saved: ResourceRef<T | undefined>;
  /** The fields that differ from the saved record, or from an empty one. Only these are stored. */
  readonly changes: Signal<Partial<T>>;
  /** The changes as they are stored. Unlike the others, it can be read after the form has closed. */
  readonly stored: Signal<Partial<T>>;
  flush(): Promise<void>;
  follow(): Promise<boolean>;
  clear(): Promise<void>;
}

/** A draft of a record that has fields, new or saved. Like `injectDraft`, it saves every change. */
export function injectRecordDraft<T extends object>(
  options: RecordDraftOptions<T>,
): RecordDraft<T> {
  const { key, empty, load, merge = (record, changes) => ({ ...record, ...changes }) } = options;
  const draft = injectDraft<Partial<T>>({ key, empty: () => ({}) });
  const saved = resource({ loader: () => (load ? load() : Promise.resolve(empty())) });
  const base = computed(() => (saved.hasValue() ? saved.value() : empty()));
  const value = linkedSignal(() => merge(base(), draft.value()), {
    set: next => draft.value.set(changedFields(base(), next)),
  });
  return {
    value,
    saved,
    isLoaded: computed(() => draft.isLoaded() && saved.hasValue()),
    changes: computed(() => changedFields(base(), value())),
    stored: draft.value.asReadonly(),
    flush: () => draft.flush(),
    follow: () => draft.follow(),
    clear: () => draft.clear(),
  };
}
