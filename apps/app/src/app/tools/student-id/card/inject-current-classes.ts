import { type Signal, effect, inject, linkedSignal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { fromEvent, map } from 'rxjs';
import { isPeriodInProgress } from '#domain/flex-time/flex-period.ts';
import type { StudentSection } from '#generated/student_schedule';
import { FailureService } from '#ui/failure/failure-service.ts';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import type { StudentIdData } from '../student-id-data.ts';
import { StudentIdService } from '../student-id-service.ts';

/**
 * Where the ID's holder belongs now. While the page is in view, it is read again when the lesson
 * ends, and every minute between lessons.
 */
export function injectCurrentClasses(
  id: Signal<StudentIdData | undefined>,
): Signal<readonly StudentSection[]> {
  const { report } = inject(FailureService);
  const ids = inject(StudentIdService);
  const now = injectNow(MINUTE);
  const isPageVisible = toSignal(
    fromEvent(document, 'visibilitychange').pipe(map(() => !document.hidden)),
    { initialValue: !document.hidden },
  );
  const classes = linkedSignal(() => id()?.currentClasses ?? []);

  async function refresh(shown: StudentIdData): Promise<void> {
    // After a failure the lesson is unknown, and the one that has ended would be wrong.
    const present = (await ids.readCurrentClasses(shown.personHash).catch(report)) ?? [];
    if (id() === shown) classes.set(present);
  }

  effect(() => {
    const [minute, isVisible] = [now(), isPageVisible()];
    untracked(() => {
      const shown = id();
      const isOver =
        !classes().length || classes().some(lesson => !isPeriodInProgress(lesson, minute));
      if (shown && !shown.isOffline && isVisible && isOver) void refresh(shown);
    });
  });
  return classes.asReadonly();
}
