import { Directive, computed, inject, input, resource } from '@angular/core';
import { StudentIdImageService } from './student-id-image-service.ts';

const RoleAvatar: Readonly<Record<string, string>> = {
  SUPERADMIN: '/assets/avatars/superadmin.svg',
  DISTRICT_MANAGER: '/assets/avatars/district-manager.svg',
  OWNER: '/assets/avatars/owner.svg',
  MANAGER: '/assets/avatars/manager.svg',
  STAFF: '/assets/avatars/staff.svg',
  TEACHER: '/assets/avatars/teacher.svg',
  STUDENT: '/assets/avatars/student.svg',
  STUDENT_LEADER: '/assets/avatars/student-leader.svg',
  READ_ONLY: '/assets/avatars/read-only.svg',
  PARENT: '/assets/avatars/parent.svg',
};

/**
 * Paints an ID photo as the element's background, or the role's avatar if the file is missing. Without a
 * file name it paints nothing, so the caller's placeholder shows.
 */
@Directive({
  selector: '[slStudentPicture]',
  exportAs: 'slStudentPicture',
  host: {
    '[class.profile-picture]': 'background()',
    '[style.background-image]': 'background()',
    '[style.background-size]': '"cover"',
    '[style.background-position]': '"center"',
  },
})
export class StudentPictureDirective {
  private readonly images = inject(StudentIdImageService);

  /** The photo's file name. */
  readonly slStudentPicture = input.required<string | undefined>();
  /** The person's role type. Bind it as `[role]`: a plain attribute would be read as an ARIA role. */
  readonly role = input<string>();

  private readonly wanted = computed(
    () => {
      const fileName = this.slStudentPicture();
      return fileName ? { fileName, revision: this.images.revisionOf(fileName) } : undefined;
    },
    { equal: (a, b) => a?.fileName === b?.fileName && a?.revision === b?.revision },
  );

  private readonly url = resource({
    params: this.wanted,
    loader: ({ params }) => this.images.getThumbnailUrl(params.fileName),
  });

  protected readonly background = computed(() => {
    const url = this.url.error()
      ? (RoleAvatar[this.role() ?? ''] ?? RoleAvatar['SUPERADMIN'])
      : this.url.value();
    return url ? `url(${JSON.stringify(url)})` : null;
  });
}
