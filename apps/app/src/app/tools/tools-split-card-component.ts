import { Component, input } from '@angular/core';

/** Two figures side by side: the good one and the one that needs attention. */
@Component({
  selector: 'sl-tools-split-card',
  template: `
    <p>
      <b class="good" [class.zero]="leftTitle() === '0'">{{ leftTitle() }}</b> {{ leftSubtitle() }}
    </p>
    <p>
      <b class="bad" [class.zero]="rightTitle() === '0'">{{ rightTitle() }}</b>
      {{ rightSubtitle() }}
    </p>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      padding: 1rem 0;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-card);
    }
    p {
      margin: 0;
      padding: 0 0.75rem;
      font: var(--sl-type-body-sm);
      color: var(--sl-text-muted);
      text-align: center;
    }
    @media (width < 320px) {
      p {
        padding: 0 0.25rem;
      }
    }
    p + p {
      border-left: 1px solid var(--sl-border);
    }
    b {
      display: block;
      font: var(--sl-type-header-lg);
      font-variant-numeric: tabular-nums;
    }
    .good {
      color: var(--sl-color-success);
    }
    .bad {
      color: var(--sl-color-error);
    }
    .zero {
      font-weight: 500;
      color: var(--sl-text-disabled);
    }
  `,
})
export class ToolsSplitCardComponent {
  readonly leftTitle = input('');
  readonly leftSubtitle = input('');
  readonly rightTitle = input('');
  readonly rightSubtitle = input('');
}
