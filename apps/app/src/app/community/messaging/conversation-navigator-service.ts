import { Service, computed, inject } from '@angular/core';
import { Router } from '@angular/router';
import { catchTyping } from '#ui/focus/catch-typing.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { closeOverlayOutlet } from '#ui/outlet/close-overlay-outlet.ts';

/** Opens the messaging screens. */
@Service()
export class ConversationNavigatorService {
  private readonly router = inject(Router);
  private readonly url = computed(() => {
    this.router.lastSuccessfulNavigation();
    return this.router.url;
  });

  readonly isOverlayOpen = computed(() => this.url().includes(`(${OverlayOutlet.OVERLAY}:`));

  isShowing(conversationId: number): boolean {
    return this.url().includes(`:messaging/c/${conversationId})`);
  }

  /** `verbose` is the moderators' view, which names every author and changes nothing. */
  navigateByConversationId(conversationId: number, verbose = false): Promise<boolean> {
    return this.openOverlay(verbose ? 'verbose~c' : 'c', conversationId);
  }

  navigatePeopleByConversationId(conversationId: number): Promise<boolean> {
    return this.openOverlay('c~people', conversationId);
  }

  navigateCreateConversation(): Promise<boolean> {
    return catchTyping('new message', this.openOverlay('create'));
  }

  navigateHome(): Promise<boolean> {
    return this.router.navigateByUrl('/messaging');
  }

  navigateExit(): Promise<boolean> {
    return closeOverlayOutlet(this.router);
  }

  private openOverlay(...segments: (string | number)[]): Promise<boolean> {
    const outlets = { [OverlayOutlet.OVERLAY]: ['messaging', ...segments] };
    return this.router.navigate(['/', { outlets }], {
      queryParamsHandling: 'preserve',
      // One overlay gives way to the next, so that Back returns to the page below.
      replaceUrl: this.isOverlayOpen(),
    });
  }
}
