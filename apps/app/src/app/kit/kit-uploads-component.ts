/*
 * Shows file inputs in their display styles, upload fields with and without a preset picture, and
 * file extension boxes, one of them with an empty extension. The plain inputs share one files
 * signal, so a file chosen in one appears in the others, and the first file also goes to the
 * upload preview.
 */
import { Component, signal } from '@angular/core';
import { SlFileExtensionBoxComponent } from '#ui/file-extension-box/sl-file-extension-box-component.ts';
import { FileInputDisplayType } from '#ui/file-input/file-input-options.ts';
import { SlFileInputComponent } from '#ui/file-input/sl-file-input-component.ts';
import { SlFileInputUploadComponent } from '#ui/upload/sl-file-input-upload-component.ts';
import { SlFileInputUploadManyComponent } from '#ui/upload/sl-file-input-upload-many-component.ts';
import { SlFileUploadComponent } from '#ui/upload/sl-file-upload-component.ts';

@Component({
  selector: 'sl-kit-uploads',
  imports: [
    SlFileExtensionBoxComponent,
    SlFileInputComponent,
    SlFileInputUploadComponent,
    SlFileInputUploadManyComponent,
    SlFileUploadComponent,
  ],
  template: `
    @for (style of styles; track style) {
      <sl-file-input showFileDetails [displayStyle]="style" [(value)]="files" />
    }
    @if (files()[0]; as file) {
      <sl-file-upload [file]="file" [previewAspectRatio]="9 / 16" />
    }
    <sl-file-input-upload previewAspectRatio="2:1" fallback="/landing.svg" value="/landing.svg" />
    <sl-file-input-upload />
    <sl-file-input-upload-many />
    <div class="row">
      @for (extension of ['pdf', 'jpeg', 'url', '']; track extension) {
        <sl-file-extension-box [extension]="extension" [class.inverse]="$first" />
      }
      <sl-file-extension-box extension="svg" previewUrl="/landing.svg" />
    </div>
  `,
  styleUrl: './kit-section.css',
})
export class KitUploadsComponent {
  /**
   * Read from the enum itself, so a display style added there gets its own input here.
   */
  protected readonly styles = Object.values(FileInputDisplayType);
  /**
   * While the list is empty, files()[0] is undefined and the template leaves out the upload
   * preview.
   */
  protected readonly files = signal<readonly File[]>([]);
}
