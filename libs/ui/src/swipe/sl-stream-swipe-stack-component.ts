/*
 * Connects a list that loads in parts with a stack of cards. The inner stack asks for cards by
 * index, and the `card` template answers with the head, an entry, the loading card or a spinner.
 * `stackIndex` is bound both ways to that stack and also goes to `readOn` together with the
 * source. After an error, a status with a retry that restarts the source appears beside the stack.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  Directive,
  TemplateRef,
  booleanAttribute,
  computed,
  contentChild,
  inject,
  input,
  model,
  output,
} from '@angular/core';
import type { ListSource } from '../list/list-source.ts';
import { SlListStatusComponent } from '../list/sl-list-status-component.ts';
import { SlStreamItemDirective } from '../list/sl-stream-item-directive.ts';
import { readOn } from '../list/read-on.ts';
import { SlSpinnerComponent } from '../spinner/sl-spinner-component.ts';
import { SlSwipeStackComponent } from './sl-swipe-stack-component.ts';

/** The card before the entries of the list. */
@Directive({ selector: '[slStreamSwipeStackHead]' })
export class SlStreamSwipeStackHeadDirective {
  /**
   * Exists only on an `ng-template` or with the `*` syntax; on a plain element the injection
   * fails.
   */
  readonly template = inject<TemplateRef<unknown>>(TemplateRef);
}

/** The card for an entry that is still loading. */
@Directive({ selector: '[slStreamSwipeStackLoading]' })
export class SlStreamSwipeStackLoadingDirective {
  readonly template = inject<TemplateRef<unknown>>(TemplateRef);
}

/**
 * Shows the entries of a list as a stack of cards, each rendered by the `slStreamItem` template.
 */
@Component({
  selector: 'sl-stream-swipe-stack',
  imports: [NgTemplateOutlet, SlListStatusComponent, SlSpinnerComponent, SlSwipeStackComponent],
  template: `
    <sl-swipe-stack
      [card]="card"
      [stackSize]="stackSize()"
      [cyclic]="cyclic()"
      [(stackIndex)]="stackIndex"
      (swipeStackTap)="swipeStackTap.emit()"
    />
    @if (dataSource().error()) {
      <sl-list-status [source]="dataSource()" (retry)="dataSource().restart()" />
    }
    <ng-template #card let-index>
      @let entry = dataSource().entries()[index - headSize()];
      @if (index < headSize()) {
        <ng-container [ngTemplateOutlet]="head()!.template" />
      } @else if (entry) {
        <ng-container
          [ngTemplateOutlet]="item().template"
          [ngTemplateOutletContext]="{
            $implicit: entry.item,
            item: entry.item,
            itemId: entry.itemId,
            itemIndex: index - headSize(),
          }"
        />
      } @else if (loading(); as loading) {
        <ng-container [ngTemplateOutlet]="loading.template" />
      } @else {
        <sl-spinner />
      }
    </ng-template>
  `,
})
export class SlStreamSwipeStackComponent<T> {
  readonly dataSource = input.required<ListSource<T>>();
  readonly stackIndex = model(0);
  readonly cyclic = input(false, { transform: booleanAttribute });
  readonly swipeStackTap = output();

  /**
   * Reading this throws if the content has no `slStreamItem` template.
   */
  protected readonly item = contentChild.required<SlStreamItemDirective<T>>(SlStreamItemDirective);
  protected readonly head = contentChild(SlStreamSwipeStackHeadDirective);
  /**
   * Without this template, an entry that is loading is shown as a spinner.
   */
  protected readonly loading = contentChild(SlStreamSwipeStackLoadingDirective);

  /**
   * The distance between the index of a card and that of its entry: with a head, card 3 shows
   * entry 2. For the head itself the template looks up entry -1, which is undefined, so it has to
   * test for the head first.
   */
  protected readonly headSize = computed(() => (this.head() ? 1 : 0));
  /** Includes a card for the entry that is loading. */
  protected readonly stackSize = computed(() => {
    // Both are called below without their object, so a `ListSource` must offer them as signals or
    // as functions that do not use `this`.
    const { entries, isFrontLoading } = this.dataSource();
    // A head, 5 entries and one that is loading give 7 cards. Card 6 then finds no entry and shows
    // the loading card.
    return this.headSize() + entries().length + (isFrontLoading() ? 1 : 0);
  });

  readonly showingTop = computed(() => this.stackIndex() <= 0);
  /**
   * The loading card counts, so the last loaded entry is not yet the bottom. An empty stack is at
   * its top and its bottom at once, as 0 >= -1.
   */
  readonly showingBottom = computed(() => this.stackIndex() >= this.stackSize() - 1);

  constructor() {
    // Passes the signals without calling them, because a required input has no value in the
    // constructor and reading it would throw.
    readOn(this.dataSource, this.stackIndex, () => 3);
  }
}
