/*
 * Connects the general upload overlay to the Sorla: the overlay collects the files and calls
 * `save`, which hands them to `SorlaService`. Closing goes through `onOverlayClose`, which returns
 * to where the overlay was opened.
 */
import { Component, inject } from '@angular/core';
import { injectReturnToOrigin } from '#ui/outlet/inject-return-to-origin.ts';
import { SorlaService } from '#app/shared/sorla/sorla-service.ts';
import type { OverlayContent } from '#app/shell/overlay/overlay-content.ts';
import type { FileUploadOption } from './bulk-upload.ts';
import { SlFileUploadOverlayComponent } from './components/sl-file-upload-overlay-component.ts';

/** Adds the picked files to the Sorla's files. */
@Component({
  selector: 'sl-sorla-file-upload-overlay',
  imports: [SlFileUploadOverlayComponent],
  template: '<sl-file-upload-overlay [save]="save" />',
})
export default class SorlaFileUploadOverlayComponent implements OverlayContent {
  private readonly service = inject(SorlaService);

  /** The list of files may be an overlay too. */
  readonly onOverlayClose = injectReturnToOrigin();

  /**
   * An arrow function, because the template passes it on as a value and it must keep its `this`.
   */
  protected readonly save = (files: readonly FileUploadOption[]) => this.service.addFiles(files);
}
