import { DatePipe } from '@angular/common';
import { Component, computed, effect, inject, input, untracked } from '@angular/core';
import { differenceInMinutes, differenceInSeconds, isSameDay } from 'date-fns';
import {
  HallPassStatus,
  type PassStatusDetails,
  countdown,
} from '#domain/hall-pass/hall-pass-status.ts';
import { Announcer } from '#ui/announce/announcer.ts';
import { HallPassMessages } from '../hall-pass-messages.ts';
import { injectPassTime } from '../inject-pass-time.ts';

/**
 * Shows the remaining time of a running pass, and the overrun when it is late. It updates itself, and
 * tells screen readers once that the pass has become overdue. For an ended pass, it shows the total time.
 */
@Component({
  selector: 'sl-hall-pass-timer',
  imports: [DatePipe],
  templateUrl: './hall-pass-timer-component.html',
  styleUrl: './hall-pass-timer-component.css',
})
export class HallPassTimerComponent {
  readonly status = input.required<PassStatusDetails>();
  /** Who is overdue, on pages with the passes of several students. */
  readonly studentName = input('');

  private readonly announcer = inject(Announcer);
  private readonly now = injectPassTime();
  protected readonly messages = HallPassMessages;
  protected readonly states = HallPassStatus;
  protected readonly clock = computed(() => countdown(this.status(), this.now()));
  /** Screen readers get whole minutes: a text that changes every second can't be read. */
  protected readonly minutes = computed(() => {
    const { expire } = this.status();
    const left = expire ? differenceInMinutes(expire, this.now(), { roundingMethod: 'round' }) : 0;
    return Math.max(1, Math.abs(left));
  });
  protected readonly startFormat = computed(() =>
    isSameDay(this.status().start ?? this.now(), this.now()) ? 'h:mm' : 'MMM d',
  );

  protected readonly timeTaken = computed(() => {
    const { start, end } = this.status();
    const seconds = start && end ? Math.max(0, differenceInSeconds(end, start)) : 0;
    return HallPassMessages.TIME_TAKEN(Math.floor(seconds / 60), seconds % 60);
  });

  /** The fraction of the time that is left. */
  protected readonly share = computed(() => {
    const { start, expire } = this.status();
    return (Number(expire) - this.now().getTime()) / (Number(expire) - Number(start));
  });

  constructor() {
    const state = computed(() => this.status().state);
    let before: HallPassStatus | undefined;
    effect(() => {
      if (before === HallPassStatus.ACTIVE && state() === HallPassStatus.OVERDUE) {
        this.announcer.say(HallPassMessages.NOW_OVERDUE(untracked(this.studentName)));
      }
      before = state();
    });
  }
}
