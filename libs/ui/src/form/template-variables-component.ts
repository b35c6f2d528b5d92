/*
 * Offers the names of variables in a popover and switches a preview flag, but neither holds nor
 * changes the text. `open` ends the preview and shows the menu in a layer; `pick` closes that
 * layer and emits the name. The parent has to insert the name and render the preview, for which it
 * can bind `isPreview` both ways.
 */
import type { DialogRef } from '@angular/cdk/dialog';
import {
  Component,
  type ElementRef,
  type TemplateRef,
  booleanAttribute,
  computed,
  inject,
  input,
  model,
  output,
  viewChild,
} from '@angular/core';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { OverlayHost } from '../layer/overlay-host.ts';
import { SlMenuItemComponent } from '../menu/sl-menu-item-component.ts';
import { TemplateVariablesMessages } from './template-variables-messages.ts';

/**
 * The bar above a text with variables. It inserts variables and shows a preview with their values.
 */
@Component({
  selector: 'sl-template-variables',
  imports: [SlIconComponent, SlMenuItemComponent],
  template: `
    <button #opener type="button" aria-haspopup="dialog" [disabled]="disabled()" (click)="open()">
      {{ messages.INSERT }}<sl-icon iconName="sl-drop-down-arrow" />
    </button>
    <button type="button" [class.has-error]="hasError()" (click)="isPreview.set(!isPreview())">
      {{ isPreview() ? messages.END_PREVIEW : messages.PREVIEW }}
    </button>
    <ng-template #menu>
      <div class="menu">
        @for (name of names(); track name) {
          <sl-menu-item (pressed)="pick(name)">{{ name }}</sl-menu-item>
        }
      </div>
    </ng-template>
  `,
  styles: `
    :host {
      display: flex;
      flex: 0 0 100%;
      justify-content: space-between;
      margin: 0.625rem 0 -0.25rem;
    }
    button {
      display: inline-flex;
      align-items: center;
      gap: 0.25rem;
      font: var(--sl-type-label-sm);
      color: var(--sl-primary);
      --sl-icon-size: 16px;
    }
    .has-error {
      color: var(--sl-error);
    }
    .menu {
      padding: 0.375rem 0.875rem;
    }
  `,
})
export class TemplateVariablesComponent {
  private readonly overlayHost = inject(OverlayHost);

  /**
   * Just the names are used here. The values matter to the parent's preview.
   */
  readonly variables = input.required<Readonly<Record<string, string | number>>>();
  /**
   * Locks the menu but not the preview, which stays available in a field that can't be edited.
   */
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly hasError = input(false);
  readonly isPreview = model(false);
  readonly picked = output<string>();

  protected readonly messages = TemplateVariablesMessages;
  /**
   * `Object.keys` returns a new array, so sorting in place leaves the input alone. The order goes
   * by character codes: "Zip" comes before "age".
   */
  protected readonly names = computed(() => Object.keys(this.variables()).sort());

  private readonly opener = viewChild.required<ElementRef<HTMLElement>>('opener');
  private readonly menu = viewChild.required<TemplateRef<unknown>>('menu');
  /**
   * The layer opened last, or undefined before the first opening.
   */
  private layer: DialogRef | undefined;

  protected open(): void {
    // Ends the preview first, so that the parent can show the editable text again before a name is
    // picked.
    this.isPreview.set(false);
    this.layer = this.overlayHost.openPopover(this.opener().nativeElement, this.menu(), {
      ariaLabel: TemplateVariablesMessages.INSERT,
    });
  }

  protected pick(name: string): void {
    // Closes the layer before emitting, because the parent may focus its text in response. A layer
    // that closed afterwards could take the focus away again.
    this.layer?.close();
    this.picked.emit(name);
  }
}
