import { Service, type Signal, effect, inject } from '@angular/core';
import { HallPassStatus } from '#domain/hall-pass/hall-pass-status.ts';
import { callErrorOf } from '#ui/failure/failure-reason.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import type { HallPassDashboardItem } from './pass-status.ts';

const OVER: readonly HallPassStatus[] = [HallPassStatus.ENDED, HallPassStatus.DENIED];

/** Removes "Could not end hall pass" and the like once somebody else has ended the pass. */
@Service()
export class FailedPassChange {
  private readonly failures = inject(FailureService);
  private last: { readonly passId: number; readonly call: string } | undefined;

  remember(passId: number, error: unknown): void {
    this.last = { passId, call: callErrorOf(error)?.call ?? '' };
  }

  forget(): void {
    this.last = undefined;
  }

  /** Screens call this with the passes that can still be changed. */
  settleUnless(openPassIds: readonly number[]): void {
    if (!this.last || openPassIds.includes(this.last.passId)) return;
    this.failures.messageAbout(this.last.call)?.dismiss();
    this.forget();
  }
}

export function settleEndedPasses(passes: Signal<readonly HallPassDashboardItem[]>): void {
  const failed = inject(FailedPassChange);
  effect(() => {
    // Nothing is known until the passes have loaded.
    if (!passes().length) return;
    const open = passes().filter(({ status }) => !OVER.includes(status.state));
    failed.settleUnless(open.map(({ id }) => id));
  });
}
