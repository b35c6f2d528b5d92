import { DestroyRef, type WritableSignal, computed, inject, signal } from '@angular/core';
import { type FieldTree, type ValidationError, submit as submitForm } from '@angular/forms/signals';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import { type Mergers, mergeAttempts, mergeChanges } from '#domain/equal/merge-changes.ts';
import {
  SystemAlertSnackBarService,
  type SystemAlertSnackbarRef,
} from '../alert/system-alert-snack-bar-service.ts';
import { mayBeSaved } from '../failure/failure-reason.ts';
import { readAfterLoss } from '../failure/read-after-loss.ts';
import { RunningSaves } from '../failure/running-saves.ts';
import { isCheckRunning } from '../form/is-check-running.ts';
import { protectChanges } from '../leave/protect-changes.ts';
import { UnsavedChanges } from '../leave/unsaved-changes.ts';
import { CrudFormMessages } from './crud-form-messages.ts';

/** "failed" means that the record could not be loaded. `init` tries again. */
export type CrudFormState =
  'idle' | 'loading' | 'failed' | 'submitting' | 'invalid' | 'creating' | 'updating' | 'deleting';

export type CrudAction = 'create' | 'update' | 'delete';

export interface CrudFormConfig<T, Result = unknown, FormValue = unknown> {
  readonly form: FieldTree<FormValue>;
  /** Needs the type of the form's value, so that the fields are known. */
  readonly mergers?: unknown extends FormValue ? undefined : Mergers<FormValue>;
  readonly labels?: Partial<Record<CrudAction | 'cancel', string>>;
  /** Reads the record when the form opens, and again before it is saved. */
  readonly get: (id: string | number) => Promise<T>;
  /**
   * Fills the form with the record, or with the record to copy. It is undefined for a new one. Each
   * field of the form's value is saved as a whole, except that lists are merged entry by entry. Parts
   * that different people change should be separate fields or be merged `byPart`.
   */
  readonly onSetForm: (record: T | undefined) => void;
  readonly create: () => Promise<Result>;
  /** Saves the form's values over the record, which was read again just before. */
  readonly update: (record: T) => Promise<Result>;
  readonly delete?: (record: T) => Promise<Result>;
  /** Asks for confirmation before the record is deleted. */
  readonly onDelete?: () => Promise<boolean>;
  /** Whether there are changes outside the form's value, such as a chosen picture. */
  readonly hasOtherChanges?: () => boolean;
  /** Replaces the standard question that is asked before changes are lost. */
  readonly discardQuestion?: string;
  /** Escape and the close button discard changes at once. Cancel and leaving the page still ask. */
  readonly closesWithoutAsking?: boolean;
  /** Closes the form. The user has already agreed to lose any changes. */
  readonly onCancel: () => void;
  /** Return `refuseField(…)` if the error concerns one field. `onError` is then not called. */
  readonly onRefused?: (error: unknown) => ValidationError.WithFieldTree | undefined;
  readonly onSuccess: (action: CrudAction, result: Result) => void;
  /** Shows the failure, usually with `FailureService.show`. The form keeps what was typed. */
  readonly onError: (action: CrudAction, error: unknown) => void;
}

interface InitOptions<T> {
  readonly asCopy?: boolean;
  /** The record as the page shows it, so that the form can open at once. */
  readonly known?: T | undefined;
}

const LABELS = { create: 'Create', update: 'Save', delete: 'Delete', cancel: 'Cancel' } as const;

/** Runs a form that creates one record, or edits or deletes it, and protects its changes. */
export function createCrudForm<T, Result = unknown, FormValue = unknown>(
  config: CrudFormConfig<T, Result, FormValue>,
) {
  const labels = { ...LABELS, ...config.labels };
  const formState = signal<CrudFormState>('idle');
  const refusals = signal(0);
  const error = signal<unknown>(undefined);
  const source = signal<T | undefined>(undefined);
  const id = signal<string | number | undefined>(undefined);
  const isNew = computed(() => id() === undefined);
  const record = computed(() => (isNew() ? undefined : source()));

  const canSubmit = computed(() => ['idle', 'invalid'].includes(formState()));

  /** Replaced by each `init`, so that answers to the calls for an earlier record are recognized. */
  let opening = {};
  let reload = (): Promise<void> => Promise.resolve();

  const saves = inject(RunningSaves);
  const snackBar = inject(SystemAlertSnackBarService);
  let warning: SystemAlertSnackbarRef | undefined;
  inject(DestroyRef).onDestroy(() => warning?.dismiss());
  const unsavedChanges = inject(UnsavedChanges);
  /**
   * The form's value when it was opened or last saved, and its values that were sent since without an
   * answer.
   */
  const baseline = signal<{ versions: readonly unknown[]; isSaved: boolean } | undefined>(
    undefined,
  );
  const isChanged = computed(() => {
    const start = baseline();
    if (!start) return false;
    if (start.versions.some(version => !isDeepEqual(version, config.form().value()))) return true;
    // The value doesn't contain a file that is still being uploaded.
    if (isCheckRunning(config.form)) return true;
    return !start.isSaved && !!config.hasOtherChanges?.();
  });
  protectChanges(isChanged, {
    question: () => config.discardQuestion,
    closesWithoutAsking: !!config.closesWithoutAsking,
  });

  async function cancel(): Promise<void> {
    if (isChanged() && !(await unsavedChanges.ask(config.discardQuestion))) return;
    baseline.set(undefined);
    config.onCancel();
  }

  async function load(
    wanted: string | number | undefined,
    { asCopy = false, known }: InitOptions<T>,
  ): Promise<void> {
    const own = (opening = {});
    formState.set('loading');
    error.set(undefined);
    id.set(asCopy ? undefined : wanted);
    try {
      const loaded = known ?? (wanted === undefined ? undefined : await config.get(wanted));
      if (own !== opening) return;
      fill(loaded);
      formState.set('idle');
    } catch (reason) {
      if (own !== opening) return;
      error.set(reason);
      formState.set('failed');
    }
  }

  function fill(record: T | undefined): void {
    source.set(record);
    config.onSetForm(record);
    baseline.set({ versions: [config.form().value()], isSaved: false });
  }

  /**
   * Merges the user's changes into the current record, which others may have changed since it was
   * loaded. Resolves to whether it can be saved.
   */
  async function refresh(): Promise<boolean> {
    const own = opening;
    formState.set('updating');
    let current: T;
    try {
      current = await config.get(id()!);
    } catch (error) {
      if (own === opening) formState.set('idle');
      config.onError('update', error);
      return false;
    }
    return merge(current, own);
  }

  /** Shows the current record with the user's changes in it, unless the form has closed. */
  function merge(current: T, own: object): boolean {
    const opened = baseline();
    // The user has discarded the changes or opened another record meanwhile.
    if (!opened || own !== opening) return false;
    // A record that exists only on the page can't be read again.
    if (current === source()) return true;
    const value = config.form().value as WritableSignal<FormValue & object>;
    const typed = value();
    fill(current);
    const versions = [...(opened.versions as (typeof typed)[]), typed];
    const mergers = config.mergers as Mergers<FormValue & object>;
    value.set(mergeAttempts(value(), versions, (...values) => mergeChanges(...values, mergers)));
    return true;
  }

  async function run(action: CrudAction, state: CrudFormState, call: () => Promise<Result>) {
    const own = opening;
    formState.set(state);
    const sent = config.form().value();
    let result: Result;
    try {
      result = await call();
    } catch (error) {
      const refusal = config.onRefused?.(error);
      if (!refusal) config.onError(action, error);
      if (action === 'update' && own === opening) {
        if (mayBeSaved(error))
          baseline.update(start => start && { ...start, versions: [...start.versions, sent] });
        const current = await readAfterLoss(error, () => config.get(id()!));
        if (current) merge(current, own);
      }
      return refusal;
    } finally {
      if (own === opening) formState.set('idle');
    }
    // The form shows another record by now, which `onSuccess` would close.
    if (own !== opening) return undefined;
    baseline.set({ versions: [config.form().value()], isSaved: true });
    config.onSuccess(action, result);
    return undefined;
  }

  async function submit(): Promise<void> {
    if (!canSubmit()) return;
    warning?.dismiss();
    formState.set('submitting');
    if (!isNew() && !config.form().invalid()) {
      const opened = baseline()?.versions[0];
      if (!(await refresh())) return;
      // The changes of two people may contradict each other. A time that has passed since it was
      // entered is nobody's change.
      if (config.form().invalid() && !isDeepEqual(baseline()?.versions[0], opened))
        warning = snackBar.warning(CrudFormMessages.CHANGED_MEANWHILE);
    }
    await submitForm(config.form, {
      action: () =>
        isNew()
          ? run('create', 'creating', config.create)
          : run('update', 'updating', () => config.update(source()!)),
      onInvalid: () => {
        formState.set('invalid');
        refusals.update(count => count + 1);
      },
    });
  }

  return {
    /** "invalid" ends as soon as the user has corrected the form. */
    formState: computed(() =>
      formState() === 'invalid' && !config.form().invalid() ? 'idle' : formState(),
    ),
    /** How often the form was submitted with errors. */
    refusals: refusals.asReadonly(),
    /** Whether the record is being loaded. With `error` and `reload`, the form is a source for `sl-load-status`. */
    isLoading: computed(() => formState() === 'loading'),
    /** Why the record could not be loaded. */
    error: error.asReadonly(),
    isNew,
    isChanged,
    /** The record being edited. Undefined for a new one. */
    record,
    /** The record that filled the form: the edited one, or the one to copy. */
    source: source.asReadonly(),
    canSubmit,
    isSaving: computed(() => ['creating', 'updating'].includes(formState())),
    submitLabel: computed(() => (isNew() ? labels.create : labels.update)),
    deleteLabel: computed(() => (isNew() ? labels.cancel : labels.delete)),
    cancelLabel: labels.cancel,

    /**
     * Opens the form. `id` is the record to edit or to copy. Without it, the form creates a new
     * record.
     */
    init(wanted?: string | number, options: InitOptions<T> = {}): Promise<void> {
      reload = () => load(wanted, options);
      return reload();
    },

    /** Tries again what the last `init` did. */
    reload: () => reload(),

    submit: () => saves.add(submit()),

    /** A new record can't be deleted, so this closes the form. */
    async confirmDelete(): Promise<void> {
      const [held, remove] = [record(), config.delete];
      if (held === undefined) {
        await cancel();
      } else if (remove && canSubmit() && (await config.onDelete?.()) !== false) {
        await saves.add(run('delete', 'deleting', () => remove(held)));
      }
    },

    cancel,
  };
}
