import { Component, booleanAttribute, computed, inject, input } from '@angular/core';
import type { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { SettingService } from '../setting-service.ts';
import { createDraft } from './create-draft.ts';
import { REQUIREMENTS, switchModule } from './module-dependencies.ts';

/**
 * Switches a module of the current Sorla on and off, together with everything that depends on it.
 */
@Component({
  selector: 'sl-module-toggle',
  imports: [FormToggleComponent],
  template: `
    <sl-form-toggle
      [label]="label()"
      [secondaryLabel]="obstacle()"
      [tooltip]="helpTooltip()"
      [disabled]="disabled() || !!obstacle()"
      [(value)]="draft.value"
      (valueChange)="draft.save()"
    />
  `,
})
export class ModuleToggleComponent {
  private readonly settingService = inject(SettingService);
  private readonly sorlaFacade = inject(SorlaFacade);

  readonly module = input.required<ModuleToggleKey>();
  readonly label = input.required<string>();
  readonly helpTooltip = input<string>();
  readonly disabled = input(false, { transform: booleanAttribute });

  protected readonly draft = createDraft(
    () => this.sorlaFacade.getModuleEnabled(this.module()),
    isOn => this.settingService.updateFeatureToggle(switchModule(this.module(), isOn)),
  );

  /** The reason why the module can't be switched on, if there is one. */
  protected readonly obstacle = computed(() => {
    const requirement = REQUIREMENTS[this.module()];
    const isMissing = requirement && !this.sorlaFacade.getModuleEnabled(requirement.module);
    return isMissing && !this.draft.value() ? requirement.text : undefined;
  });
}
