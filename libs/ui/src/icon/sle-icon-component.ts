import { Component, input, linkedSignal } from '@angular/core';
import { SlIconComponent } from './sl-icon-component.ts';

/** An icon whose parts have the `fill` of the element. */
@Component({
  selector: 'sle-icon',
  imports: [SlIconComponent],
  template: `<sl-icon [iconName]="shown()" />`,
  styles: `
    :host {
      display: inline-flex;
    }
    sl-icon {
      fill: inherit;
    }
  `,
})
export class SleIconComponent {
  readonly icon = input<string | null>();
  /** An unknown name keeps the previous icon. */
  protected readonly shown = linkedSignal<string | null | undefined, string>({
    source: this.icon,
    computation: (icon, before) => icon ?? before?.value ?? '',
  });
}
