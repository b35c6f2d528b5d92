/*
 * Looks up a photo by its file name and shows the avatar while it loads, if it fails or if there
 * is no name. The template asks hasValue() first, because value() throws after a failed load.
 */
import { Component, inject, input, resource } from '@angular/core';
import { StudentIdImageService } from '#app/session/id-photo/student-id-image-service.ts';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';

/** A student's ID photo, or an avatar if there is none. */
@Component({
  selector: 'sl-kiosk-photo',
  imports: [SlAvatarComponent],
  template: `<sl-avatar [src]="photo.hasValue() ? photo.value() : avatarUrl()" [name]="name()" />`,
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
  readonly name = input.required<string>();

  private readonly images = inject(StudentIdImageService);
  protected readonly photo = resource({
    // An empty name becomes undefined, which keeps the resource idle, so the loader never sees an
    // empty name.
    params: () => this.filename() || undefined,
    loader: ({ params }) => this.images.getFilePathToStudentIdImage(params),
  });
}
