import { Component, computed, input } from '@angular/core';

/** Draws an icon of libs/ui/icons.json in the text's colour, as large as `--sl-icon-size` says. */
@Component({
  selector: 'sl-icon',
  template: '<svg aria-hidden="true"><use [attr.href]="href()" /></svg>',
  styleUrl: './sl-icon-component.css',
  host: { '[class]': 'variant()', '[style.color]': 'iconColor()' },
})
export class SlIconComponent {
  readonly iconName = input<string>();
  readonly iconColor = input<string>();
  /** "raised-accent" sets the icon on a tint of its colour. */
  readonly variant = input('primary');
  /** "sorla", "sorla.profile" or "sorla.behaviors" */
  // eslint-disable-next-line @angular-eslint/no-input-rename -- `namespace` alone would say too little in a template
  readonly namespace = input<string | undefined>('sorla', { alias: 'icon-namespace' });

  protected readonly href = computed(() => {
    const set = this.namespace()?.replace('sorla', '') ?? '';
    return this.iconName() && `icons${set}.svg#${this.iconName()}`;
  });
}
