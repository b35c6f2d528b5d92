import { Component, booleanAttribute, input, output } from '@angular/core';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { SlPressComponent } from '../press/sl-press-component.ts';
import { type SlTagColor, SlTagComponent, type SlTagSize } from '../tag/sl-tag-component.ts';

/** A row in a menu. It can end with a state that needs attention. */
@Component({
  selector: 'sl-menu-item',
  imports: [SlIconComponent, SlPressComponent, SlTagComponent],
  template: `
    <button
      type="button"
      [slPress]="id()"
      [disabled]="disabled()"
      [loading]="loading()"
      (pressed)="pressed.emit()"
    >
      <span><ng-content /></span>
      @if (badgeLabel()) {
        <sl-tag [color]="badgeColor()" [size]="tagSize()">
          {{ badgeLabel() }}<sl-icon iconName="chevron_right" />
        </sl-tag>
      }
    </button>
  `,
  styleUrl: './sl-menu-item-component.css',
})
export class SlMenuItemComponent {
  readonly badgeLabel = input<string>();
  readonly badgeColor = input<SlTagColor>('blue');
  readonly tagSize = input<SlTagSize>('large');
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly loading = input(false, { transform: booleanAttribute });
  /** Names the row for analytics and tests. */
  readonly id = input<string>();

  readonly pressed = output();
}
