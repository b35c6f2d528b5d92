/*
 * Turns activity instances into rows with ready-made texts and permissions, and passes these to a
 * local table that can be sorted by title or name. The rows follow the input, the clock and the
 * screen size. Nothing is changed here: each action is emitted with its instance, and the parent
 * carries it out.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, output } from '@angular/core';
import { format } from 'date-fns';
import { periodStart } from '#domain/flex-time/flex-period.ts';
import type { FlexTimeActivityInstance } from '#generated/flex_time';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { SlMobileCardComponent } from '#ui/mobile-card/sl-mobile-card-component.ts';
import { SlPaginatorComponent } from '#ui/paginator/sl-paginator-component.ts';
import { SlSortHeaderComponent } from '#ui/sort/sl-sort-header-component.ts';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import { ActivityRegisteredPipe } from '../cards/activity-registered-pipe.ts';
import { FtmActivityImgComponent } from '../cards/ftm-activity-img-component.ts';
import { FtmTeachersIconComponent } from '../cards/ftm-teachers-icon-component.ts';
import { createLocalTable } from '../create-local-table.ts';
import { FlexTimePermissionsService } from '../flex-time-permissions-service.ts';
import { FtmActivityInstancesMessages } from './ftm-activity-instances-messages.ts';

/**
 * A pipe is an ordinary class, so one instance can also build the subtitle text in code, with the
 * same logic as in a template.
 */
const registered = new ActivityRegisteredPipe();
/**
 * The check comes first because periodStart needs a period. A start at 13:05 is written as 1:05
 * pm.
 */
const startOf = ({ period }: FlexTimeActivityInstance) =>
  period ? format(periodStart(period), 'MMM d, h:mm aaa') : '';

/**
 * The activities of a period, with the actions that are available to the signed-in person at the
 * moment.
 */
@Component({
  selector: 'sl-ftm-instances-table',
  imports: [
    ActivityRegisteredPipe,
    FtmActivityImgComponent,
    FtmTeachersIconComponent,
    NgTemplateOutlet,
    SlBtnComponent,
    SlMobileCardComponent,
    SlPaginatorComponent,
    SlSortHeaderComponent,
  ],
  templateUrl: './ftm-instances-table-component.html',
  styleUrl: '../ftm-table.css',
  styles: `
    :host {
      display: block;
    }
    .actions {
      display: flex;
      align-items: center;
      gap: 0.5rem;
    }
  `,
})
export class FtmInstancesTableComponent {
  private readonly media = inject(MediaService);
  private readonly now = injectNow(MINUTE);
  private readonly permissions = inject(FlexTimePermissionsService);

  readonly instances = input.required<readonly FlexTimeActivityInstance[]>();
  /** Adds the period to each row, for activities of several periods. */
  readonly showsPeriods = input(false);
  readonly manage = output<FlexTimeActivityInstance>();
  readonly checkIn = output<FlexTimeActivityInstance>();
  readonly viewQrCode = output<FlexTimeActivityInstance>();
  /**
   * The row stays until the parent passes a new list of instances.
   */
  readonly remove = output<FlexTimeActivityInstance>();

  protected readonly messages = FtmActivityInstancesMessages;
  /**
   * Cards are also used at the medium breakpoint, so this is wider than isPhone, which only
   * decides how much the subtitle contains.
   */
  protected readonly isCardView = computed(
    () => this.media.isMobileView() || this.media.breakpoint() === 'medium',
  );
  protected readonly isPhone = this.media.isPhone;
  /** Also depends on the current minute, because deadlines can pass while the page is open. */
  private readonly rows = computed(() => {
    // Read once, so that all rows are judged by the same moment.
    const now = this.now();
    return this.instances().map(instance => ({
      instance,
      activity: instance.activity,
      start: startOf(instance),
      subtitle: this.subtitleOf(instance),
      canManage: this.permissions.canOverrideRegistration(instance, now),
      canRemove: this.permissions.canOfferActivity(instance),
    }));
  });
  protected readonly table = createLocalTable(
    this.rows,
    {
      // The keys name the sortable columns, and the initial sort below must use one of them.
      title: ({ activity }) => activity?.name ?? '',
      firstName: ({ activity }) => activity?.createdByPerson?.firstName ?? '',
      lastName: ({ activity }) => activity?.createdByPerson?.lastName ?? '',
    },
    { active: 'lastName', direction: 'desc' },
  );

  /** On a tablet there is room for what a phone shows after unfolding. */
  private subtitleOf(instance: FlexTimeActivityInstance): string {
    const { activity, period } = instance;
    // The order here is the order on the screen: creator, location, then the number of students.
    const details = [
      activity?.createdByPerson?.name,
      activity?.location,
      this.messages.STUDENTS(registered.transform(instance)),
    ];
    // Dropping falsy parts avoids stray separators. On a tablet without periods, an activity with
    // no location gives the creator and the students with one dot between them. A phone gets the
    // period at most.
    return [
      this.showsPeriods() && `${period?.title}, ${startOf(instance)}`,
      ...(this.isPhone() ? [] : details),
    ]
      .filter(Boolean)
      .join(' · ');
  }
}
