/*
 * Lays out one group of students as a grid of cards or as a list with columns, and passes
 * decisions about hall passes on to the service. The store's preferences, narrowed by the enabled
 * modules, decide the layout, the details and the columns. The students are cut into rows of as
 * many cards as the grid currently has, a number measured from the rendered CSS, and the virtual
 * rows work with these rows instead of single students. When the store picks a student, the
 * section that contains this student scrolls there.
 */
import {
  Component,
  ElementRef,
  afterEveryRender,
  afterRenderEffect,
  booleanAttribute,
  computed,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlVirtualRowDirective } from '#ui/list/sl-virtual-row-directive.ts';
import { injectVirtualRows } from '#ui/list/inject-virtual-rows.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { type Sort, SlSortHeaderComponent } from '#ui/sort/sl-sort-header-component.ts';
import { MyClassActionsService } from '../actions/my-class-actions-service.ts';
import { MyClassFlexTimeService } from '../flex-time/my-class-flex-time-service.ts';
import { MyClassMessages as Messages } from '../my-class-messages.ts';
import { MyClassHallPassService } from '../state/my-class-hall-pass-service.ts';
import { MyClassStore } from '../state/my-class-store.ts';
import {
  type MyClassSortColumn,
  type MyClassStudent,
  NO_HISTORY,
} from '../state/my-class-types.ts';
import { behaviorCount } from '../state/student-history.ts';
import type { HallPassChange } from './pills/hall-pass-pill-component.ts';
import type { FlexRegistrationChange } from './student-card-base.ts';
import { StudentCardComponent } from './student-card-component.ts';
import { StudentListItemComponent } from './student-list-item-component.ts';

/**
 * Only `kind` is required: the columns for the selection, the picture, the pass and the profile
 * have neither a text nor a sort key.
 */
interface Column {
  /** The CSS class of the column's cells. */
  readonly kind: string;
  readonly key?: MyClassSortColumn;
  readonly text?: string;
  /** The icon that replaces the text in narrow windows. */
  readonly icon?: string;
}

/** A group of students under a heading, as cards or rows. */
@Component({
  selector: 'sl-tt-students-section',
  imports: [
    SlIconComponent,
    SlSortHeaderComponent,
    SlVirtualRowDirective,
    StudentCardComponent,
    StudentListItemComponent,
  ],
  templateUrl: './students-section-component.html',
  styleUrls: ['./student-row.css', './students-section-component.css'],
})
export class StudentsSectionComponent {
  private readonly isMobileView = inject(MediaService).isMobileView;
  private readonly sorla = inject(SorlaFacade);
  protected readonly actions = inject(MyClassActionsService);
  protected readonly flexTime = inject(MyClassFlexTimeService);
  protected readonly passes = inject(MyClassHallPassService);
  protected readonly store = inject(MyClassStore);

  /**
   * Has to arrive in the order to be shown, since nothing here sorts it. The store's sort column
   * and direction are only used for the header and for the subject of the virtual rows.
   */
  readonly students = input.required<readonly MyClassStudent[]>();
  readonly heading = input.required<string>();
  readonly icon = input.required<string>();
  /** Whether the list layout has a header that sorts. */
  readonly sortable = input(false, { transform: booleanAttribute });
  /** Uses wider cards, which have room for the buttons of passes. */
  readonly wide = input(false, { transform: booleanAttribute });
  readonly canViewProfile = input(false, { transform: booleanAttribute });
  readonly flexRegistration = output<FlexRegistrationChange>();

  protected readonly noHistory = NO_HISTORY;
  /**
   * A mobile view gets cards even if the list is the stored layout. The preference itself isn't
   * changed, so the list comes back once the view is no longer mobile.
   */
  protected readonly isList = computed(
    () => this.store.preferences().pageLayout === 'list' && !this.isMobileView(),
  );
  /**
   * A module that is turned off hides its detail without touching the user's preference, which
   * applies again as soon as the module is back on.
   */
  protected readonly view = computed(() => {
    const { showBehaviors, showCheckIn, showFlexTime, ...others } = this.store.preferences();
    const isOn = (module: ModuleToggleKey) => this.sorla.getModuleEnabled(module);
    return {
      hidePicture: others.hidePictureFilter,
      firstNameFirst: others.sortColumn === 'firstName',
      canViewProfile: this.canViewProfile() && isOn(ModuleToggleKey.STUDENT_ID_ENABLED),
      showBehaviors: showBehaviors && isOn(ModuleToggleKey.TRACKING_ENABLED),
      showCheckIn: showCheckIn && isOn(ModuleToggleKey.CHECKIN_ENABLED),
      showFlexTime: showFlexTime && isOn(ModuleToggleKey.FLEX_TIME_ENABLED),
    };
  });
  /** Whether any student was given a behavior of this kind since the page was opened. */
  protected readonly assigned = computed(() => {
    // Covers every history that the actions service holds, not just those of this section's
    // students. A praise in one section thus adds the column to the others too, and their columns
    // stay the same.
    const histories = [...this.actions.histories().values()];
    return {
      praise: histories.some(({ praises }) => behaviorCount(praises)),
      guidance: histories.some(({ guidances }) => behaviorCount(guidances)),
    };
  });

  /** The header of the list layout. The list can't be sorted by columns without a key. */
  protected readonly columns = computed((): readonly Column[] => {
    const { hidePicture, showBehaviors, showCheckIn, showFlexTime } = this.view();
    const { praise, guidance } = this.assigned();
    const pill = (key: MyClassSortColumn, text: string, icon: string): Column => ({
      kind: 'pill',
      key,
      text,
      icon,
    });
    // A hidden column leaves `false` in its place. With pictures hidden, everything else switched
    // on and only praise given so far, the result is select, first, last, pass, check-in, flex
    // time, activity, praise and profile.
    const columns: readonly (Column | false)[] = [
      { kind: 'select' },
      !hidePicture && { kind: 'picture' },
      { kind: 'first', key: 'firstName', text: Messages.SETTINGS_SORT_FIRST_NAME },
      { kind: 'last', key: 'lastName', text: Messages.SETTINGS_SORT_LAST_NAME },
      { kind: 'pass' },
      showCheckIn && pill('checkinPill', Messages.SETTINGS_SORT_CHECKIN_PILL, 'sl-checkin-menu'),
      showFlexTime &&
        pill('flextimePill', Messages.SETTINGS_SORT_FLEXTIME_PILL, 'sl-flextime-menu'),
      showFlexTime && {
        kind: 'activity',
        key: 'flextimeName',
        text: Messages.SETTINGS_SORT_FLEXTIME_NAME,
      },
      showBehaviors &&
        praise &&
        pill('praisePill', Messages.SETTINGS_SORT_PRAISE_PILL, 'sl-praise'),
      showBehaviors &&
        guidance &&
        pill('guidancePill', Messages.SETTINGS_SORT_GUIDANCE_PILL, 'sl-guidance'),
      { kind: 'profile' },
    ];
    // Comparing with `false` is enough because each condition above is a boolean, and it lets
    // TypeScript infer that only columns remain.
    return columns.filter(column => column !== false);
  });
  /**
   * Undefined while the store has no direction, even if the preferences name a sort column.
   */
  protected readonly sort = computed((): Sort | undefined => {
    const direction = this.store.sortDirection();
    return direction ? { active: this.store.preferences().sortColumn, direction } : undefined;
  });

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /** Each layout has its own container, which exists only after rendering. */
  private readonly layout = viewChild<ElementRef<HTMLElement>>('container');
  /**
   * Falls back to the host until the container of the current layout is rendered, so there is
   * always an element to measure.
   */
  private readonly container = computed(() => this.layout()?.nativeElement ?? this.host);
  /**
   * Starts with 1 and gets the real number after the grid has been rendered.
   */
  private readonly cardsPerRow = signal(1);
  /**
   * A row of the list holds one student, whatever was last measured for the grid.
   */
  private readonly perRow = computed(() => (this.isList() ? 1 : this.cardsPerRow()));
  /** Renders only the visible rows, since a list may contain the whole school. */
  protected readonly rows = injectVirtualRows({
    entries: computed(() =>
      this.students().map(student => ({ itemId: student.personHash, item: student })),
    ),
    columns: this.perRow,
    subject: computed(() => {
      // Joined into one string, such as "grid,firstName," without a direction, so that the subject
      // changes only if the layout or the order does. Other preferences also replace the
      // preferences object, but they give an equal string.
      const { pageLayout, sortColumn } = this.store.preferences();
      return [pageLayout, sortColumn, this.store.sortDirection()].join();
    }),
    isSorted: true,
    estimatedSize: 108,
    bufferAmount: () => 5,
    container: this.container,
  });

  constructor() {
    afterEveryRender({
      read: () => {
        // The list has no cards to count. The last number is kept for the return to the grid.
        if (this.isList()) return;
        const { gridTemplateColumns } = getComputedStyle(this.container());
        // The computed style lists the width of each track, so "200px 200px 200px" gives 3, and
        // "none" gives 1. Setting an unchanged number notifies nobody, which ends the cycle of
        // rendering and measuring.
        this.cardsPerRow.set(gridTemplateColumns.split(' ').length);
      },
    });
    // Runs after rendering, because `scrollTo` looks for the student's card in the DOM.
    afterRenderEffect(() => {
      const picked = this.store.pickedStudent();
      // Untracked, because scrolling reads the rows. Otherwise it would scroll again whenever they
      // change.
      if (picked) untracked(() => this.scrollTo(picked));
    });
  }

  /**
   * Does nothing if the student isn't in this section. A card that is already rendered is scrolled
   * into view directly. Otherwise the virtual rows scroll to its row: index 7 with 3 cards per row
   * is in row 2.
   */
  private scrollTo({ personHash }: MyClassStudent): void {
    const index = this.students().findIndex(one => one.personHash === personHash);
    if (index < 0) return;
    // The hash is escaped because it becomes part of a selector, where a quote in it would end the
    // attribute's value.
    const card = this.host.querySelector(`[data-hash="${CSS.escape(personHash)}"]`);
    if (card) card.scrollIntoView();
    else this.rows.scrollToRow(Math.floor(index / this.perRow()));
  }

  /**
   * With 3 cards per row, row 2 starts at index 6 and contains the students 6 to 8. The last row
   * may be shorter, since `slice` stops at the end.
   */
  protected inRow(row: number): readonly MyClassStudent[] {
    const first = row * this.perRow();
    return this.students().slice(first, first + this.perRow());
  }

  /**
   * Ending goes straight to the service, along with the options. Approving and denying open the
   * dialog first, unless the options skip the confirmation. The promises aren't awaited, so this
   * returns before the service has finished.
   */
  protected changePass({ action, hallPass, opts }: HallPassChange): void {
    const { id, typeInfo } = hallPass;
    if (action === 'end') {
      void this.passes.end(hallPass, typeInfo?.name ?? Messages.SELECT_CATEGORY_HALLPASS, opts);
    } else if (!opts?.skipConfirmation) {
      const isDenying = action === 'deny';
      void this.passes.showPendingApprovalDialog(hallPass, typeInfo, { isDenying });
    } else if (action === 'approve') {
      void this.passes.approveHallPassRequest(id);
    } else {
      // Reached by any action other than `end` and `approve`, so a new kind of action needs its
      // own branch above.
      void this.passes.denyHallPassRequest(id);
    }
  }
}
