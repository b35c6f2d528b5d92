import { Service, inject } from '@angular/core';
import { type NavigationExtras, Router } from '@angular/router';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';

/** The steps of the composer, to which the user must not return. */
const COMPOSER = /^\/challenge\/[mgp]\//;

/** Opens the pages of challenges, and returns to the page from which they were opened. */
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
    return this.openOverlay(['challenge', 'challenge~people', contextHash]);
  }

  openAnswer(contentHash: string, extras?: NavigationExtras): Promise<boolean> {
    return this.openOverlay(['challenge~answer', contentHash], extras);
  }

  openAnswerPreview(contentHash: string): Promise<boolean> {
    return this.openOverlay(['challenge~answer', 'preview', contentHash]);
  }

  /** Opens Home if the user came through a link. */
  returnFromChallenges(): void {
    // The user has left the composer with Back while the notice about a blocked challenge was open.
    if (!COMPOSER.test(this.router.url)) return;
    const { origin } = this;
    this.origin = '';
    void this.router.navigateByUrl(origin && origin !== this.router.url ? origin : '/');
  }

  /** Menus and links open the composer's route directly. The route then calls this. */
  rememberPreviousPage(): void {
    const previous = this.router.currentNavigation()?.previousNavigation?.finalUrl;
    if (previous) this.rememberOrigin(previous.toString());
  }

  private rememberOrigin(url = this.router.url): void {
    if (!COMPOSER.test(url)) this.origin = url;
  }

  private open(...primary: string[]): void {
    void this.router.navigate(['/', { outlets: { primary, [OverlayOutlet.OVERLAY]: null } }]);
  }

  private openOverlay(path: string[], extras?: NavigationExtras): Promise<boolean> {
    return this.router.navigate(['/', { outlets: { [OverlayOutlet.OVERLAY]: path } }], {
      queryParamsHandling: 'preserve',
      ...extras,
    });
  }
}
