import { Service, inject } from '@angular/core';
import { Router } from '@angular/router';
import { OverlayOutlet } from '#ui/outlet';
import type { EditContext } from '#app/community/content';

/** The composer's routes name what a challenge is placed in: the Sorla, a group or a program. */
const CONTEXT_SEGMENTS = { sorla: 'm', group: 'g', program: 'p' } as const;

/** Router commands that edit a challenge. */
export function challengeNavEdit(contentHash: string, context?: EditContext): unknown[] {
  const { type = 'sorla' } = context ?? {};
  const owner =
    context?.type === 'group'
      ? [context.ownerGroupHash]
      : type === 'program'
        ? [context!.hash]
        : [];
  return ['/challenge', CONTEXT_SEGMENTS[type], ...owner, 'edit', contentHash];
}

/** Opens the pages of challenges, and leads back to where the user came from. */
@Service()
export class ChallengesRouteService {
  private readonly router = inject(Router);
  private origin = '';

  gotoCreate(context: 'm' | 'g' = 'm', groupHash = '', keepOrigin = false): void {
    if (!keepOrigin) this.rememberOrigin();
    const owner = context === 'g' && groupHash ? [groupHash] : [];
    this.open('challenge', context, ...owner, 'create', 'type');
  }

  gotoAdminSummary(keepOrigin = false): void {
    if (!keepOrigin) this.rememberOrigin();
    void this.router.navigate(['/challenge', 'admin', 'summary']);
  }

  gotoAdminResponses(contextHash: string): void {
    this.open('challenge', 'admin', 'responses', contextHash);
  }

  openChallengePeopleOverlay(contextHash: string): Promise<boolean> {
    return this.openOverlay('challenge', 'challenge~people', contextHash);
  }

  openAnswer(contentHash: string): Promise<boolean> {
    return this.openOverlay('challenge~answer', contentHash);
  }

  openAnswerPreview(contentHash: string): Promise<boolean> {
    return this.openOverlay('challenge~answer', 'preview', contentHash);
  }

  /** Leads to Home when the user came by a link. */
  returnFromChallenges(): void {
    const { origin } = this;
    this.origin = '';
    void this.router.navigateByUrl(origin && origin !== this.router.url ? origin : '/');
  }

  /** Also for the composer's pages that are opened by their own URL. */
  rememberOrigin(): void {
    if (!this.router.url.startsWith('/challenge/')) this.origin = this.router.url;
  }

  private open(...primary: string[]): void {
    void this.router.navigate(['/', { outlets: { primary, [OverlayOutlet.OVERLAY]: null } }]);
  }

  private openOverlay(...path: string[]): Promise<boolean> {
    return this.router.navigate(['/', { outlets: { [OverlayOutlet.OVERLAY]: path } }], {
      queryParamsHandling: 'preserve',
    });
  }
}
