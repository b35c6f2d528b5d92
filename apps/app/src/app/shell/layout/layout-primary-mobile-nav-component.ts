import { Component, computed, inject, output, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LayoutNavItemComponent } from './layout-nav-item-component.ts';
import { LayoutNavigationTexts } from '#app/shell/navigation/layout-navigation-texts.ts';
import { NavigationService } from '#app/shell/navigation/navigation-service.ts';

/** The bottom bar on phones: four modules and the button for the others. */
@Component({
  selector: 'sl-layout-primary-mobile-nav',
  imports: [LayoutNavItemComponent, RouterLink],
  templateUrl: './layout-primary-mobile-nav-component.html',
  styleUrl: './layout-primary-mobile-nav-component.css',
  host: {
    '[hidden]': 'isKeyboardShown()',
    '(window:keyboardWillShow)': 'isKeyboardShown.set(true)',
    '(window:keyboardWillHide)': 'isKeyboardShown.set(false)',
  },
})
export class LayoutPrimaryMobileNavComponent {
  readonly toggleDrawer = output();

  protected readonly navigation = inject(NavigationService);
  protected readonly modules = computed(() =>
    this.navigation.primaryNavigationRoutes().slice(0, 4),
  );
  /**
   * Hides the bar while the phone shell reports an open keyboard, which would push the bar over the
   * field.
   */
  protected readonly isKeyboardShown = signal(false);
  protected readonly texts = LayoutNavigationTexts;
}
