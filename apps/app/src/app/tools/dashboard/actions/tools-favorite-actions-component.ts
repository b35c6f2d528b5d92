/*
 * Shows the favorites that the person may use as buttons, followed by the "More actions" menu if
 * at least one assignment is open to them. Both parts read the same catalog, so a star set in the
 * menu adds its button here.
 */
import { Component, computed, inject } from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { ToolsActionCatalog } from './tools-action-catalog.ts';
import { ToolsActionsButtonComponent } from './tools-actions-button-component.ts';

/** The favorite actions of a staff member, and the menu with all of them. */
@Component({
  selector: 'sl-tools-favorite-actions',
  imports: [SlBtnComponent, ToolsActionsButtonComponent],
  template: `
    @for (action of favorites(); track action.key) {
      <sl-btn
        variant="outlined"
        [icon]="action.icon"
        [iconColor]="action.iconColor"
        [id]="'tools-dashboard-click-' + action.key"
        (pressed)="action.onPress()"
      >
        {{ action.label }}
      </sl-btn>
    }
    @if (catalog.hasAssignActions()) {
      <sl-tools-actions-button />
    }
  `,
  styles: ':host { display: contents; }',
})
export class ToolsFavoriteActionsComponent {
  protected readonly catalog = inject(ToolsActionCatalog);
  /**
   * Undefined while loading, which the template's loop treats as empty. A favorite that isn't
   * usable is only hidden, so it returns together with the permission.
   */
  protected readonly favorites = computed(() =>
    this.catalog.favoriteActions()?.filter(({ canUse }) => canUse()),
  );
}
