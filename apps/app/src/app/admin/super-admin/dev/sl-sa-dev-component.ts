/*
 * Frames the developer pages: an outlet for the current page and a button that opens a menu with a
 * link to each one. Choosing a link navigates, and the router then swaps the component in the
 * outlet. The menu is a template, so its links are only created when it opens.
 */
import { CdkMenuItem, CdkMenuTrigger } from '@angular/cdk/menu';
import { Component } from '@angular/core';
import { RouterLink, RouterOutlet } from '@angular/router';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlMenuDirective } from '#ui/menu/sl-menu-directive.ts';
import { DevMessages } from './dev-messages.ts';
import { DEV_PAGES } from './dev-pages.ts';

/** The tools for the operators of the platform, one page at a time. */
@Component({
  selector: 'sl-sa-dev',
  imports: [
    CdkMenuItem,
    CdkMenuTrigger,
    RouterLink,
    RouterOutlet,
    SlIconComponent,
    SlMenuDirective,
  ],
  template: `
    <div class="page"><router-outlet /></div>
    <button type="button" [cdkMenuTriggerFor]="menu">
      {{ messages.VIEW }}<sl-icon iconName="down-toggle" />
    </button>
    <ng-template #menu>
      <div slMenu>
        @for (page of pages; track page.path) {
          <a cdkMenuItem [routerLink]="['/super-admin/dev-area', page.path]">{{ page.title }}</a>
        }
      </div>
    </ng-template>
  `,
  styleUrl: './sl-sa-dev-component.css',
})
export class SlSaDevComponent {
  protected readonly messages = DevMessages;
  /**
   * The template puts the absolute prefix /super-admin/dev-area before each path, so both must
   * match the route table.
   */
  protected readonly pages = DEV_PAGES;
}
