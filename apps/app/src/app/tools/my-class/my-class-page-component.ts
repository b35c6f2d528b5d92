/*
 * Puts the My Class page together and ties its services to the browser. The services listed as
 * providers are created anew for each page, so their state ends with it. The store holds the
 * chosen lists, the students in and out of class and the current step on phones, and computed
 * values turn this into what the page shows. Assignments go through the assigner, whether they
 * start with the space bar or with a registration event. The constructor does the wiring and must
 * do it there, because several helpers call inject or create effects.
 */
import {
  Component,
  DOCUMENT,
  ElementRef,
  afterRenderEffect,
  computed,
  effect,
  inject,
  resource,
  untracked,
} from '@angular/core';
import { QueryParamService } from '#app/core/query-params/query-param-service.ts';
import { HasPermissionPipe } from '#app/session/has-permission-pipe.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { NavigationService } from '#app/shell/navigation/navigation-service.ts';
import { PrimaryNavigationService } from '#app/shell/navigation/primary-navigation-service.ts';
import { PortalLayoutSectionComponent } from '#app/shell/portal/portal-layout-section-component.ts';
import { StudentIdRights } from '#domain/student-id/student-id-rights.ts';
import { leaveOnBack } from '#ui/back/leave-on-back.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlCollapsibleComponent } from '#ui/collapsible/sl-collapsible-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { protectChanges } from '#ui/leave/protect-changes.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { ScrollTargetService } from '#ui/scroll-target/scroll-target-service.ts';
import { SlScrollTargetDirective } from '#ui/scroll-target/sl-scroll-target-directive.ts';
import { UserListFilterService } from '#ui/user-list/user-list-filter-service.ts';
import { MyClassActionsService } from './actions/my-class-actions-service.ts';
import { AssignmentFooterComponent } from './assign/assignment-footer-component.ts';
import { MyClassAssignerService } from './assign/my-class-assigner-service.ts';
import { MyClassFlexTimeService } from './flex-time/my-class-flex-time-service.ts';
import { listenForSpace } from './listen-for-space.ts';
import { MyClassMessages as Messages } from './my-class-messages.ts';
import { MyClassHallPassService } from './state/my-class-hall-pass-service.ts';
import { MyClassListMembersService } from './state/my-class-list-members-service.ts';
import { MyClassPreferencesService } from './state/my-class-preferences-service.ts';
import { MyClassSoundService } from './state/my-class-sound-service.ts';
import { MyClassStore } from './state/my-class-store.ts';
import type { FlexRegistrationChange } from './students/student-card-base.ts';
import { MyClassSidebarComponent } from './sidebar/my-class-sidebar-component.ts';
import { StudentsSectionComponent } from './students/students-section-component.ts';
import { MyClassFiltersComponent } from './toolbar/my-class-filters-component.ts';

/** The page on which teachers assign something to several students of a class at once. */
@Component({
  selector: 'sl-my-class-page',
  imports: [
    AssignmentFooterComponent,
    HasPermissionPipe,
    MyClassFiltersComponent,
    MyClassSidebarComponent,
    PortalLayoutSectionComponent,
    SlBtnComponent,
    SlCollapsibleComponent,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
    SlScrollTargetDirective,
    StudentsSectionComponent,
  ],
  templateUrl: './my-class-page-component.html',
  styleUrl: './my-class-page-component.css',
  providers: [
    MyClassActionsService,
    MyClassAssignerService,
    MyClassFlexTimeService,
    MyClassHallPassService,
    MyClassListMembersService,
    MyClassPreferencesService,
    MyClassSoundService,
    MyClassStore,
    QueryParamService,
  ],
  host: { '(focusin)': 'followFocus($event)' },
})
export class MyClassPageComponent {
  private readonly assigner = inject(MyClassAssignerService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly navigation = inject(NavigationService);
  private readonly permissions = inject(PermissionsService);
  private readonly preferences = inject(MyClassPreferencesService);
  private readonly userLists = inject(UserListFilterService);

  /**
   * The hash of the student card that holds the focus, or undefined if the focus went elsewhere on
   * the page. It is a plain field, so moving the focus does not run the effect that reads it.
   */
  private focusedHash: string | undefined;

  protected readonly messages = Messages;
  protected readonly isLoaded = this.preferences.isLoaded;
  protected readonly isMobileView = inject(MediaService).isMobileView;
  protected readonly store = inject(MyClassStore);

  /** Whether the second of the two steps on phones is open. */
  protected readonly isAssigning = computed(
    () => this.isMobileView() && this.store.mobileProgress() === 'assign',
  );

  protected readonly canViewProfile = computed(() =>
    this.permissions.hasPermission(StudentIdRights.VIEW_OTHERS, false),
  );

  /** Whether there are any lists to choose. It matters only while none is chosen. */
  protected readonly listOptions = resource({
    // A resource stays idle while its params are undefined. With two lists chosen, !2 gives false
    // and then undefined, so nothing is loaded. With none chosen and the preferences loaded, it
    // gives true and the loader runs. Before that, an empty store could just mean that the stored
    // choice has not arrived yet.
    params: () => (this.isLoaded() && !this.store.lists().length) || undefined,
    loader: () => this.userLists.getLists('all'),
  });
  protected readonly noUserListFoundSubtitleTip = computed(() =>
    this.navigation.canOpen('people/user-lists')
      ? Messages.NO_USER_LIST_FOUND_TIP_MANAGER
      : Messages.NO_USER_LIST_FOUND_TIP,
  );

  /**
   * Students on a hall pass are checked first, so their message wins even while a search text is
   * set. A search text of spaces counts as no search.
   */
  protected readonly nobodyInClass = computed(() => {
    if (this.store.studentsWithHallpass().length) return Messages.EVERYBODY_OUT;
    return this.store.searchTextFilter().trim() ? Messages.NO_STUDENTS_FOUND : Messages.NO_STUDENTS;
  });

  constructor() {
    // Needs the injection context of the constructor. It fetches nothing if the hall pass module
    // is switched off.
    inject(MyClassHallPassService).initFetchPolling();
    inject(PrimaryNavigationService).collapsePrimaryNavigation();
    // The key listeners are bound to this injection context and end with the page.
    listenForSpace(() => void this.assigner.assign());
    protectChanges(this.assigner.hasNote);
    this.startStepAtTop();
    // Going back to 'select' makes isAssigning false, which closes the second step.
    leaveOnBack(this.isAssigning, () => this.store.mobileProgress.set('select'));
    this.keepFocusOnStudent();
  }

  /**
   * The event names both the action and the students, so neither is read from the store here.
   */
  protected placeInActivity({ action, students }: FlexRegistrationChange): void {
    void this.assigner.assignFlexActivity(action, students);
  }

  /**
   * Starts the second step at its top, because the class before it may be scrolled far down, and
   * without a message that would cover its buttons.
   */
  private startStepAtTop(): void {
    // Injected before the effect, because the callback of an effect has no injection context and
    // inject would throw there.
    const scrollTargets = inject(ScrollTargetService);
    effect(() => {
      if (!this.isAssigning()) return;
      // Not when the scroll targets change, because an overlay opens or closes.
      untracked(() => scrollTargets.getScrollTarget(this.host)).scrollTo({ top: 0 });
      this.assigner.dismissSuccess();
    });
  }

  /** When a student leaves or returns, a new card in another section replaces theirs. */
  private keepFocusOnStudent(): void {
    // The effect runs after rendering, when the replacing card is already in the DOM.
    const { body } = inject(DOCUMENT);
    afterRenderEffect(() => {
      // These two reads only make the effect depend on both sections. Without them it would run
      // once and never again, since focusedHash is not a signal.
      this.store.studentsWithHallpass();
      this.store.studentsWithoutHallpass();
      // The browser hands the focus to the body when the focused element is removed. If anything
      // else has the focus, the teacher has moved on and it must stay there.
      if (!this.focusedHash || body.ownerDocument.activeElement !== body) return;
      // The hash is escaped because it may contain characters that would end or break the
      // selector. If the student has no card now, nothing happens. The focus moves without
      // scrolling, so the page does not jump to the other section.
      this.host
        .querySelector<HTMLElement>(`[data-hash="${CSS.escape(this.focusedHash)}"] button`)
        ?.focus({ preventScroll: true });
    });
  }

  /**
   * The focusin event bubbles, so one listener on the host hears of every card. Focusing something
   * outside a card clears the hash. Removing a focused card sends no focusin, so its hash survives
   * until keepFocusOnStudent needs it.
   */
  protected followFocus({ target }: Event): void {
    const card = (target as Element).closest<HTMLElement>('[data-hash]');
    this.focusedHash = card?.dataset['hash'];
  }
}
