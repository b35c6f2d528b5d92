import { NgTemplateOutlet } from '@angular/common';
import { Component, type TemplateRef, booleanAttribute, contentChild, input } from '@angular/core';
import { SlSpinnerComponent } from '../spinner/index.ts';

/** A page of a module's manager: the template `header` as its toolbar, and below it the content. */
@Component({
  selector: 'sl-manager-overlay-subpage',
  imports: [NgTemplateOutlet, SlSpinnerComponent],
  template: `
    @if (loading()) {
      <sl-spinner />
    } @else {
      @if (header(); as header) {
        <header><ng-container [ngTemplateOutlet]="header" /></header>
      }
      <ng-content />
    }
  `,
  styleUrl: './manager-subpage-component.css',
  host: { '[class.loading]': 'loading()', '[class.no-bottom-padding]': 'noBottomPadding()' },
})
export class ManagerSubpageComponent {
  readonly loading = input(false, { transform: booleanAttribute });
  readonly noBottomPadding = input(false, { transform: booleanAttribute });

  protected readonly header = contentChild<TemplateRef<unknown>>('header');
}
