import type { DialogRef } from '@angular/cdk/dialog';
import { Component, Directive, type TemplateRef, inject, input, viewChild } from '@angular/core';
import { LayerTitleDirective } from '../layer/layer-title-directive.ts';
import { OverlayHost } from '../layer/overlay-host.ts';
import { DialogFrameComponent } from './dialog-frame-component.ts';

/** A dialog that a page declares in its own template and opens when it needs an answer. */
@Component({
  selector: 'sl-dialog',
  imports: [DialogFrameComponent, LayerTitleDirective],
  template: `
    <ng-template #template>
      <sl-dialog-frame>
        <h1 slLayerTitle class="dialog-title header-md"><ng-content select="sl-dialog-title" /></h1>
        <div class="dialog-content"><ng-content select="sl-dialog-content" /></div>
        <ng-container slDialogActions><ng-content select="[sl-dialog-action]" /></ng-container>
      </sl-dialog-frame>
    </ng-template>
  `,
  styles: `
    .dialog-title {
      padding-right: 1.5rem;
    }
    .dialog-content {
      color: var(--sl-text-muted);
    }
  `,
})
export class SlDialogComponent<R = unknown> {
  private readonly host = inject(OverlayHost);
  private readonly template = viewChild<TemplateRef<unknown>>('template');
  private layer: DialogRef<R> | undefined;

  /** The result is undefined if the dialog was closed without an answer. */
  open(): DialogRef<R> {
    const template = this.template();
    if (!template) throw new Error('sl-dialog template unset');
    const layer = this.host.openDialog<R>(template);
    this.layer = layer;
    layer.closed.subscribe(() => (this.layer = undefined));
    return layer;
  }

  close(value?: R): void {
    if (this.layer) this.layer.close(value);
    else console.warn('Tried to close dialog before opening');
  }
}

/** Closes its dialog with this value, unless a handler of the press has called `preventDefault`. */
@Directive({ selector: '[sl-dialog-action]', host: { '(click)': 'choose($event)' } })
export class SlDialogActionDirective<R> {
  private readonly dialog = inject<SlDialogComponent<R>>(SlDialogComponent);
  readonly actionValue = input.required<R>({ alias: 'sl-dialog-action' });

  protected choose(event: Event): void {
    if (!event.defaultPrevented) this.dialog.close(this.actionValue());
  }
}

/** The heading and the text of an `sl-dialog`. */
@Directive({ selector: 'sl-dialog-title, sl-dialog-content' })
export class SlDialogTextDirective {}
