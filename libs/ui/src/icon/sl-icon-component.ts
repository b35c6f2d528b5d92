import { Component, computed, input } from '@angular/core';
import { iconSet } from './icon-set.ts';

/** Draws an icon of libs/ui/icons.json in the text's colour, as large as `--sl-icon-size` says. */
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
  /** "raised-accent" sets the icon on a tint of its colour. */
  readonly variant = input('primary');
  /** "sorla", "sorla.profile" or "sorla.behaviors" */
  // eslint-disable-next-line @angular-eslint/no-input-rename -- `namespace` alone would say too little in a template
  readonly namespace = input<string | undefined>('sorla', { alias: 'icon-namespace' });

  protected readonly outline = computed(() => {
    const set = this.namespace()?.replace('sorla', '') ?? '';
    return iconSet(`icons${set}.json`)()[this.iconName() ?? ''];
  });
}
