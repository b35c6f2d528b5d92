import { Component, input, output } from '@angular/core';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { SlIconComponent } from '../icon/sl-icon-component.ts';

/** One of the buttons that the user has to press to fill the list. */
export interface EmptyStateIcon {
  readonly icon: string;
  readonly sideText?: string;
  readonly text?: string;
}

/** Shown if a list is empty. It says what is missing and why, and offers one action. */
@Component({
  selector: 'sl-empty-state',
  imports: [SlBtnComponent, SlIconComponent],
  templateUrl: './sl-empty-state-component.html',
  styleUrl: './sl-empty-state-component.css',
  host: { '[attr.title]': 'null' }, // else the browser shows it as a hint
})
export class SlEmptyStateComponent {
  readonly title = input('');
  readonly subtitle = input('');
  readonly imageAsset = input('');
  readonly actionButtonLabel = input('');
  readonly icons = input<readonly EmptyStateIcon[]>([]);

  readonly handleAction = output();
}
