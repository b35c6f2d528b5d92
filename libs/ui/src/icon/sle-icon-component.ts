import { Component, input, linkedSignal } from '@angular/core';
import { SlIconComponent } from './sl-icon-component.ts';

/** An icon whose parts take the element's own `fill`. */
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
  /** What is no name leaves the icon as it is. */
  protected readonly shown = linkedSignal<string | null | undefined, string>({
    source: this.icon,
    computation: (icon, before) => icon ?? before?.value ?? '',
  });
}
