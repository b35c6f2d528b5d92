import { Component } from '@angular/core';
import { StudentCardBase } from './student-card-base.ts';

/** A student as a card, which is one button that selects them. */
@Component({
  selector: 'sl-tt-student-card',
  template: `
    <button
      type="button"
      data-test="tools-myclass-click-student-card"
      [attr.aria-pressed]="selected()"
      (click)="toggleSelected.emit(!selected())"
    >
      <b>{{ student().lastName }}</b>
      <span>{{ student().firstName }}</span>
    </button>
  `,
  styles: `
    button {
      display: grid;
      width: 100%;
      padding: 0.625rem;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-card);
      text-align: start;
    }
    button[aria-pressed='true'] {
      border-color: var(--sl-primary);
      background: var(--sl-bg-selected);
    }
  `,
})
export class StudentCardComponent extends StudentCardBase {}
