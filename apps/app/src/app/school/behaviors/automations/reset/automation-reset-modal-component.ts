/*
 * Asks for a new counter value and hands it to the `save` callback from the overlay's data, so the
 * dialog itself doesn't know how counters are stored. The `type` in that data selects the title,
 * the explanation and whether students must be chosen first. Submitting runs `save` through the
 * call runner and closes the overlay once it has succeeded.
 */
import { DecimalPipe } from '@angular/common';
import { Component, inject, signal } from '@angular/core';
import { FormField, form } from '@angular/forms/signals';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import type { PeopleSelectorPerson } from '#app/shared/people-selector/people-selector-person.ts';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import { requiredCount } from '../../form-rules.ts';
import { AutomationResetMessages as messages } from '../automation-messages.ts';

/**
 * The contract between the opener and the dialog. `chosenHashes` is filled for `selection` only;
 * for `all` and `report` it is an empty array, so `save` must know by itself which students are
 * meant and must not read the empty array as "nobody".
 */
export interface AutomationResetData {
  /**
   * The students whose counters are set: all of them, those in the rows of a report, or those
   * chosen here.
   */
  readonly type: 'all' | 'report' | 'selection';
  /** The title of the people selector. */
  readonly automationGroupName?: string;
  /** If it rejects, the overlay stays open with its input. */
  readonly save: (counterValue: number, chosenHashes: string[]) => Promise<unknown>;
}

/** Asks for the new value of automation counters. */
@Component({
  selector: 'sl-bm-types-automation-reset',
  imports: [
    DecimalPipe,
    FormField,
    FormTextInputComponent,
    SlBtnComponent,
    SlOverlayPrimaryComponent,
  ],
  template: `
    <sl-overlay-primary
      size="auto"
      [isChanged]="false"
      [overlayTitle]="data.type === 'all' ? messages.TITLE_ALL : messages.TITLE_SOME"
    >
      <form id="counter-reset" novalidate (submit)="$event.preventDefault(); submit()">
        @if (data.type === 'selection') {
          <sl-btn variant="outlined" icon="sl-user-list" (pressed)="editSelection()">
            {{ messages.STUDENTS }}: {{ selection().length | number }}
          </sl-btn>
        } @else {
          <p>{{ messages.EXPLANATION[data.type] }}</p>
        }
        <sl-form-text-input inputType="number" [label]="messages.VALUE" [formField]="count" />
      </form>
      <ng-template #overlayFooter>
        <sl-btn variant="text" (pressed)="overlay.close('close')">{{ messages.CANCEL }}</sl-btn>
        <sl-btn
          attrType="submit"
          attrFormId="counter-reset"
          [disabled]="!isComplete()"
          [loading]="calls.isRunning()"
        >
          {{ messages.UPDATE }}
        </sl-btn>
      </ng-template>
    </sl-overlay-primary>
  `,
  styleUrl: '../../editor.css',
})
export class AutomationResetModalComponent {
  private readonly selector = inject(PeopleSelectorService);
  protected readonly calls = injectCallRunner();
  protected readonly data = inject<AutomationResetData>(MODAL_OVERLAY_DATA);
  protected readonly overlay = inject(ModalOverlayRef);

  protected readonly messages = messages;
  /**
   * Written by `editSelection` alone, whose button is shown just for `selection`.
   */
  protected readonly selection = signal<readonly PeopleSelectorPerson[]>([]);
  /**
   * Starts at 0, so a plain reset needs no typing. The value is null when the input is empty,
   * which the rule is there to catch.
   */
  protected readonly count = form(signal<number | null>(0), path => requiredCount(path, 0));

  /**
   * For `selection` at least one student is needed besides a valid number. The other types don't
   * depend on the list, which is empty for them.
   */
  protected isComplete(): boolean {
    return this.count().valid() && (this.data.type !== 'selection' || this.selection().length > 0);
  }

  /**
   * Passes the current choice to the selector and replaces it with the result as a whole. If the
   * selector's promise rejects, the assignment isn't reached and the earlier choice stays.
   */
  protected async editSelection(): Promise<void> {
    const title = this.data.automationGroupName ?? '';
    const config = { submitLabel: messages.NEXT };
    this.selection.set(await this.selector.openStandAlone(title, config, this.selection()));
  }

  /**
   * Checks completeness and a running call itself instead of relying on the state of the button,
   * so a second submit can't start a second save.
   */
  protected submit(): void {
    if (!this.isComplete() || this.calls.isRunning()) return;
    const hashes = this.selection().map(({ personHash }) => personHash);
    const save = async () => {
      // The non-null assertion relies on the check at the top of `submit`. Closing must come after
      // the `await`: a rejected save throws here, skips the close and reaches the runner, which is
      // given the text for the failure.
      await this.data.save(this.count().value()!, hashes);
      this.overlay.close('submit');
    };
    // A report has its own text because a failed save may already have changed some of its
    // counters, and the user should know that before trying again.
    const failed = this.data.type === 'report' ? messages.REPORT_ERROR : messages.ERROR;
    void this.calls.run(save, { failed, succeeded: messages.UPDATED, retry: false });
  }
}
