/*
 * Shows the steps of one group as buttons, each with the consequence and the behavior counts at
 * which it runs. The steps are fetched for the group ID given as input, and `toRow` turns each
 * into what the template needs, including the calculated counts. Pressing a button only emits the
 * step's ID; the parent decides what to open and passes the active ID back in for highlighting.
 */
import { Component, computed, inject, input, output, resource } from '@angular/core';
import { repetitionOf } from '#domain/behavior/automation-rules.ts';
import type { AutomationAction } from '#generated/automation';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { consequenceLook } from '../type-look.ts';
import { AUTOMATIONS_CHANGED, AutomationStepDataService } from './automation-data-service.ts';
import { BmTypesAutomationsMessages as messages } from './automation-messages.ts';

/**
 * Upper limit for the tags of one step, so that a long repetition doesn't flood the row.
 */
const MOST_PILLS = 12;

/**
 * Lists the counts as `threshold + index * every`. A threshold of 3, repeated every 2 with 4
 * occurrences, gives 3, 5, 7 and 9 and no further text. With 20 occurrences the list stops after
 * 12 tags, at 25, and `more` says "then every 2 behaviors".
 */
function toRow(step: AutomationAction) {
  const { every, occurrences } = repetitionOf(step);
  // An endless repetition gets one tag and the text. Without this branch `Math.min` would turn
  // `Infinity` into 12 tags. Here `occurrences` includes the first run at the threshold itself.
  const length = occurrences === Infinity ? 1 : Math.min(occurrences, MOST_PILLS);
  return {
    step,
    ...consequenceLook({
      categoryId: step.consequenceCategoryId,
      iconType: step.consequenceIconType,
      iconColor: step.consequenceIconColor,
    }),
    counts: Array.from({ length }, (_, index) => step.threshold + index * every),
    more: occurrences > length ? messages.REPEATS(every) : '',
  };
}

/** The steps of an automation group, with the counts at which they run. */
@Component({
  selector: 'sl-bm-types-automation-step',
  imports: [SlEmptyStateComponent, SlIconComponent, SlLoadStatusComponent, SlTagComponent],
  template: `
    <sl-load-status [source]="steps" [failed]="messages.STEPS_ERROR" />
    @for (row of rows(); track row.step.id) {
      <button
        type="button"
        [attr.aria-current]="row.step.id === activeStepId() || null"
        (click)="stepPressed.emit(row.step.id)"
      >
        <span>
          <small>{{ row.step.name }}</small>
          <sl-icon
            [icon-namespace]="row.iconNamespace"
            [iconName]="row.icon"
            [iconColor]="row.color"
          />
          {{ row.step.consequenceName }}
        </span>
        <span>
          <small>{{ messages.THRESHOLDS }}</small>
          @for (count of row.counts; track count) {
            <sl-tag>{{ count }}</sl-tag>
          }
          <small>{{ row.more }}</small>
        </span>
      </button>
    } @empty {
      @if (steps.hasValue()) {
        <sl-empty-state [subtitle]="messages.NO_STEPS" />
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 0.5rem;
    }
    button {
      display: grid;
      gap: 0.5rem;
      padding: 0.75rem 1rem;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
      background: none;
      color: inherit;
      font: var(--sl-type-label-md);
      text-align: start;
      cursor: pointer;
    }
    button:hover,
    [aria-current] {
      border-color: var(--sl-color-behavior);
    }
    span {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 0.5rem;
      overflow-wrap: anywhere;
    }
    small {
      color: var(--sl-text-muted);
      font: var(--sl-type-body-sm);
    }
  `,
})
export class AutomationStepListComponent {
  private readonly service = inject(AutomationStepDataService);
  /**
   * A required input can't be read while the fields are being initialized. The resource below is
   * therefore given the signal itself and reads it later.
   */
  readonly automationGroupId = input.required<number>();
  readonly activeStepId = input<number>();
  readonly stepPressed = output<number>();

  protected readonly messages = messages;
  /**
   * Loads again when the component is given another group.
   */
  protected readonly steps = resource({
    params: this.automationGroupId,
    loader: ({ params }) => this.service.fetchAll(params),
  });
  /**
   * Stays empty while loading and after a failure, because `value()` of a failed resource throws.
   * The template checks `hasValue()` again in its empty block, so "no steps" is shown just for a
   * list that really arrived empty.
   */
  protected readonly rows = computed(() =>
    this.steps.hasValue() ? this.steps.value().map(toRow) : [],
  );

  /**
   * Uses the same key as the group lists of the page, so a change to automations concerns the
   * groups and their steps together.
   */
  constructor() {
    refreshOn(AUTOMATIONS_CHANGED, this.steps);
  }
}
