import { wakeLiveLists } from './lists/wake-live-lists.ts';

/** A Tuesday in third period. Tests that start here pass at any hour and in any time zone. */
export const SCHOOL_MORNING = new Date(2026, 4, 12, 10, 15);

/** `setTimeout` fires at once when given a longer delay. */
const LONGEST_DELAY = 2 ** 31 - 1;

interface Job {
  readonly time: number;
  readonly run: () => void;
}

class Clock {
  /** Milliseconds ahead of the system time. */
  private offset = 0;
  /** Sorted by time. */
  private jobs: Job[] = [];
  private timer: ReturnType<typeof setTimeout> | undefined;

  now(): Date {
    return new Date(Date.now() + this.offset);
  }

  /** Runs the job at that time, or soon if it has passed. Returns a function that cancels it. */
  at(time: Date, run: () => void): () => void {
    if (Number.isNaN(time.getTime())) throw new RangeError('A job needs a valid time');
    const job = { time: time.getTime(), run };
    this.jobs.splice(this.jobs.findLastIndex(other => other.time <= job.time) + 1, 0, job);
    this.setTimer();
    return () => {
      this.jobs = this.jobs.filter(other => other !== job);
    };
  }

  /** For tests: moves the time forward and runs the jobs on the way, each at its own time. */
  advance(milliseconds: number): void {
    const finalOffset = this.offset + milliseconds;
    const end = Date.now() + finalOffset;
    try {
      while (this.jobs[0] && this.jobs[0].time <= end) {
        const { time, run } = this.jobs.shift()!;
        this.offset = Math.max(this.offset, time - Date.now());
        run();
      }
    } finally {
      this.offset = finalOffset;
      this.setTimer();
      wakeLiveLists();
    }
  }

  /** Removes all jobs and continues from the given time, or from the system time. */
  reset(time?: Date): void {
    this.offset = time ? time.getTime() - Date.now() : 0;
    this.jobs = [];
    this.setTimer();
  }

  private setTimer(): void {
    clearTimeout(this.timer);
    const [next] = this.jobs;
    if (!next) return;
    const delay = Math.min(Math.max(0, next.time - this.now().getTime()), LONGEST_DELAY);
    this.timer = setTimeout(() => {
      try {
        this.advance(0);
      } catch (error) {
        // A failed job must not stop the platform.
        console.error(error);
      }
    }, delay);
  }
}

/** The platform's only source of time. Other files must not read the system time or set timers. */
export const clock = new Clock();
