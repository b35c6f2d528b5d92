/*
 * The view follows the module's state: an effect reads a computed flag, so it runs again only when
 * the flag flips, and a hidden element is destroyed with its state.
 */
import {
  Directive,
  TemplateRef,
  ViewContainerRef,
  computed,
  effect,
  inject,
  input,
} from '@angular/core';
import type { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';

/** Shows its element only while a module of the current Sorla is switched on. */
@Directive({ selector: '[slModuleEnabled]' })
export class SlModuleEnabledDirective {
  readonly slModuleEnabled = input.required<ModuleToggleKey>();

  constructor() {
    const sorlaFacade = inject(SorlaFacade);
    const template = inject(TemplateRef);
    const container = inject(ViewContainerRef);
    const isEnabled = computed(() => sorlaFacade.getModuleEnabled(this.slModuleEnabled()));
    effect(() => {
      // Clearing first keeps a second view from joining the old one.
      container.clear();
      if (isEnabled()) container.createEmbeddedView(template);
    });
  }
}
