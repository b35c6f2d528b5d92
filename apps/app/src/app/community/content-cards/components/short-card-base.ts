import { Directive, input } from '@angular/core';

/** The inputs of every short and mini card. `View` is the type of the card's view. */
@Directive()
export abstract class ShortCardBase<View> {
  readonly content = input.required<View>();
  /** The content's context hash. */
  readonly context = input('');
  readonly pinned = input(false);
  /** The words of the current search, which are highlighted. */
  readonly markKeywords = input('');
  readonly commentRoles = input<readonly string[]>([]);
  /** Shows the results of a poll even to users who have not answered. */
  readonly showResultsAlways = input(false);
}
