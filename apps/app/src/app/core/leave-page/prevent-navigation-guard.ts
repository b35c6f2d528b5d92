import { inject } from '@angular/core';
import type { CanDeactivateFn } from '@angular/router';
import { type Observable, isObservable, lastValueFrom } from 'rxjs';
import { FailureService } from '#ui/failure/failure-service.ts';
import { UnsavedChanges } from '#ui/leave/unsaved-changes.ts';

type Question = string | null | undefined;

const DEFAULT_QUESTION = 'Are you sure you want to leave?';
/** Returned by a page that has asked the user itself, and whose user stays. */
export const PREVENT_NAVIGATION_HANDLED = '~PREVENT_NAVIGATION_HANDLED~';

/** A page on which something could be lost. */
export interface PreventsNavigation {
  /**
   * Returns the question to ask before the page is left, or undefined if it can be left without
   * one.
   */
  preventNavigation?(
    ...change: Parameters<CanDeactivateFn<unknown>> extends [unknown, ...infer Rest] ? Rest : never
  ): Question | Promise<Question> | Observable<Question>;
}

/** For routes whose page may have unsaved changes: `canDeactivate: [preventNavigationGuard]`. */
export const preventNavigationGuard: CanDeactivateFn<PreventsNavigation | null> = async (
  page,
  ...change
) => {
  if (!page?.preventNavigation) return true;
  const failures = inject(FailureService);
  const unsavedChanges = inject(UnsavedChanges);
  let question: Question;
  try {
    const answer = page.preventNavigation(...change);
    question = await (isObservable(answer)
      ? lastValueFrom(answer, { defaultValue: undefined })
      : answer);
  } catch (error) {
    // Don't trap the user on a broken page.
    failures.report(error);
    question = DEFAULT_QUESTION;
  }
  if (!question) return true;
  return question !== PREVENT_NAVIGATION_HANDLED && unsavedChanges.ask(question);
};
