import { Component, inject, input, signal } from '@angular/core';
import type { Permission } from '#domain/role';
import { SystemAlertSnackBarService } from '#ui/alert';
import { SlBtnComponent } from '#ui/button';
import { ToggleGroupComponent } from '#ui/toggle-group';
import { PermissionOverridesMessages } from './permission-overrides-messages.ts';
import type { PersonPermissionOverrides } from './person-permission-overrides.ts';

interface PermissionOverrideOption {
  readonly permission: Permission;
  readonly label: string;
}

/** A person's own permissions. Each choice is saved at once; one that is refused goes back. */
@Component({
  selector: 'sl-person-permission-overrides-form',
  imports: [SlBtnComponent, ToggleGroupComponent],
  template: `
    @if (permissionOverrides().status() === 'failed') {
      <p role="alert">
        {{ messages.LOAD_ERROR }}
        <sl-btn variant="text" size="small" (pressed)="permissionOverrides().reload()">
          {{ messages.TRY_AGAIN }}
        </sl-btn>
      </p>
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
  private readonly snackBar = inject(SystemAlertSnackBarService);

  readonly permissionOverrides = input.required<PersonPermissionOverrides>();
  readonly options = input.required<readonly PermissionOverrideOption[]>();

  protected readonly messages = PermissionOverridesMessages;
  protected readonly choices = [
    { label: PermissionOverridesMessages.DEFAULT, value: undefined },
    { label: PermissionOverridesMessages.ENABLED, value: true },
    { label: PermissionOverridesMessages.DISABLED, value: false },
  ];
  /** One at a time. */
  protected readonly isWriting = signal(false);
  /** The choices are drawn anew after a refusal, for they show what was pressed. */
  protected readonly attempts = signal(0);

  protected async onRadioGroupChange(
    value: boolean | undefined,
    { permission }: PermissionOverrideOption,
  ): Promise<void> {
    this.isWriting.set(true);
    try {
      const overrides = this.permissionOverrides();
      await (value === undefined ? overrides.unset(permission) : overrides.set(permission, value));
    } catch (error) {
      console.error(error);
      this.snackBar.error(PermissionOverridesMessages.SAVE_ERROR);
      this.attempts.update(count => count + 1);
    } finally {
      this.isWriting.set(false);
    }
  }
}
