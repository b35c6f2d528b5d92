import { Service, computed, inject, signal } from '@angular/core';
import { MediaService } from '#ui/media/media-service.ts';

const STATE_KEY = 'sorla-app-primary-navigation-state';

/** Whether the side column is open. The user's choice lasts until the browser tab closes. */
@Service()
export class PrimaryNavigationService {
  private readonly media = inject(MediaService);
  private readonly chosen = signal(sessionStorage.getItem(STATE_KEY));

  /** On phones, the column is a drawer, which is never collapsed. */
  readonly isPrimaryNavigationOpen = computed(() => {
    const chosen = this.chosen();
    return this.media.isMobileView() || (chosen ? chosen !== '0' : this.media.isDesktopView());
  });

  togglePrimaryNavigation(): void {
    this.choose(!this.isPrimaryNavigationOpen());
  }

  /** Collapses the side column, for a page that needs the room. */
  collapsePrimaryNavigation(): void {
    this.choose(false);
  }

  private choose(isOpen: boolean): void {
    const state = isOpen ? '1' : '0';
    this.chosen.set(state);
    sessionStorage.setItem(STATE_KEY, state);
  }
}
