import { Component, inject } from '@angular/core';
import { SorlaService } from '#app/shared/sorla/sorla-service.ts';
import type { FileUploadOption } from './bulk-upload.ts';
import { SlFileUploadOverlayComponent } from './components/sl-file-upload-overlay-component.ts';

/** Adds the picked files to the Sorla's files. */
@Component({
  selector: 'sl-sorla-file-upload-overlay',
  imports: [SlFileUploadOverlayComponent],
  template: '<sl-file-upload-overlay [save]="save" />',
})
export default class SorlaFileUploadOverlayComponent {
  private readonly service = inject(SorlaService);

  protected readonly save = (files: readonly FileUploadOption[]) => this.service.addFiles(files);
}
