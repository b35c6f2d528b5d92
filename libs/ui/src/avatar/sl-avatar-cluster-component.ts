import { Component, computed, input } from '@angular/core';
import { SlAvatarComponent } from './sl-avatar-component.ts';

const SHOWN = 3;

/** Shows the first people of a group and the number of the others. */
@Component({
  selector: 'sl-avatar-cluster',
  imports: [SlAvatarComponent],
  template: `
    @for (item of shown(); track $index) {
      <sl-avatar [src]="item.src" [name]="item.name" />
    }
    @if (more()) {
      <sl-avatar>+{{ more() }}</sl-avatar>
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      vertical-align: middle;
    }
    sl-avatar {
      box-shadow: 0 0 0 2px var(--sl-bg-card);
    }
    sl-avatar + sl-avatar {
      margin-left: -0.5rem;
    }
  `,
})
export class SlAvatarClusterComponent {
  readonly items = input.required<readonly { readonly src: string; readonly name: string }[]>();

  protected readonly shown = computed(() =>
    // Shows one more picture instead of "+1", since both need the same room.
    this.items().length === SHOWN + 1 ? this.items() : this.items().slice(0, SHOWN),
  );
  protected readonly more = computed(() => this.items().length - this.shown().length);
}
