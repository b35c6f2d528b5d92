import { Component, input } from '@angular/core';
import { type FieldTree, FormField } from '@angular/forms/signals';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import { SlFileInputUploadComponent } from '#ui/upload/sl-file-input-upload-component.ts';

/**
 * Shows a Sorla's logo beside the field that replaces it. A newly chosen logo is shown in its
 * place.
 */
@Component({
  selector: 'sl-sorla-logo-field',
  imports: [FormField, SlAvatarComponent, SlFileInputUploadComponent],
  template: `
    @if (src() !== undefined && !field()().value()) {
      <sl-avatar square [src]="src()" />
    }
    <sl-file-input-upload [customTitleText]="label()" [previewSize]="96" [formField]="field()" />
  `,
  styles: `
    :host {
      --sl-preview-fit: contain;
      display: flex;
      align-items: center;
      gap: 1rem;
    }
    sl-avatar {
      flex: none;
      width: 5rem;
      height: 5rem;
    }
    sl-file-input-upload {
      flex: 1;
      min-width: 0;
    }
  `,
})
export class SorlaLogoFieldComponent {
  /** Undefined for a Sorla without a logo. Only the field is shown then. */
  readonly src = input.required<string | undefined>();
  readonly label = input.required<string>();
  readonly field = input.required<FieldTree<string>>();
}
