import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  ElementRef,
  type TemplateRef,
  afterRenderEffect,
  booleanAttribute,
  contentChild,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { SlSpinnerComponent } from '../spinner/sl-spinner-component.ts';

/**
 * A page of a module's manager, with the template `header` as its toolbar and the content below.
 */
@Component({
  selector: 'sl-manager-overlay-subpage',
  imports: [NgTemplateOutlet, SlSpinnerComponent],
  template: `
    @if (loading()) {
      <sl-spinner />
    } @else {
      @if (header(); as header) {
        <header #toolbar><ng-container [ngTemplateOutlet]="header" /></header>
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
  private readonly toolbar = viewChild<ElementRef<HTMLElement>>('toolbar');

  constructor() {
    const { style } = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // The filters of a report can take several lines, so the table's height depends on them.
    afterRenderEffect(onCleanup => {
      const toolbar = this.toolbar()?.nativeElement;
      if (!toolbar || !('ResizeObserver' in globalThis)) return;
      const observer = new ResizeObserver(() =>
        style.setProperty('--sl-toolbar-height', `${toolbar.offsetHeight}px`),
      );
      observer.observe(toolbar);
      onCleanup(() => observer.disconnect());
    });
  }
}
