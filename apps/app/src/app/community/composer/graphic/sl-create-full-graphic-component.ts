/*
 * Shows one upload field for the picture of a full graphic and binds it to `fullGraphicAsset` in
 * the injected draft. The component holds no state of its own. Each upload also clears
 * `styleBackgroundColor` in the same draft, so a colour that belonged to the former picture does
 * not stay with the new one.
 */
import { Component, inject } from '@angular/core';
import { SlFileInputUploadComponent } from '#ui/upload/sl-file-input-upload-component.ts';
import { FormField } from '@angular/forms/signals';
import { ComposerDraft } from '../draft/composer-draft.ts';
import type { FullGraphicDraft } from './full-graphic-content-draft-service.ts';

/** The form of a new full graphic and of a published one. */
@Component({
  selector: 'sl-create-full-graphic',
  imports: [FormField, SlFileInputUploadComponent],
  template: `
    <form>
      <sl-file-input-upload
        previewAspectRatio="3:4"
        [previewSize]="700"
        [formField]="draft.fields.fullGraphicAsset"
        (onFileUpload)="draft.patch({ styleBackgroundColor: '' })"
      />
    </form>
  `,
  styleUrl: '../composer-form.css',
  styles: `
    sl-file-input-upload {
      justify-self: center;
      width: 100%;
      max-width: 414px;
    }
    @media (width < 600px) {
      sl-file-input-upload {
        max-width: 300px;
        font-size: 0.875rem;
      }
    }
  `,
})
export class SlCreateFullGraphicComponent {
  protected readonly draft = inject<ComposerDraft<FullGraphicDraft>>(ComposerDraft);
}
