import { Component, input } from '@angular/core';
import { SlBtnComponent } from '../button/index.ts';
import type { createCrudForm } from './create-crud-form.ts';

/** The footer of a form that creates, edits and deletes: "Cancel" or "Delete", and its submit button. */
@Component({
  selector: 'sl-crud-form-actions',
  imports: [SlBtnComponent],
  template: `
    @if (canDelete()) {
      <sl-btn
        class="leave"
        [id]="leaveId()"
        [variant]="crud().isNew() ? 'text' : 'destructive'"
        [disabled]="!crud().canSubmit()"
        (pressed)="crud().confirmDelete()"
      >
        {{ crud().deleteLabel() }}
      </sl-btn>
    }
    <sl-btn
      attrType="submit"
      [id]="submitId()"
      [attrFormId]="formId()"
      [disabled]="crud().formState() === 'failed'"
      [loading]="crud().isSaving()"
    >
      {{ crud().submitLabel() }}
    </sl-btn>
  `,
  styles: `
    :host {
      display: contents;
    }
    .leave {
      margin-right: auto;
    }
  `,
})
export class SlCrudFormActionsComponent {
  readonly crud = input.required<ReturnType<typeof createCrudForm>>();
  readonly formId = input.required<string>();
  readonly canDelete = input(true);
  /** Names the submit button for analytics and tests. */
  readonly submitId = input<string>();
  /** Names the "Cancel" or "Delete" button. */
  readonly leaveId = input<string>();
}
