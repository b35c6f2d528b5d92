/*
 * Shows a button that opens a menu of things to add, and navigates to the route of the entry that
 * is chosen. The parent decides what is offered by passing the entries, so no permission is
 * checked here.
 */
import { CdkMenuItem, CdkMenuTrigger } from '@angular/cdk/menu';
import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlMenuDirective } from '#ui/menu/sl-menu-directive.ts';

interface AddEntry {
  /**
   * Also the key by which the template tracks entries, so it must be unique within a menu.
   */
  readonly label: string;
  readonly icon: string;
  /** Router commands. */
  readonly route: readonly unknown[];
  /**
   * Adds the `alert` class to the entry's button. Leaving it out gives a plain entry.
   */
  readonly isAlert?: boolean;
}

/**
 * The menu of content that the user may add to a feed. On phones, its button floats. Hidden if
 * there are no entries.
 */
@Component({
  selector: 'sl-add-content',
  imports: [CdkMenuItem, CdkMenuTrigger, SlIconComponent, SlMenuDirective],
  template: `
    <button
      type="button"
      class="add press-area"
      [attr.aria-label]="label()"
      [cdkMenuTriggerFor]="menu"
    >
      <sl-icon iconName="sl-add" />
      <span>{{ label() }}<sl-icon iconName="down-toggle" /></span>
    </button>
    <ng-template #menu>
      <div slMenu>
        @for (entry of entries(); track entry.label) {
          <button
            type="button"
            cdkMenuItem
            [class.alert]="entry.isAlert"
            (cdkMenuItemTriggered)="open(entry.route)"
          >
            <sl-icon [iconName]="entry.icon" />{{ entry.label }}
          </button>
        }
      </div>
    </ng-template>
  `,
  styleUrl: './sl-add-content-component.css',
  host: { '[hidden]': '!entries().length' },
})
export class SlAddContentComponent {
  private readonly router = inject(Router);

  readonly label = input.required<string>();
  readonly entries = input.required<readonly AddEntry[]>();

  protected open(route: readonly unknown[]): void {
    // Router commands carry no query parameters of their own, so `preserve` keeps those of the
    // current URL, which navigating would otherwise drop.
    void this.router.navigate(route, { queryParamsHandling: 'preserve' });
  }
}
