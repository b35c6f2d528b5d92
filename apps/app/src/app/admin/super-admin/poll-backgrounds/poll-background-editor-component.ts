/*
 * Shows an overlay form that creates, edits or deletes one poll background. The route supplies an
 * ID or none, and an effect passes it to the CRUD form, which loads the record and fills the value
 * signal. The fields write to that same signal, and saving reads it back and hands it to the
 * service, which also restarts the list.
 */
import { Component, effect, inject, input, signal, untracked } from '@angular/core';
import { FormField, form, required } from '@angular/forms/signals';
import type { PollStyle } from '#generated/poll_style';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { injectOverlayOutcome } from '#ui/crud-form/inject-overlay-outcome.ts';
import { toFormValue } from '#ui/crud-form/to-form-value.ts';
import { injectAskToDelete } from '#ui/dialog/inject-ask-to-delete.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { SlFileInputUploadComponent } from '#ui/upload/sl-file-input-upload-component.ts';
import { PollBackgroundMessages as messages } from './poll-background-messages.ts';
import { PollBackgroundService } from './poll-background-service.ts';

/**
 * Start value of the form, and the pattern from which a loaded record is turned into form values.
 * A new editable field has to be added here too.
 */
const NEW = { pollStyleAsset: '', archived: false, adminOnly: false };

/** Adds a poll background, or changes or deletes one. */
@Component({
  selector: 'sl-poll-background-editor',
  imports: [
    FormField,
    FormToggleComponent,
    SlCrudFormActionsComponent,
    SlLoadStatusComponent,
    SlFileInputUploadComponent,
    SlOverlayPrimaryComponent,
  ],
  template: `
    <sl-overlay-primary
      size="auto"
      [overlayTitle]="pollStyleId() ? messages.EDIT : messages.CREATE"
      [isLoading]="crud.isLoading()"
    >
      @if (crud.error()) {
        <sl-load-status [source]="crud" [failed]="messages.LOAD_FAILED" />
      } @else {
        <form id="poll-style-form" novalidate (submit)="$event.preventDefault(); crud.submit()">
          <sl-file-input-upload
            previewAspectRatio="3:2"
            [showFileDetails]="false"
            [customTitleText]="messages.IMAGE"
            [formField]="fields.pollStyleAsset"
          />
          <sl-form-toggle
            [label]="messages.ARCHIVED"
            [secondaryLabel]="messages.ARCHIVED_HINT"
            [formField]="fields.archived"
          />
          <sl-form-toggle [label]="messages.RESERVED" [formField]="fields.adminOnly" />
        </form>
      }
      <ng-template #overlayFooter>
        <sl-crud-form-actions formId="poll-style-form" [crud]="crud" />
      </ng-template>
    </sl-overlay-primary>
  `,
})
export class PollBackgroundEditorComponent {
  private readonly askToDelete = injectAskToDelete();
  private readonly backgrounds = inject(PollBackgroundService);

  /** Set by the route. Undefined for a new background. */
  readonly pollStyleId = input<string>();

  protected readonly messages = messages;
  private readonly value = signal(NEW);
  /**
   * Only the image is mandatory. Both switches may stay off.
   */
  protected readonly fields = form(this.value, path => required(path.pollStyleAsset));

  protected readonly crud = createCrudForm<PollStyle>({
    ...injectOverlayOutcome(
      { update: messages.SAVE_FAILED, delete: messages.DELETE_FAILED },
      { update: messages.SAVED, delete: messages.DELETED },
    ),
    form: this.fields,
    // The ID comes from the URL as text, while the service expects a number: '12' becomes 12.
    get: id => this.backgrounds.get(Number(id)),
    // Replaces the whole value, so nothing typed for an earlier record remains.
    onSetForm: style => this.value.set(toFormValue(NEW, style)),
    create: () => this.backgrounds.add(this.value()),
    // The loaded record supplies just the ID. All changed fields come from the form value.
    update: style => this.backgrounds.update(style, this.value()),
    delete: style => this.backgrounds.delete(style),
    // Resolves to the user's answer to the question. The deletion itself is the separate call
    // above.
    onDelete: () => this.askToDelete(messages.DELETE_QUESTION, messages.DELETE),
  });

  constructor() {
    // Inputs aren't set yet while the constructor runs, so loading waits for the effect. It runs
    // again if the route changes the ID.
    effect(() => {
      const id = this.pollStyleId();
      // Without untracked, signals read inside init would become dependencies of this effect, and
      // a change to one of them could load the form again over the user's edits.
      untracked(() => void this.crud.init(id));
    });
  }
}
