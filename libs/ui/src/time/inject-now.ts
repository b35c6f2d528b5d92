import {
  DOCUMENT,
  DestroyRef,
  Service,
  type Signal,
  type WritableSignal,
  inject,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';

export const SECOND = 1000;
export const MINUTE = 60 * SECOND;

interface Tick {
  readonly now: WritableSignal<Date>;
  users: number;
  timer?: ReturnType<typeof setTimeout>;
}

/** Runs one timer per period for as long as somebody uses it. */
@Service()
class Ticker {
  private readonly ticks = new Map<number, Tick>();

  constructor() {
    // Timers may pause while a computer sleeps. In the morning, the former day would stay for up to a minute.
    fromEvent(inject(DOCUMENT), 'visibilitychange')
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.ticks.forEach(({ now }) => now.set(new Date())));
  }

  use(period: number, user: DestroyRef): Signal<Date> {
    const tick = this.ticks.get(period) ?? this.start(period);
    tick.users++;
    user.onDestroy(() => {
      if (--tick.users) return;
      clearTimeout(tick.timer);
      this.ticks.delete(period);
    });
    return tick.now.asReadonly();
  }

  private start(period: number): Tick {
    const tick: Tick = { now: signal(new Date()), users: 0 };
    // Waits for the next full second or minute. An interval would drift, and a countdown would skip
    // a digit.
    const schedule = () => {
      tick.timer = setTimeout(
        () => {
          tick.now.set(new Date());
          schedule();
        },
        period - (Date.now() % period),
      );
    };
    schedule();
    this.ticks.set(period, tick);
    return tick;
  }
}

/**
 * The current time as a signal that changes every full second, or every `period` milliseconds. All callers
 * share one timer, so their countdowns change together. It stops when the last caller is destroyed.
 */
export function injectNow(period = SECOND): Signal<Date> {
  return inject(Ticker).use(period, inject(DestroyRef));
}
