/*
 * Shows a context menu at a point on the screen, driven by the `globalMenu` signal. When the
 * signal gets a value, the host bindings move this element to its coordinates, and after that
 * render the effect opens a popover anchored to the element. Closing the popover empties the
 * signal again, which makes it ready for the next press.
 */
import type { DialogRef } from '@angular/cdk/dialog';
import {
  Component,
  ElementRef,
  type TemplateRef,
  afterRenderEffect,
  inject,
  untracked,
  viewChild,
} from '@angular/core';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { SlMenuItemComponent } from '#ui/menu/sl-menu-item-component.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { LayoutNavigationTexts } from '#app/shell/navigation/layout-navigation-texts.ts';

/** The context menu. Pages open it through `RootService`, at the position of the press. */
@Component({
  selector: 'sl-layout-global-menu',
  imports: [SlMenuItemComponent],
  template: `
    <ng-template #menu let-layer="dialogRef">
      <div class="menu sl-cancel-content-link">
        @for (item of globalMenu()?.items; track $index) {
          <sl-menu-item (pressed)="choose(item.click, layer)">{{ item.name }}</sl-menu-item>
        } @empty {
          <p>{{ texts.NO_ACTIONS }}</p>
        }
      </div>
    </ng-template>
  `,
  styles: `
    :host {
      position: fixed;
    }
    .menu {
      min-width: 12rem;
      padding: 0.5rem 1rem;
    }
  `,
  host: { '[style.left.px]': 'globalMenu()?.x', '[style.top.px]': 'globalMenu()?.y' },
})
export class LayoutGlobalMenuComponent {
  private readonly menu = viewChild.required<TemplateRef<unknown>>('menu');
  protected readonly texts = LayoutNavigationTexts;
  protected readonly globalMenu = inject(RootService).globalMenu;

  constructor() {
    const host = inject(OverlayHost);
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    // Opens the menu when its anchor has reached the position.
    afterRenderEffect(() => {
      if (!this.globalMenu()) return;
      const config = { ariaLabel: LayoutNavigationTexts.ACTIONS };
      // Only `globalMenu` should start this effect. Signals read while the popover opens would
      // otherwise count too, and a change in one of them would open a second menu.
      const layer = untracked(() => host.openPopover(nativeElement, this.menu(), config));
      // Emptying the signal runs the effect once more, which then ends at the check above.
      layer.closed.subscribe(() => this.globalMenu.set(undefined));
    });
  }

  /**
   * Closes the menu first, so that whatever `click` opens doesn't meet a menu that is still there.
   * `click` was handed over as an argument, so it still works after the items are gone.
   */
  protected choose(click: () => void, layer: DialogRef): void {
    layer.close();
    click();
  }
}
