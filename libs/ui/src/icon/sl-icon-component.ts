import { Component, computed, input } from '@angular/core';
import { iconSet } from './icon-set.ts';

/** Draws an icon from libs/ui/icons.json in the text color and the size of `--sl-icon-size`. */
@Component({
  selector: 'sl-icon',
  template: '<svg aria-hidden="true" viewBox="0 0 256 256"><path [attr.d]="outline()" /></svg>',
  styleUrl: './sl-icon-component.css',
  host: {
    '[class]': 'variant()',
    '[class.has-color]': '!!iconColor()',
    '[style.color]': 'iconColor()',
  },
})
export class SlIconComponent {
  readonly iconName = input<string>();
  readonly iconColor = input<string>();
  /** "raised-accent" puts the icon on a background with a tint of its color. */
  readonly variant = input('primary');
  /** One of "sorla", "sorla.profile" and "sorla.behaviors". */
  // eslint-disable-next-line @angular-eslint/no-input-rename -- `namespace` alone would say too little in a template
  readonly namespace = input<string | undefined>('sorla', { alias: 'icon-namespace' });

  protected readonly outline = computed(() => {
    const set = this.namespace()?.replace('sorla', '') ?? '';
    return iconSet(`icons${set}.json`)()[this.iconName() ?? ''];
  });
}
