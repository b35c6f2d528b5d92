/*
 * Draws the "More actions" button and the popover behind it, which lists the usable actions with a
 * star and a run button each. Nothing is drawn until the favorites have loaded, because the stars
 * need them. A star only toggles the favorite and leaves the popover open, so several can be
 * changed in a row, while running an action closes it. The favorites come from the shared catalog,
 * so a changed star shows on the dashboard at once.
 */
import { Component, ElementRef, type TemplateRef, inject, viewChild } from '@angular/core';
import { DialogRef } from '@angular/cdk/dialog';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';
import { type ToolAction, ToolsActionCatalog } from './tools-action-catalog.ts';
import { ToolsActionMessages } from './tools-actions-messages.ts';

/** The menu with all actions. The star beside an action adds it to the dashboard or removes it. */
@Component({
  selector: 'sl-tools-actions-button',
  imports: [SlBtnComponent, SlIconComponent, SlPressComponent],
  template: `
    @if (catalog.favoriteActions(); as favorites) {
      <sl-btn variant="outlined" icon="sl-more-vert" (pressed)="open()">
        {{ messages.MORE_ACTIONS_BTN }}
      </sl-btn>
      <ng-template #menu>
        <ul>
          @for (action of catalog.usableActions(); track action.key) {
            @let isFavorite = catalog.favoriteActions()!.includes(action);
            <li>
              <button
                type="button"
                class="star"
                [attr.aria-label]="messages.FAVORITE(action.label)"
                [attr.aria-pressed]="isFavorite"
                (click)="catalog.toggleFavorite(action)"
              >
                <sl-icon [iconName]="isFavorite ? 'sl-points-menu' : 'sl-points-menu-o'" />
              </button>
              <button
                type="button"
                [slPress]="'tools-dashboard-menu-' + action.key"
                (pressed)="run(action)"
              >
                <sl-icon [iconName]="action.icon" [iconColor]="action.iconColor" />
                {{ action.label }}
              </button>
            </li>
          }
        </ul>
      </ng-template>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    ul {
      display: grid;
      min-width: 15rem;
      margin: 0;
      padding: 0.5rem;
      list-style: none;
    }
    li {
      display: flex;
    }
    button {
      --sl-icon-size: 20px;
      display: flex;
      flex: 1;
      align-items: center;
      gap: 0.625rem;
      min-height: 2.75rem;
      padding: 0 0.75rem;
      border-radius: var(--sl-radius-medium);
      color: var(--sl-text);
      font: var(--sl-type-body-md);
      text-align: left;
    }
    button:hover {
      background: var(--sl-bg-hover);
    }
    .star {
      flex: none;
      color: var(--sl-text-muted);
    }
    .star[aria-pressed='true'] {
      color: var(--sl-color-community);
    }
  `,
})
export class ToolsActionsButtonComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly host = inject(OverlayHost);
  /**
   * Undefined until the favorites have loaded, because the template stands inside that condition.
   */
  private readonly menu = viewChild<TemplateRef<unknown>>('menu');
  /**
   * The popover opened last, kept so that running an action can close it.
   */
  private layer: DialogRef | undefined;

  protected readonly catalog = inject(ToolsActionCatalog);
  protected readonly messages = ToolsActionMessages;

  /**
   * The menu can be taken as present here, since the button that calls this is drawn in the same
   * block as the template. The popover is attached to the inner button because the host has
   * "display: contents" and so no box to be placed against.
   */
  protected open(): void {
    this.layer = this.host.openPopover(this.element.querySelector('button')!, this.menu()!, {
      ariaLabel: ToolsActionMessages.MORE_ACTIONS_BTN,
    });
  }

  protected run(action: ToolAction): void {
    // Closed first, so that the menu doesn't stay above the screen that the action opens.
    this.layer?.close();
    action.onPress();
  }
}
