import { Directive, input } from '@angular/core';

/** The inputs of every short and mini card. `View` is the message of the card's view case. */
@Directive()
export abstract class ShortCardBase<View> {
  readonly content = input.required<View>();
  /** The content's context hash. */
  readonly context = input('');
  readonly pinned = input(false);
  /** The words of the current search. */
  readonly markKeywords = input('');
  readonly commentRoles = input<readonly string[]>([]);
  /** Makes a poll show its results without an answer. */
  readonly showResultsAlways = input(false);
}
