import { Component, input } from '@angular/core';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';

/**
 * The look of an entry of the side column and, lying below its icon, of the bottom bar. With the class
 * "icon-only" just the icon is seen; the text stays the entry's name.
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
