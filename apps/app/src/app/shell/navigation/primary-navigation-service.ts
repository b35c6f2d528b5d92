import { Service, computed, inject, signal } from '@angular/core';
import { MediaService } from '#ui/media/media-service.ts';

const STATE_KEY = 'sorla-app-primary-navigation-state';

/** Whether the side column is open; what the user chose holds until the browser's tab is closed. */
@Service()
export class PrimaryNavigationService {
  private readonly media = inject(MediaService);
  private readonly chosen = signal(sessionStorage.getItem(STATE_KEY));

  /** On phones it comes as a drawer, which is never collapsed. */
  readonly isPrimaryNavigationOpen = computed(() => {
    const chosen = this.chosen();
    return this.media.isMobileView() || (chosen ? chosen !== '0' : this.media.isDesktopView());
  });

  togglePrimaryNavigation(): void {
    this.choose(!this.isPrimaryNavigationOpen());
  }

  /** Makes room for a page that needs it. */
  collapsePrimaryNavigation(): void {
    this.choose(false);
  }

  private choose(isOpen: boolean): void {
    const state = isOpen ? '1' : '0';
    this.chosen.set(state);
    sessionStorage.setItem(STATE_KEY, state);
  }
}
