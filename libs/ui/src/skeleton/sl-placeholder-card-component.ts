import { Component, input } from '@angular/core';

/** A frame for placeholders. Its shimmer shows that content is loading. */
@Component({
  selector: 'sl-placeholder-card',
  template: '<ng-content />',
  styleUrl: './sl-placeholder-card-component.css',
  host: { '[class]': 'padding()', '[class.wave]': 'animation() === "wave"' },
})
export class SlPlaceholderCardComponent {
  readonly padding = input<'small' | 'medium' | 'large'>('medium');
  readonly animation = input<'wave' | 'none'>('wave');
}
