/*
 * Shows a student's open consequences, followed by a history that can be filtered.
 * `StudentToolsService` loads the items and splits them into active and historic ones; this
 * component counts the overdue ones and narrows the history. The chosen filter lives in the query
 * parameter `type`, not in a field: the toggle writes the parameter, and `filter` and `history`
 * are computed from it. Content appears once `student.loaded()` has a value, while the load status
 * stays above it.
 */
import { Component, computed, inject } from '@angular/core';
import { QueryParamService } from '#app/core/query-params/query-param-service.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { SlVirtualFeedComponent } from '#ui/list/sl-virtual-feed-component.ts';
import { toListSource } from '#ui/list/to-list-source.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { ToolsSplitCardComponent } from '../../tools-split-card-component.ts';
import { EMPTY_STATES, StBehavioursMessages as Messages } from './behaviours-messages.ts';
import { StBehaviourItemComponent } from './st-behaviour-item-component.ts';
import { isOverdue } from './student-tools-item.ts';
import { StudentToolsService } from './student-tools-service.ts';

/**
 * Each value serves as toggle option, as query parameter and as key of `EMPTY_STATES`, so a new
 * filter also needs its own empty texts there.
 */
const FILTERS = [
  { label: Messages.ALL, value: 'all' },
  { label: Messages.BEHAVIORS, value: 'behaviors' },
  { label: Messages.CONSEQUENCES, value: 'consequences' },
] as const;

/** A student's behaviors and consequences. The open consequences come first. */
@Component({
  selector: 'sl-st-behaviours',
  imports: [
    SlEmptyStateComponent,
    SlLoadStatusComponent,
    SlStreamItemDirective,
    SlVirtualFeedComponent,
    StBehaviourItemComponent,
    ToggleGroupComponent,
    ToolsSplitCardComponent,
  ],
  providers: [QueryParamService, StudentToolsService],
  template: `
    <sl-load-status [source]="student.items" [failed]="messages.ERROR_LOADING_BEHAVIORS" />
    @if (student.loaded()) {
      <sl-tools-split-card
        [leftTitle]="'' + (student.activeBehaviors().length - overdueCount())"
        [leftSubtitle]="messages.ACTIVE"
        [rightTitle]="'' + overdueCount()"
        [rightSubtitle]="messages.OVERDUE"
      />
      <section [attr.aria-label]="messages.ACTIVE">
        <h2>{{ messages.ACTIVE }}</h2>
        @for (item of student.activeBehaviors(); track item.id) {
          <sl-st-behaviour-item [behaviour]="item" />
        } @empty {
          <sl-empty-state [title]="empty.active.title" [subtitle]="empty.active.subtitle" />
        }
      </section>
      <section [attr.aria-label]="messages.HISTORY">
        <h2>{{ messages.HISTORY }}</h2>
        <sl-toggle-group
          [label]="messages.HISTORY"
          [options]="filters"
          [value]="filter()"
          (valueChange)="changeToggle($event)"
        />
        @if (history().length) {
          <sl-virtual-feed [source]="source">
            <ng-template [slStreamItem]="source" let-item>
              <sl-st-behaviour-item [behaviour]="item" />
            </ng-template>
          </sl-virtual-feed>
        } @else {
          @let texts = empty[filter()];
          <sl-empty-state [title]="texts.title" [subtitle]="texts.subtitle" />
        }
      </section>
    }
  `,
  styleUrls: ['../../personal-page.css', './st-behaviours-component.css'],
})
export class StBehavioursComponent {
  private readonly now = injectNow(MINUTE);
  /**
   * Must stay above `params`, because field initializers run in order and that one calls it.
   */
  private readonly query = inject(QueryParamService);

  protected readonly student = inject(StudentToolsService);
  protected readonly messages = Messages;
  protected readonly empty = EMPTY_STATES;
  protected readonly filters = FILTERS;

  private readonly params = this.query.useQueryParams({ type: '' });
  /**
   * The parameter can hold any text, since it comes from outside the component. An absent or
   * unknown value such as `type=foo` falls back to 'all', which keeps the lookup `empty[filter()]`
   * valid.
   */
  protected readonly filter = computed(
    () => FILTERS.find(({ value }) => value === this.params().type)?.value ?? 'all',
  );
  /**
   * The overdue items are a subset of the active ones, so the card subtracts them: with 5 active
   * and 2 overdue it shows 3 and 2. The list below the card still contains all 5.
   */
  protected readonly overdueCount = computed(
    () => this.student.activeBehaviors().filter(item => isOverdue(item, this.now())).length,
  );
  /**
   * For 'behaviors' the right side of the comparison is false, so items with `isConsequence` false
   * remain; for 'consequences' it is the reverse. Open consequences are absent here under every
   * filter.
   */
  protected readonly history = computed(() => {
    const filter = this.filter();
    return this.student
      .historicBehaviors()
      .filter(
        ({ isConsequence }) => filter === 'all' || isConsequence === (filter === 'consequences'),
      );
  });
  /**
   * The ids carry a prefix for their kind, so behavior 7 and consequence 7 stay distinct in the
   * feed.
   */
  protected readonly source = toListSource(this.history, ({ id }) => id);

  /**
   * Changes only the query parameter; the list follows through `params`.
   */
  protected async changeToggle(type: unknown): Promise<void> {
    await this.query.updateQueryParams({ type });
  }
}
