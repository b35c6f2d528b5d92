import { Component, effect, signal } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { LayerTitleDirective } from '#ui/layer/layer-title-directive.ts';
import type { OverlayConfig, OverlayContent } from '#app/shell/overlay/overlay-content.ts';
import { OverlayStructureDirective } from '#app/shell/overlay/overlay-structure-directive.ts';
import type ComposerPageComponent from './composer-page-component.ts';

/** Passes the title and the buttons of the current step to the frame of the overlay. */
@Component({
  selector: 'sl-content-composer-overlay',
  imports: [LayerTitleDirective, OverlayStructureDirective, RouterOutlet],
  template: `
    <h1 *slOverlayStructure="true; region: 'top'" slLayerTitle class="header-md">
      {{ page()?.title() }}
    </h1>
    <router-outlet (activate)="page.set($event)" (deactivate)="page.set(undefined)" />
  `,
})
export default class ContentComposerOverlayComponent implements OverlayContent {
  private readonly setConfig = signal<((config: OverlayConfig) => void) | undefined>(undefined);
  protected readonly page = signal<ComposerPageComponent | undefined>(undefined);

  constructor() {
    effect(() => this.setConfig()?.({ wide: !!this.page()?.isPreview() }));
  }

  registerOnOverlayConfig(setConfig: (config: OverlayConfig) => void): void {
    this.setConfig.set(setConfig);
  }

  hasOverlayPrevious() {
    return this.page()?.step()?.previous;
  }

  hasOverlayNext() {
    return this.page()?.step()?.next;
  }

  onOverlayPrevious() {
    return this.page()?.step()?.onPrevious();
  }

  onOverlayNext() {
    return this.page()?.step()?.onNext();
  }
}
