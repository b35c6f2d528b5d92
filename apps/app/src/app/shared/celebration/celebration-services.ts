import { Service, inject } from '@angular/core';
import { FailureService } from '#ui/failure/failure-service.ts';
import { SlModalService } from '#ui/modal/sl-modal-service.ts';
import type { Celebration, CelebrationData } from './celebration.ts';

const SHOWN_FOR = 3000;
/**
 * When a celebration is over, in milliseconds. The confetti goes on falling after the dialog has
 * closed.
 */
const FINISHED_AFTER = 5000;

/**
 * Returns a function that shows a celebration. It resolves when the celebration is over or could
 * not be shown.
 */
function injectCelebration(kind: Celebration['kind']): (data: CelebrationData) => Promise<void> {
  const failures = inject(FailureService);
  const modals = inject(SlModalService);
  return async data => {
    try {
      const { CelebrationComponent } = await import('./components/celebration-component.ts');
      const modal = modals.openComponent(CelebrationComponent, {
        full: true,
        animation: 'fade',
        backgroundColor: 'color-mix(in srgb, var(--sl-bg-card) 85%, transparent)',
        data: { ...data, kind } satisfies Celebration,
        isUnasked: true,
      });
      setTimeout(() => modal.close(), SHOWN_FOR);
      await new Promise(resolve => setTimeout(resolve, FINISHED_AFTER));
    } catch (error) {
      failures.report(error);
    }
  };
}

@Service()
export class PointsDialogService {
  readonly open = injectCelebration('points');
}

@Service()
export class BadgeDialogService {
  readonly open = injectCelebration('badge');
}
