import {
  type ResourceRef,
  type Signal,
  type WritableSignal,
  computed,
  linkedSignal,
  resource,
} from '@angular/core';
import { changedFields } from '#domain/equal/changed-fields.ts';
import { mergeChanges } from '#domain/equal/merge-changes.ts';
import { injectDraft } from './inject-draft.ts';

interface RecordDraftOptions<T> {
  /** The storage key, one for each record. */
  readonly key: () => string;
  /** The values of a new record. */
  readonly empty: () => T;
  /** Fetches the saved record each time the form opens. Leave it out for a new record. */
  readonly load?: (() => Promise<T>) | undefined;
  /** The name of the ID in the entries of a list, by its field. */
  readonly entryIds?: Readonly<Record<string, string>>;
}

/** The changed fields, and their lists as they were before the changes. */
type StoredChanges<T> = Partial<T> & { readonly opened?: Partial<T> };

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
  /** Applies the changes to a record that others may have changed since it was loaded. */
  readonly applyTo: (current: T) => T;
  flush(): Promise<void>;
  follow(): Promise<boolean>;
  clear(): Promise<void>;
}

/** A draft of a record that has fields, new or saved. Like `injectDraft`, it saves every change. */
export function injectRecordDraft<T extends object>(
  options: RecordDraftOptions<T>,
): RecordDraft<T> {
  const { key, empty, load, entryIds = {} } = options;
  const draft = injectDraft<StoredChanges<T>>({ key, empty: () => ({}) });
  const saved = resource({ loader: () => (load ? load() : Promise.resolve(empty())) });
  const base = computed(() => (saved.hasValue() ? saved.value() : empty()));
  const merge = (current: T, before: T, own: T) => mergeChanges(current, before, own, { entryIds });
  const value = linkedSignal(
    () => {
      const { opened, ...changes } = draft.value();
      const before = { ...base(), ...opened };
      return merge(base(), before, { ...before, ...changes });
    },
    {
      set: next => {
        const changes = changedFields(base(), next);
        const lists = Object.entries(base()).filter(
          ([field, list]) => load && field in changes && Array.isArray(list),
        );
        const opened = Object.fromEntries(lists) as Partial<T>;
        draft.value.set(lists.length ? { ...changes, opened } : changes);
      },
    },
  );
  return {
    value,
    saved,
    isLoaded: computed(() => draft.isLoaded() && saved.hasValue()),
    changes: computed(() => changedFields(base(), value())),
    stored: draft.value.asReadonly(),
    applyTo: current => merge(current, base(), value()),
    flush: () => draft.flush(),
    follow: () => draft.follow(),
    clear: () => draft.clear(),
  };
}
