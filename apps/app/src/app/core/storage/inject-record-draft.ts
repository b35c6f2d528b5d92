import {
  type ResourceRef,
  type Signal,
  type WritableSignal,
  computed,
  linkedSignal,
  resource,
} from '@angular/core';
import { changedFields, changedSince } from '#domain/equal/changed-fields.ts';
import { type Mergers, mergeAttempts, mergeChanges } from '#domain/equal/merge-changes.ts';
import { type DraftOptions, injectDraft } from './inject-draft.ts';

interface RecordDraftOptions<T> extends Pick<DraftOptions<T>, 'key' | 'prepare'> {
  /** The values of a new record. */
  readonly empty: () => T;
  /** The ID of the saved record. Empty for a new one. It may read signals. */
  readonly id: () => string;
  /** Fetches the saved record each time the form opens, and again before it is saved. */
  readonly load: (id: string) => Promise<T>;
  readonly mergers?: Mergers<T>;
}

/** The changed fields, and their lists as they were before the changes. */
type StoredChanges<T> = Partial<T> & {
  readonly opened?: Partial<T>;
  /** The changes at the last attempt to save them. They may be saved, even without an answer. */
  readonly sent?: Partial<T>;
};

export interface RecordDraft<T> {
  /** The saved record with the draft's changes in it. Give it to a signal form as its model. */
  readonly value: WritableSignal<T>;
  /** Show the form only when this is true. */
  readonly isLoaded: Signal<boolean>;
  /** The saved record. Give it to an `sl-load-status`. */
  readonly saved: ResourceRef<T | undefined>;
  /**
   * The fields that differ from the saved record, or from an empty one. Only these are stored. Also
   * contains what was changed back since an attempt that may have arrived.
   */
  readonly changes: Signal<Partial<T>>;
  /** The changes as they are stored. Unlike the others, it can be read after the form has closed. */
  readonly stored: Signal<Partial<T>>;
  /**
   * Loads the saved record again and merges the changes into it, because others may have changed it.
   * Set `isSending` if the changes are sent next.
   */
  readonly refresh: (isSending?: boolean) => Promise<void>;
  flush(): Promise<void>;
  follow(): Promise<boolean>;
  clear(): Promise<void>;
}

/** A draft of a record that has fields, new or saved. Like `injectDraft`, it saves every change. */
export function injectRecordDraft<T extends object>(
  options: RecordDraftOptions<T>,
): RecordDraft<T> {
  const { key, prepare, empty, id, load, mergers } = options;
  const draft = injectDraft<StoredChanges<T>>({
    key,
    empty: () => ({}),
    ...(prepare && { prepare }),
  });
  const saved = resource({
    params: () => id() || undefined,
    loader: ({ params }) => load(params),
  });
  const base = computed(() => (saved.hasValue() ? saved.value() : empty()));
  /** The saved lists that are also in the changes. */
  const listsIn = (changes: object) =>
    Object.entries(saved.hasValue() ? base() : {}).filter(
      ([field, list]) => field in changes && Array.isArray(list),
    );
  /** The saved record as it was loaded, and as it may be stored by now. */
  const versionsWith = (sent: Partial<T> = {}) => [base(), { ...base(), ...sent }];
  const store = (next: T, sent?: Partial<T>) => {
    const changes = changedSince(versionsWith(sent), next);
    const lists = listsIn(changes);
    const opened = Object.fromEntries(lists) as Partial<T>;
    draft.value.set({ ...changes, ...(lists.length && { opened }), ...(sent && { sent }) });
  };
  const value = linkedSignal(
    () => {
      const { opened, sent, ...changes } = draft.value();
      // Drafts of earlier versions lack the lists as they were. A colleague may have added what is
      // missing in the draft, so nothing is removed.
      const unknown = Object.fromEntries(listsIn(changes).map(([key]) => [key, []]));
      const before = { ...base(), ...((opened ?? unknown) as Partial<T>) };
      const versions = [before, { ...before, ...sent }, { ...before, ...changes }];
      return mergeAttempts(base(), versions, (...values) => mergeChanges(...values, mergers));
    },
    { set: next => store(next, draft.value().sent) },
  );
  const refresh = async (isSending = false) => {
    if (!id()) return;
    const current = await load(id());
    saved.set(current);
    // From now on, the draft is compared with this record, in which added entries have their IDs.
    if (draft.exists()) store(value(), isSending ? changedFields(current, value()) : undefined);
  };
  return {
    value,
    saved,
    isLoaded: computed(() => draft.isLoaded() && (!id() || saved.hasValue())),
    changes: computed(() => changedSince(versionsWith(draft.value().sent), value())),
    stored: draft.value.asReadonly(),
    refresh,
    flush: () => draft.flush(),
    follow: () => draft.follow(),
    clear: () => draft.clear(),
  };
}
