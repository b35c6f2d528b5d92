/*
 * Frames a person's profile with breadcrumbs, a menu of tabs, an optional card and the outlet for
 * the open tab. The component provides the profile service itself and offers the same instance as
 * SHOWN_PERSON, so the frame and its tabs read one loaded person. The menu comes from the child
 * routes of its own route, narrowed by access rights and by the person's role. Once the person is
 * loaded, an effect leaves a tab that doesn't fit the role.
 */
import { Component, computed, effect, inject } from '@angular/core';
import { ActivatedRoute, Router, RouterOutlet } from '@angular/router';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { NavigationAccessChecker } from '#app/session/navigation-access-checker.ts';
import { SHOWN_PERSON } from '#app/session/shown-person.ts';
import { LayoutNavigationBarComponent } from '#app/shell/header/layout-navigation-bar-component.ts';
import { PortalLayoutSectionComponent } from '#app/shell/portal/portal-layout-section-component.ts';
import { PeopleViewProfileRoute } from '../people-route.ts';
import { PeopleProfileMessages } from './people-profile-messages.ts';
import { PeopleViewProfileService } from './people-view-profile-service.ts';
import { PvShortInfoCardComponent } from './pv-short-info-card-component.ts';

/**
 * The element type admits undefined so that includes() accepts the role of a person who isn't
 * loaded yet. The answer is then false.
 */
const STUDENTS: readonly (SorlaRoleType | undefined)[] = [
  SorlaRoleType.STUDENT,
  SorlaRoleType.STUDENT_LEADER,
  SorlaRoleType.READ_ONLY,
];
/**
 * These are compared with the titles in the route configuration, so both must change together. The
 * elements are unknown because a route's title can also be a resolver or missing.
 */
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
    SystemAlertComponent,
  ],
  providers: [
    PeopleViewProfileService,
    { provide: SHOWN_PERSON, useExisting: PeopleViewProfileService },
  ],
  template: `
    <sl-portal-layout-header>
      <sl-layout-header [breadcrumbs]="profile.breadcrumbs()" [menu]="tabs()" />
    </sl-portal-layout-header>
    <sl-load-status [source]="profile.fetched" [failed]="messages.ERROR" />
    @if (profile.fetched.hasValue()) {
      @if (profile.person(); as person) {
        @if (person.archived) {
          <sl-system-alert type="warning" [message]="messages.ARCHIVED" />
        }
        @if (showsCard()) {
          <sl-pv-short-info-card [person]="person" />
        }
      }
      @if (showsTab()) {
        <router-outlet />
      }
    }
  `,
  styles: `
    :host {
      --sl-page-padding: 0; /* The tabs lie within that of the profile. */
      display: grid;
      gap: 1rem;
      padding: 1.5rem 1.75rem 2rem;
    }
    router-outlet {
      display: none;
    }
    @media (width < 960px) {
      :host {
        padding: 1rem;
      }
    }
  `,
})
export class PeopleViewProfileComponent {
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly accessChecker = inject(NavigationAccessChecker);
  protected readonly profile = inject(PeopleViewProfileService);
  protected readonly messages = PeopleProfileMessages;

  /**
   * False while the person loads or after a failure, so the student tabs join the menu only once
   * the role is known.
   */
  private readonly hasStudentPages = computed(() => STUDENTS.includes(this.profile.person()?.role));
  protected readonly tabs = computed(() =>
    (this.route.routeConfig?.children ?? [])
      .filter(
        ({ title, data }) =>
          data?.['navigationVisibility'] &&
          this.accessChecker.canAccess(data) &&
          (this.hasStudentPages() || !STUDENT_PAGES.includes(title)),
      )
      .map(({ path, title }) => ({
        path: `${this.profile.path()}/${path}`,
        title: title as string,
      })),
  );

  private readonly tab = computed(() => {
    // The snapshot isn't a signal. Reading this one makes the computed run again after each
    // successful navigation; without it, the first tab would be remembered for good.
    this.router.lastSuccessfulNavigation();
    return this.route.snapshot.firstChild?.routeConfig;
  });
  /** The dashboard already contains the data of this card. */
  protected readonly showsCard = computed(
    () => this.tab()?.path !== PeopleViewProfileRoute.DASHBOARD,
  );
  /**
   * False for a student's page that was opened by URL in the profile of somebody who isn't a
   * student.
   */
  protected readonly showsTab = computed(
    () => this.hasStudentPages() || !STUDENT_PAGES.includes(this.tab()?.title),
  );

  constructor() {
    effect(() => {
      // Without the check for a person, a student's page opened by URL would be left during
      // loading, when no role is known yet.
      if (!this.profile.person() || this.showsTab()) return;
      // Replaces the history entry, because going back to the unsuitable page would only redirect
      // again.
      void this.router.navigateByUrl(`/${this.profile.path()}`, { replaceUrl: true });
    });
  }
}
