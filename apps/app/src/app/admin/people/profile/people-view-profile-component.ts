import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute, Router, RouterOutlet } from '@angular/router';
import { SorlaRoleType } from '#domain/role';
import { SlLoadStatusComponent } from '#ui/load-status';
import { NavigationAccessChecker } from '#app/session';
import { LayoutNavigationBarComponent } from '#app/shell/header/components';
import { PortalLayoutSectionComponent } from '#app/shell/portal/components';
import { PeopleProfileMessages } from './people-profile-messages.ts';
import { PeopleViewProfileService } from './people-view-profile-service.ts';
import { PvShortInfoCardComponent } from './pv-short-info-card-component.ts';

const STUDENTS: readonly (SorlaRoleType | undefined)[] = [
  SorlaRoleType.STUDENT,
  SorlaRoleType.STUDENT_LEADER,
  SorlaRoleType.READ_ONLY,
];
const STUDENT_PAGES: readonly unknown[] = ['Behaviors', 'FlexTime'];

/** The frame around the tabs of a person's profile. */
@Component({
  selector: 'sl-people-view-profile',
  imports: [
    LayoutNavigationBarComponent,
    PortalLayoutSectionComponent,
    PvShortInfoCardComponent,
    RouterOutlet,
    SlLoadStatusComponent,
  ],
  providers: [PeopleViewProfileService],
  template: `
    <sl-portal-layout-header>
      <sl-layout-header [breadcrumbs]="profile.breadcrumbs()" [menu]="tabs()" />
    </sl-portal-layout-header>
    <sl-load-status [source]="profile.fetched" [failed]="messages.ERROR" />
    @if (profile.fetched.hasValue()) {
      @if (profile.person(); as person) {
        @if (showsCard()) {
          <sl-pv-short-info-card [person]="person" />
        }
      }
      <router-outlet />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 1rem;
      padding: 1.5rem 1.75rem 2rem;
    }
    router-outlet {
      display: none;
    }
    sl-spinner {
      margin: 4rem auto;
    }
    @media (width < 960px) {
      :host {
        padding: 1rem;
      }
    }
  `,
})
export class PeopleViewProfileComponent {
  private readonly route = inject(ActivatedRoute).snapshot;
  private readonly router = inject(Router);
  private readonly accessChecker = inject(NavigationAccessChecker);
  protected readonly profile = inject(PeopleViewProfileService);
  protected readonly messages = PeopleProfileMessages;

  /** Students have more pages than others. */
  protected readonly tabs = computed(() => {
    const isStudent = STUDENTS.includes(this.profile.person()?.roleType);
    return (this.route.routeConfig?.children ?? [])
      .filter(
        ({ title, data }) =>
          data?.['navigationVisibility'] &&
          this.accessChecker.canAccess(data) &&
          (isStudent || !STUDENT_PAGES.includes(title)),
      )
      .map(({ path, title }) => ({
        path: `people/profile/${this.profile.hash()}/${path}`,
        title: title as string,
      }));
  });

  /** The dashboard tells all of it by itself. */
  protected readonly showsCard = computed(() => {
    const url = this.router.lastSuccessfulNavigation()?.finalUrl?.toString() ?? this.router.url;
    return !url.split(/[(?#]/)[0]!.endsWith('dashboard');
  });
}
