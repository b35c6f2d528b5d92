import { Component, input } from '@angular/core';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';

export type PillType =
  'default' | 'selected' | 'success' | 'muted' | 'pending' | 'overdue' | 'guidance';

/** A fact about a student as an icon and a few characters. It is larger on phones. */
@Component({
  selector: 'sl-tt-pill',
  imports: [SlIconComponent],
  template: `
    @if (icon()) {
      <sl-icon [iconName]="icon()" />
    }
    <ng-content />
    {{ text() }}
  `,
  styleUrl: './tt-pill-component.css',
  host: { '[class]': 'type()', '[class.has-text]': 'text()' },
})
export class TtPillComponent {
  readonly type = input<PillType>('default');
  readonly text = input<string>();
  readonly icon = input<string>();
}
