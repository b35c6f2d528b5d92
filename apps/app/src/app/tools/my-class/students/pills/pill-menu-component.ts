import type { DialogRef } from '@angular/cdk/dialog';
import { Component, ElementRef, type TemplateRef, inject, input, output } from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';
import { type PillType, TtPillComponent } from './tt-pill-component.ts';

export interface PillAction {
  readonly value: string;
  readonly text: string;
  /** The accessible name of the button, if its text isn't clear enough. */
  readonly label?: string;
}

/** The content of a pill, and of the menu that it opens. */
export interface PillView {
  readonly type: PillType;
  readonly icon?: string;
  readonly text?: string;
  /** The accessible name of the pill, if its content isn't clear enough. */
  readonly label: string | undefined;
  /** Names the pill for analytics. */
  readonly id?: string;
  readonly heading: string;
  readonly rows: readonly (readonly [label: string, value: string])[];
  readonly actions?: readonly PillAction[];
}

/** A pill that opens a menu with details. */
@Component({
  selector: 'sl-tt-pill-menu',
  imports: [SlBtnComponent, SlPressComponent, TtPillComponent],
  template: `
    @let shown = pill();
    <button
      type="button"
      aria-haspopup="dialog"
      [slPress]="shown.id"
      [attr.aria-label]="shown.label"
      (pressed)="open(menu)"
    >
      <sl-tt-pill [type]="shown.type" [icon]="shown.icon" [text]="shown.text">
        <ng-content />
      </sl-tt-pill>
    </button>
    <ng-template #menu>
      @let shown = pill();
      <h3>{{ shown.heading }}</h3>
      @if (shown.rows.length) {
        <dl>
          @for (row of shown.rows; track $index) {
            <dt>{{ row[0] }}:</dt>
            <dd>{{ row[1] }}</dd>
          }
        </dl>
      }
      @if (shown.actions?.length) {
        <footer>
          @for (action of shown.actions; track action.value) {
            <sl-btn
              wide
              variant="outlined"
              size="small"
              [label]="action.label"
              (pressed)="choose(action.value)"
            >
              {{ action.text }}
            </sl-btn>
          }
        </footer>
      }
    </ng-template>
  `,
  styleUrl: './pill-menu-component.css',
})
export class PillMenuComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly host = inject(OverlayHost);
  private layer: DialogRef | undefined;

  readonly pill = input.required<PillView>();
  /** Emits the value of the action that was pressed in the menu. */
  readonly chosen = output<string>();

  protected open(menu: TemplateRef<unknown>): void {
    this.layer = this.host.openPopover(this.element, menu, { ariaLabel: this.pill().heading });
  }

  protected choose(value: string): void {
    this.layer?.close();
    this.chosen.emit(value);
  }
}
