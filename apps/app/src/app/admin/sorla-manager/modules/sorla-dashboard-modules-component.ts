/*
 * Shows a switch for each listed module of a Sorla and applies presses in one of two ways. With a
 * hash, the states are loaded from the server, a press is saved there and the saved result
 * replaces the loaded one. Without a hash, the states live in a model that the parent can bind,
 * and a press only changes that model. Both ways share the check that a module's requirement is on
 * before the module is switched on.
 */
import { Component, computed, inject, input, model, resource, signal } from '@angular/core';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { injectReloadAfterLoss } from '#ui/stream-manager/inject-reload-after-loss.ts';
import { HasPermissionPipe } from '#app/session/has-permission-pipe.ts';
import type { FeatureToggles } from '#app/shared/sorla/sorla-draft.ts';
import { REQUIREMENTS, switchModule } from '#app/shared/sorla/components/module-dependencies.ts';
import { SettingGroupComponent } from '#app/shared/sorla/components/setting-group-component.ts';
import { MODULE_LABELS } from '../sorla-manager-constants.ts';
import { SorlaDashboardModulesMessages as texts } from './sorla-dashboard-modules-messages.ts';
import { DEFAULT_MODULE_STATES, SorlaModuleStatesService } from './sorla-module-states-service.ts';

/**
 * The modules in the order shown. The states also hold switches without a row here, such as the
 * photo gallery, and these are carried along when a module is switched. The name becomes the CSS
 * class of the row.
 */
const ROWS = [
  {
    module: ModuleToggleKey.STUDENT_ID_ENABLED,
    name: 'digital-id',
    color: '#85649e',
    icon: 'sl-id-menu-o',
  },
  {
    module: ModuleToggleKey.COMMUNITY_ENABLED,
    name: 'community',
    color: '#e2ab56',
    icon: 'sl-group-menu-o',
  },
  {
    module: ModuleToggleKey.HALLPASS_ENABLED,
    name: 'hall-pass',
    color: '#e67aa0',
    icon: 'sl-hallpass-menu-o',
  },
  {
    module: ModuleToggleKey.TRACKING_ENABLED,
    name: 'pbis',
    color: '#91bcad',
    icon: 'sl-behavior-menu-o',
  },
  {
    module: ModuleToggleKey.CHECKIN_ENABLED,
    name: 'checkin',
    color: '#1d9fb9',
    icon: 'sl-checkin-menu-o',
  },
  {
    module: ModuleToggleKey.FLEX_TIME_ENABLED,
    name: 'flex-time',
    color: '#21a28e',
    icon: 'sl-flextime-menu-o',
  },
];

/** The modules of a Sorla. Only super administrators can change them. */
@Component({
  selector: 'sl-sm-dashboard-modules',
  imports: [
    HasPermissionPipe,
    SettingGroupComponent,
    SlBtnComponent,
    SlIconComponent,
    SlLoadStatusComponent,
  ],
  template: `
    @let isSuperAdmin = 'SUPERADMIN' | hasPermission;
    <sl-setting-group [heading]="texts.TITLE">
      @if (states(); as states) {
        @if (!isSuperAdmin) {
          <p>{{ texts.READ_ONLY }}</p>
        }
        @for (row of rows; track row.module) {
          <div role="group" [class]="row.name" [attr.aria-label]="labels[row.module]">
            <div class="row" [style.--color]="row.color">
              <sl-icon [iconName]="row.icon" />
              <span>{{ labels[row.module] }}</span>
              <sl-btn
                size="small"
                [variant]="states[row.module] ? 'filled' : 'outlined'"
                [disabled]="!isSuperAdmin"
                [loading]="saving().includes(row.module)"
                (pressed)="toggle(states, row.module)"
              >
                {{ states[row.module] ? texts.ENABLED : texts.DISABLED }}
              </sl-btn>
            </div>
          </div>
        }
      } @else {
        <sl-load-status [source]="stored" [failed]="texts.LOAD_ERROR" />
      }
    </sl-setting-group>
  `,
  styles: `
    p {
      font: var(--sl-type-body-sm);
      color: var(--sl-text-muted);
    }
    .row {
      display: grid;
      grid-template-columns: auto 1fr auto;
      align-items: center;
      gap: 0.75rem;
      font: var(--sl-type-label-md);
    }
    /*
     * Text would not have enough contrast on most module colors, so they are used only behind the
     * icon.
     */
    sl-icon {
      box-sizing: content-box;
      padding: 0.375rem;
      border-radius: var(--sl-radius-medium);
      background: color-mix(in srgb, var(--color) 35%, var(--sl-bg-card));
    }
    /* With large text, the button is below the name. */
    @media (width < 320px) {
      .row {
        grid-template-columns: auto minmax(0, 1fr);
      }
      sl-btn {
        grid-column: 2;
        justify-self: start;
      }
    }
  `,
})
export class SorlaDashboardModulesComponent {
  private readonly calls = injectCallRunner();
  /**
   * The stored resource is a field further down, so it may be read only when this callback runs,
   * not while the fields are being set up.
   */
  private readonly noticeLoss = injectReloadAfterLoss(() => this.stored.reload());
  private readonly service = inject(SorlaModuleStatesService);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  /** If a hash is set, every change is saved to that Sorla at once. */
  readonly sorlaHash = input('');
  /** Without a hash, the caller keeps the states. */
  readonly moduleStates = model(DEFAULT_MODULE_STATES);

  protected readonly texts = texts;
  protected readonly labels = MODULE_LABELS;
  protected readonly rows = ROWS;
  /**
   * A list and not a single key, because several modules can be saving at the same time, each with
   * its own loading button.
   */
  protected readonly saving = signal<readonly ModuleToggleKey[]>([]);
  protected readonly stored = resource({
    // An empty hash becomes undefined, which keeps the resource idle, so nothing is loaded for a
    // Sorla that has no hash.
    params: () => this.sorlaHash() || undefined,
    loader: ({ params: hash }) => this.service.load(hash),
  });
  /**
   * The one source the template reads. Undefined means that the states are not available, and the
   * template then shows the load status.
   */
  protected readonly states = computed(() => {
    if (!this.sorlaHash()) return this.moduleStates();
    // Reading the value of a resource that failed throws, so hasValue is asked first.
    return this.stored.hasValue() ? this.stored.value() : undefined;
  });

  protected toggle(states: FeatureToggles, module: ModuleToggleKey): void {
    const hash = this.sorlaHash();
    const isOn = !states[module];
    const requirement = REQUIREMENTS[module];
    // A requirement matters only when switching on. The press then changes nothing and the user is
    // told which condition is missing. Switching off is not held back here.
    if (isOn && requirement && !states[requirement.module]) {
      this.snackBar.open({ type: 'warning', message: requirement.text });
    } else if (!hash) {
      // The switches returned by switchModule come last, so they replace the current ones and the
      // others stay as they are.
      this.moduleStates.set({ ...states, ...switchModule(module, isOn) });
    } else {
      void this.save(hash, module, isOn);
    }
  }

  private async save(hash: string, module: ModuleToggleKey, isOn: boolean): Promise<void> {
    const save = async () => {
      const saving = this.service.save(hash, module, isOn);
      // This handler is a side branch that lets the loss notice see the error and reload if
      // needed. The same error still reaches the await below, so the runner can show its message.
      saving.catch(this.noticeLoss);
      const saved = await saving;
      // The page can move on to another Sorla while the request runs. The result is then dropped,
      // or it would appear as the states of the wrong Sorla.
      if (hash === this.sorlaHash()) this.stored.set(saved);
    };
    // Marks the module before the request starts, so its button shows the loading state at once.
    this.saving.update(modules => [...modules, module]);
    await this.calls.run(save, { failed: texts.SAVE_ERROR });
    // Removes only this module, since others may still be saving. If A and B are saving and A
    // finishes, B stays in the list.
    this.saving.update(modules => modules.filter(one => one !== module));
  }
}
