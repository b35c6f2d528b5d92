import {
  Component,
  DOCUMENT,
  Injector,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  untracked,
} from '@angular/core';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { focusFirstError } from '../form/focus-first-error.ts';
import type { createCrudForm } from './create-crud-form.ts';

/** The footer of a form that creates, edits and deletes: "Delete" on the left, "Cancel" beside the submit button. */
@Component({
  selector: 'sl-crud-form-actions',
  imports: [SlBtnComponent],
  template: `
    @if (canDelete() && !crud().isNew()) {
      <sl-btn
        variant="destructive"
        icon="trash-o"
        [id]="deleteId()"
        [disabled]="!crud().canSubmit() || !!pendingLabel()"
        (pressed)="crud().confirmDelete()"
      >
        {{ crud().deleteLabel() }}
      </sl-btn>
    }
    <sl-btn variant="text" [id]="cancelId()" (pressed)="crud().cancel()">{{
      crud().cancelLabel
    }}</sl-btn>
    <sl-btn
      attrType="submit"
      [id]="submitId()"
      [attrFormId]="formId()"
      [disabled]="isSubmitDisabled()"
      [loading]="crud().isSaving()"
    >
      {{ pendingLabel() || crud().submitLabel() }}
    </sl-btn>
  `,
  styles: `
    :host {
      display: contents;
    }
    [variant='destructive'] {
      margin-right: auto;
    }
  `,
})
export class SlCrudFormActionsComponent {
  readonly crud = input.required<ReturnType<typeof createCrudForm>>();
  readonly formId = input.required<string>();
  readonly canDelete = input(true);
  /** The process that has to finish before the form can be saved, such as "Uploading…". */
  readonly pendingLabel = input('');
  /** Keeps the submit button disabled until something was changed. */
  readonly onlyChanged = input(false, { transform: booleanAttribute });
  /** Name the buttons for analytics and tests. */
  readonly submitId = input<string>();
  readonly cancelId = input<string>();
  readonly deleteId = input<string>();

  protected readonly isSubmitDisabled = computed(
    () =>
      this.crud().formState() === 'failed' ||
      !!this.pendingLabel() ||
      (this.onlyChanged() && !this.crud().isChanged()),
  );

  constructor() {
    const [document, injector] = [inject(DOCUMENT), inject(Injector)];
    // What somebody else has changed can make the form invalid long after the button was pressed.
    effect(() => {
      if (!this.crud().refusals()) return;
      const form = document.getElementById(untracked(this.formId));
      if (form) focusFirstError(form, injector);
    });
  }
}
