/*
 * Shows one group of three choices per offered permission and writes a choice to the backend as
 * soon as it is pressed. The shown value comes from PersonPermissionOverrides, which changes only
 * after the backend has accepted the write. A refusal therefore leaves the stored value alone, and
 * the form merely has to draw the groups again. It does so with a loop over a single number: when
 * attempts goes from 0 to 1, the tracked item is a new one and the toggle group is rebuilt with
 * the stored value.
 */
import { Component, inject, input, signal } from '@angular/core';
import type { Permission } from '#domain/role/permission.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { SlFailureComponent } from '#ui/load-status/sl-failure-component.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { PermissionOverridesMessages } from './permission-overrides-messages.ts';
import type { PersonPermissionOverrides } from './person-permission-overrides.ts';

/**
 * One row of the form. The permission also identifies the row in the loop, so it may occur only
 * once in the options.
 */
interface PermissionOverrideOption {
  readonly permission: Permission;
  readonly label: string;
}

/** The permissions of one person. Each choice is saved at once, and reverted if it is refused. */
@Component({
  selector: 'sl-person-permission-overrides-form',
  imports: [SlFailureComponent, ToggleGroupComponent],
  template: `
    @if (permissionOverrides().status() === 'failed') {
      <sl-failure
        [error]="permissionOverrides().error()"
        [failed]="messages.LOAD_ERROR"
        (retry)="permissionOverrides().reload()"
      />
    } @else if (permissionOverrides().status() === 'loaded') {
      @for (option of options(); track option.permission) {
        <div>
          <span>{{ option.label }}</span>
          @for (attempt of [attempts()]; track attempt) {
            <sl-toggle-group
              [label]="option.label"
              [options]="choices"
              [disabled]="isWriting()"
              [value]="permissionOverrides().get(option.permission)"
              (valueChange)="onRadioGroupChange($any($event), option)"
            />
          }
        </div>
      }
    }
  `,
  styles: `
    div {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: space-between;
      gap: 0.5rem;
    }
  `,
})
export class PermissionOverridesFormComponent {
  private readonly failures = inject(FailureService);
  private readonly saves = inject(RunningSaves);

  readonly permissionOverrides = input.required<PersonPermissionOverrides>();
  readonly options = input.required<readonly PermissionOverrideOption[]>();

  protected readonly messages = PermissionOverridesMessages;
  /**
   * The value undefined stands for no override, which is what get returns for such a permission.
   * That makes "Default" the selected choice without a special case.
   */
  protected readonly choices = [
    { label: PermissionOverridesMessages.DEFAULT, value: undefined },
    { label: PermissionOverridesMessages.ENABLED, value: true },
    { label: PermissionOverridesMessages.DISABLED, value: false },
  ];
  /** Only one choice is saved at a time. */
  protected readonly isWriting = signal(false);
  /**
   * Counts refusals. The options are rendered again after each, because they would keep showing the
   * pressed one.
   */
  protected readonly attempts = signal(0);

  protected async onRadioGroupChange(
    value: boolean | undefined,
    { permission }: PermissionOverrideOption,
  ): Promise<void> {
    // Disables all the groups, not just the pressed one, until the write has ended.
    this.isWriting.set(true);
    try {
      const overrides = this.permissionOverrides();
      // Compares with undefined because false is a real choice: it stores a denial, whereas
      // undefined removes the override.
      await this.saves.add(
        value === undefined ? overrides.unset(permission) : overrides.set(permission, value),
      );
    } catch (error) {
      this.failures.show(PermissionOverridesMessages.SAVE_ERROR, error);
      // Rebuilds the groups, which puts the pressed one back on the stored value.
      this.attempts.update(count => count + 1);
    } finally {
      // Runs after success and refusal alike, or the form would stay disabled.
      this.isWriting.set(false);
    }
  }
}
