/*
 * Defines a sample action for the selection assigner, with made-up items instead of a backend. The
 * assigner shows the screen with a note field, which hands its value over as the payload, and the
 * tabs load their items with a delay or an error. Once an item is chosen, handOver combines it
 * with the note into the title of the next page.
 */
import { Component, inject } from '@angular/core';
import { FormField, form, maxLength } from '@angular/forms/signals';
import { getAppColor } from '#ui/color';
import { FormTextInputComponent } from '#ui/form';
import type { StandaloneSelector } from '#app/shared/people-selector';
import {
  type AssignerItem,
  type HandOver,
  type SelectionAssignerAction,
  SelectionAssignerService,
} from '#app/shared/selection-assigner';

interface Details {
  readonly note: string;
}

@Component({
  imports: [FormField, FormTextInputComponent],
  template: `<sl-form-text-input label="Note (optional)" [formField]="details.note" />`,
})
class KitAssignerScreenComponent {
  private readonly assigner = inject(SelectionAssignerService);
  /**
   * The draft is the model of the form, so typing writes straight into it. A note may have up to
   * 40 characters.
   */
  protected readonly details = form(this.assigner.keepDraft<Details>({ note: '' }), path =>
    maxLength(path.note, 40),
  );

  constructor() {
    // The function reads the form when it is called, not now, so it gives the latest note. With 41
    // characters the form is invalid and the payload is undefined.
    this.assigner.setPayload(() => (this.details().valid() ? this.details().value() : undefined));
  }
}

/**
 * The id is the position in the names, so it is unique within one call only: Kindness and Chess
 * both get 0.
 */
const toItems = (icon: string, color: string, ...names: string[]): AssignerItem[] =>
  names.map((name, id) => ({ id, name, icon, color: getAppColor(color) }));

/**
 * Waits a second, so that loading states can be seen. The timer passes its third argument on to
 * resolve.
 */
const slowly = <T>(answer: T) => new Promise<T>(resolve => setTimeout(resolve, 1000, answer));

/**
 * An item "Kindness" with the note "Monday" gives the title "Kindness: Monday". With an empty
 * note, the title is the name alone.
 */
const handOver = (
  { name }: AssignerItem,
  { note }: Details,
): HandOver<typeof StandaloneSelector> => ({
  page: 'select',
  title: note ? `${name}: ${note}` : name,
  data: { config: {}, preSelection: [] },
});

/** A tab of each kind: with items, with periods, and one that fails at every other try. */
export const KitAssignerAction: SelectionAssignerAction<Details> = () => {
  // Counts per call of the action, so each new call starts with a failure again.
  let tries = 0;
  return {
    formTitle: 'Assign a sample',
    formIcon: 'sl-behavior-menu',
    formHeaderBg: 'green',
    screen: KitAssignerScreenComponent,
    tabs: [
      {
        selector: 'kit-praise',
        title: 'Praise',
        icon: 'sl-behavior-praise',
        color: 'behavior-praise',
        carouselTitle: 'Select a behavior',
        filterInfo: { filterEmptyHeading: 'No Praises found', filterEmptyMsg: '' },
        loadItems: () =>
          slowly(
            toItems(
              'praise',
              'behavior-praise',
              'Kindness',
              'Teamwork',
              'Helped a classmate who had missed a week of lessons to catch up',
              'Well prepared',
              'Curiosity',
            ),
          ),
        handOver,
      },
      {
        selector: 'kit-guidance',
        title: 'Guidance',
        icon: 'sl-behavior-guidance',
        color: 'behavior-consequence',
        carouselTitle: 'Select a behavior',
        filterInfo: {
          filterEmptyHeading: 'No Guidances found',
          filterEmptyMsg: 'Active Guidances will appear here',
        },
        // The counter is read before it is raised: the first try sees 0 and fails at once, the
        // second sees 1 and gets an empty list after a second, the third fails again.
        loadItems: () => (tries++ % 2 ? slowly([]) : Promise.reject(new Error('A sample'))),
        handOver,
      },
      {
        selector: 'kit-activity',
        title: 'Flex Activity',
        icon: 'sl-flextime-menu',
        color: 'flextime',
        carouselTitle: 'Select a flex activity',
        filterInfo: {
          filterPlaceholder: 'FlexTime Period',
          filterEmptyHeading: 'No Activities found',
          filterEmptyMsg: "Looks like you don't have any activities to check in users to",
        },
        // This tab offers periods in place of a plain list. The first one is empty, the second has
        // two items.
        loadPeriods: () =>
          slowly([
            { label: 'Morning', value: [] },
            { label: 'Noon', value: toItems('sl-flextime-menu-o', 'flextime', 'Chess', 'Choir') },
          ]),
        handOver,
      },
    ],
  };
};
