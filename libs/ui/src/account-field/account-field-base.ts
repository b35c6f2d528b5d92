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
 * A text with rules of its own: its form counts as invalid while the text breaks one, or while the backend
 * is asked about it. In edit mode the text is only shown until the user starts to edit it.
 */
@Directive()
export abstract class AccountFieldBase extends FormControlBase<string> {
  private readonly failures = inject(FailureService);

  override readonly value = model('');
  readonly placeholder = input('');
  /** What the browser may fill the field with. Signal forms set it to the path of the value. */
  readonly name = input<string>();
  protected readonly autofill = computed(() =>
    this.name()?.includes('.') ? undefined : this.name(),
  );

  readonly editMode = input(false, { transform: booleanAttribute });
  readonly editing = model(false);
  /** Tells the text. The caller saves it and says in `saveState` how that goes. */
  readonly save = output<string>();
  readonly saveState = input<SaveState>(SaveState.NA);

  private readonly asked = signal<string | undefined>(undefined);
  private readonly settled = debounced(this.asked, CHECK_WAIT);
  /** What the backend has answered: the kind of error that a text makes, if any; null for no answer. */
  private readonly answers = signal<ReadonlyMap<string, string | null | undefined>>(new Map());
  protected readonly checking = resource({
    params: () => this.settled.value(),
    loader: async ({ params: text }) => {
      // A check that can't be made holds nobody up: saving checks again.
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

  /** The kind of the rule that a text breaks. */
  protected abstract findError(text: string): string | undefined;

  /** Whether the backend has to be asked about a text, */
  protected readonly needsCheck: (text: string) => boolean = () => false;
  /** and for the kind of error that it makes. */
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
