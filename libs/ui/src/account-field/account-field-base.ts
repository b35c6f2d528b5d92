import {
  Directive,
  booleanAttribute,
  computed,
  debounced,
  inject,
  input,
  model,
  output,
  resource,
  signal,
  untracked,
} from '@angular/core';
import { transformedValue } from '@angular/forms/signals';
import { FailureService } from '../failure/failure-service.ts';
import { CHECK_RUNNING, FormControlBase } from '../form/form-control-base.ts';
import { SaveState } from './save-state.ts';

const CHECK_WAIT = 1000;

/**
 * A text field with rules of its own. Its form is invalid while the text breaks a rule, or while
 * the backend is checking it. In edit mode, the text is read-only until the user starts to edit it.
 */
@Directive()
export abstract class AccountFieldBase extends FormControlBase<string> {
  private readonly failures = inject(FailureService);

  override readonly value = model('');
  readonly placeholder = input('');
  /**
   * The kind of value that the browser can fill in. Signal forms set it to the path of the value.
   */
  readonly name = input<string>();
  /** Replaces `name` for the browser, for example by "off" where the data is another person's. */
  readonly autofill = input<string>();
  protected readonly autocomplete = computed(
    () => this.autofill() ?? (this.name()?.includes('.') ? undefined : this.name()),
  );

  readonly editMode = input(false, { transform: booleanAttribute });
  readonly editing = model(false);
  /** Emits the text to save. The caller saves it and sets `saveState`. */
  readonly save = output<string>();
  readonly saveState = input<SaveState>(SaveState.NA);

  private readonly asked = signal<string | undefined>(undefined);
  private readonly settled = debounced(this.asked, CHECK_WAIT);
  /**
   * The backend's answers by text: the kind of error, undefined if the text is valid, or null if
   * the check failed.
   */
  private readonly answers = signal<ReadonlyMap<string, string | null | undefined>>(new Map());
  protected readonly checking = resource({
    params: () => this.settled.value(),
    loader: async ({ params: text }) => {
      // A failed check doesn't block the user, since saving checks again.
      const answer = await this.ask(text).catch((error: unknown) => {
        this.failures.report(error);
        return null;
      });
      this.answers.update(answers => new Map(answers).set(text, answer));
      if (this.value() === text) this.enter(text);
    },
  });

  private readonly entered = transformedValue<string, string>(this.value, {
    parse: text => {
      const kind = this.findError(text) ?? this.findAnswer(text);
      return { value: text, ...(kind !== undefined && { error: { kind } }) };
    },
    format: text => text,
  });

  override readonly isLocked = computed(
    () => this.readonly() || (this.editMode() && !this.editing()),
  );
  private readonly textBefore = signal('');
  readonly canSave = computed(
    () => this.errors().length === 0 && this.value() !== this.textBefore(),
  );
  readonly state = computed(() => {
    if (this.saveState() !== SaveState.NA) return this.saveState();
    if (this.errors().some(({ kind }) => kind === CHECK_RUNNING)) return SaveState.SAVING;
    const answer = this.answers().get(this.value());
    if (!this.answers().has(this.value()) || answer === null) return SaveState.NA;
    return answer ? SaveState.ERROR : SaveState.SAVED;
  });

  override enter(text: string): void {
    this.entered.set(text);
  }

  focus(): void {
    document.getElementById(this.controlId)?.focus();
  }

  startEditing(): void {
    this.textBefore.set(this.value());
    this.editing.set(true);
    this.focus();
  }

  cancelEditing(): void {
    this.enter(this.textBefore());
    this.editing.set(false);
    this.focus();
  }

  /** Returns the kind of the rule that the text breaks. */
  protected abstract findError(text: string): string | undefined;

  /** Whether the backend has to check the text. */
  protected readonly needsCheck: (text: string) => boolean = () => false;
  /** Asks the backend for the kind of error in the text. */
  protected readonly ask: (text: string) => Promise<string | undefined> = () =>
    Promise.resolve(undefined);

  private findAnswer(text: string): string | undefined {
    if (!text || !this.needsCheck(text)) return undefined;
    const answers = untracked(this.answers);
    if (answers.has(text)) return answers.get(text) ?? undefined;
    this.asked.set(text);
    return CHECK_RUNNING;
  }
}
