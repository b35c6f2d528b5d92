import { Component, ViewEncapsulation, input } from '@angular/core';

/** A group of related settings, each in its own row. */
@Component({
  selector: 'sl-setting-group',
  template: `
    @if (heading(); as text) {
      <h2>{{ text }}</h2>
    }
    <ng-content />
  `,
  styles: `
    sl-setting-group {
      display: block;
      padding: 0.5rem 1.25rem;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-card);
    }
    sl-setting-group > h2 {
      padding: 0.75rem 0 0.25rem;
      font: var(--sl-type-header-xs);
    }
    sl-setting-group > :not(h2) {
      display: block;
      padding-block: 0.75rem;
    }
    sl-setting-group > :not(h2) + * {
      border-top: 1px solid var(--sl-border);
    }
    /* A setting that depends on the one above it. */
    sl-setting-group > .indented {
      padding-left: 1.25rem;
      border-top: 0;
      border-left: 2px solid var(--sl-border);
    }
  `,
  // The rows come from the caller's template, so the styles can't be encapsulated.
  encapsulation: ViewEncapsulation.None,
})
export class SettingGroupComponent {
  readonly heading = input<string>();
}
