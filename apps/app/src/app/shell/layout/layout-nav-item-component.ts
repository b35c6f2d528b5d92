import { Component, input } from '@angular/core';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';

/**
 * The look of an entry in the side column or, with the text below the icon, in the bottom bar. The
 * class "icon-only" hides the text, which stays the entry's accessible name.
 */
@Component({
  selector: 'a[slLayoutNavItem], button[slLayoutNavItem]',
  imports: [SlIconComponent],
  template: `
    <sl-icon [iconName]="icon()" />
    <span><ng-content /></span>
  `,
  styleUrl: './layout-nav-item-component.css',
})
export class LayoutNavItemComponent {
  readonly icon = input.required<string>();
}
