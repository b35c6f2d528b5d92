import { Component, inject, input, resource } from '@angular/core';
import { StudentIdImageService } from '#app/shared/student-id-image';
import { SlAvatarComponent } from '#ui/avatar';

/** A student's ID photo, or their avatar where there is none. */
@Component({
  selector: 'sl-kiosk-photo',
  imports: [SlAvatarComponent],
  template: `<sl-avatar [src]="photo.hasValue() ? photo.value() : avatarUrl()" />`,
  styles: `
    :host {
      flex: none;
    }
    sl-avatar {
      width: var(--photo-size, 3rem);
      height: var(--photo-size, 3rem);
    }
  `,
})
export class KioskPhotoComponent {
  readonly filename = input.required<string>();
  readonly avatarUrl = input.required<string>();

  private readonly images = inject(StudentIdImageService);
  protected readonly photo = resource({
    params: () => this.filename() || undefined,
    loader: ({ params }) => this.images.getFilePathToStudentIdImage(params),
  });
}
