/*
 * Lists the points history of the shown person page by page, with a date separator above each row
 * whose text comes from `schoolYearSeparator`. The person's hash enters the scroller as its filter
 * and comes back in `fetch`, which asks the points service for one page. The loaded entries then
 * feed the dates from which the separators are computed.
 */
import { Component, computed, inject } from '@angular/core';
import { PointsManagerService } from '#app/school/points/points-manager-service.ts';
import { injectShownPerson } from '#app/session/shown-person.ts';
import { PointsHistoryItemComponent } from '#app/shared/celebration/components/points-history-item-component.ts';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { SlDateSeparatorComponent } from '#ui/date-separator/sl-date-separator-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlPagedScrollerComponent } from '#ui/list/sl-paged-scroller-component.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { createPagedDataSource } from '#ui/list/create-paged-data-source.ts';
import { PointsPageMessages } from './points-page-messages.ts';
import { schoolYearSeparator } from './school-year-separator.ts';

/** The history of a person's points, the newest first. */
@Component({
  selector: 'sl-tools-your-points',
  imports: [
    PointsHistoryItemComponent,
    SlDateSeparatorComponent,
    SlEmptyStateComponent,
    SlPagedScrollerComponent,
    SlStreamItemDirective,
  ],
  template: `
    @if (person.hash(); as personHash) {
      <sl-paged-scroller [dataSource]="history" [filter]="{ personHash }">
        <ng-template let-item let-index="itemIndex" [slStreamItem]="history">
          <sl-date-separator [text]="checkForSeparator(index)" />
          <sl-points-history-item [item]="item" />
        </ng-template>
        <sl-empty-state [title]="messages.EMPTY_POINTS" />
      </sl-paged-scroller>
    }
  `,
})
export class ToolsYourPointsComponent {
  private readonly points = inject(PointsManagerService);

  protected readonly messages = PointsPageMessages;
  protected readonly person = injectShownPerson();
  /**
   * The template passes the real hash as the filter and renders no scroller without one, so the
   * filter given here is merely the initial value.
   */
  protected readonly history = createPagedDataSource({
    streamName: 'ProfilePoints',
    filter: { personHash: '' },
    fetch: async ({ limit, offset, filter }) => {
      const items = await this.points.getProfilePointsHistory(limit, offset, filter.personHash);
      return items.map(item => ({ itemId: String(item.id), item }));
    },
  });
  /**
   * Matches `entries()` one to one, so that a row's index also finds its date. An entry without a
   * date keeps its place, because dropping it would shift the index of the rows after it.
   */
  private readonly dates = computed(() =>
    this.history.entries().map(({ item: { date } }) => date && fromDateTime(date)),
  );

  protected readonly checkForSeparator = (index: number) =>
    schoolYearSeparator(this.dates(), index);
}
