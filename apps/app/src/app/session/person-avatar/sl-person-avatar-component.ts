import { Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { parseUrl } from '#domain/url/parse-url.ts';
import { addTimestampParam } from '#ui/asset/asset-url.ts';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { StudentPictureDirective } from '#app/session/id-photo/student-picture-directive.ts';

/**
 * Shows the signed-in person's name with their ID photo, or with their profile picture if they have
 * none.
 */
@Component({
  selector: 'sl-person-avatar',
  imports: [SlAvatarComponent, StudentPictureDirective],
  template: `
    <sl-avatar
      [slStudentPicture]="authPerson()?.filename"
      [role]="authInfo()?.role"
      [src]="authPerson()?.filename ? '' : avatarUrl()"
      [name]="authPerson()?.filename ? '' : authPerson()?.displayName"
      [color]="authPerson()?.badgeIconColor"
      [borderless]="borderless()"
      [attr.role]="noDisplayName() ? 'img' : null"
      [attr.aria-label]="noDisplayName() ? authPerson()?.displayName : null"
      [attr.data-hint]="noDisplayName() ? '' : null"
    />
    @if (!noDisplayName()) {
      <span class="display-name">{{ authPerson()?.displayName }}</span>
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      align-items: center;
      gap: 0.5rem;
      font: var(--sl-type-body-xs);
    }
    sl-avatar.profile-picture {
      /* Hides the placeholder's icon. */
      --sl-icon-size: 0;
    }
    @media (width < 960px) {
      .display-name {
        display: none;
      }
    }
  `,
})
export class SlPersonAvatarComponent {
  readonly noDisplayName = input(false, { transform: booleanAttribute });
  readonly borderless = input(false, { transform: booleanAttribute });

  protected readonly authInfo = inject(AuthInfoService).authInfo;
  protected readonly authPerson = inject(AuthInfoService).authPerson;
  /**
   * Fetched again whenever the person's record changes, since a new picture may have the same URL.
   */
  protected readonly avatarUrl = computed(() => {
    const url = this.authPerson()?.avatarUrl ?? '';
    return url.startsWith('http') && parseUrl(url) ? addTimestampParam(url) : url;
  });
}
