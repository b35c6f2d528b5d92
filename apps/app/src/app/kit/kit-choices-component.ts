import { Component, signal } from '@angular/core';
import { SlBoxSelectComponent } from '#ui/box-select/sl-box-select-component.ts';
import { SlBoxSelectOptionComponent } from '#ui/box-select/sl-box-select-option-component.ts';
import { FormCheckboxComponent } from '#ui/checkbox/form-checkbox-component.ts';
import { MultiSelectRoleComponent } from '#ui/role-select/multi-select-role-component.ts';
import { SlStepIndicatorComponent } from '#ui/steps/sl-step-indicator-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { SlPillCheckboxComponent } from '#ui/toggle/sl-pill-checkbox-component.ts';
import { WeekdayToggleComponent } from '#ui/toggle/weekday-toggle-component.ts';

@Component({
  selector: 'sl-kit-choices',
  imports: [
    FormCheckboxComponent,
    FormToggleComponent,
    MultiSelectRoleComponent,
    SlBoxSelectComponent,
    SlBoxSelectOptionComponent,
    SlPillCheckboxComponent,
    SlStepIndicatorComponent,
    WeekdayToggleComponent,
  ],
  template: `
    <div>
      <sl-form-checkbox [checked]="true">Auto refresh</sl-form-checkbox>
      <sl-form-checkbox>Show notes</sl-form-checkbox>
      <sl-form-checkbox indeterminate>Grade 6 to 8</sl-form-checkbox>
      <sl-form-checkbox disabled>Archived</sl-form-checkbox>
    </div>
    <sl-form-toggle label="Sound" secondaryLabel="When a pass ends" [value]="true" />
    <sl-form-toggle label="Manual end" tooltip="Staff end every pass themselves" />
    <sl-weekday-toggle [initialValue]="['Monday', 'Friday']" />
    <div>
      <sl-pill-checkbox [checked]="true">Art</sl-pill-checkbox>
      <sl-pill-checkbox>Sports</sl-pill-checkbox>
    </div>
    <sl-multi-select-role [roles]="roles" [(selectedRoles)]="chosenRoles" />
    <sl-box-select label="Background" [boxWidth]="112" [boxHeight]="64" [(value)]="background">
      @for (option of backgrounds; track option) {
        <sl-box-select-option [value]="option" [label]="option">
          <img src="landing.svg" alt="" />
        </sl-box-select-option>
      }
    </sl-box-select>
    <sl-step-indicator allowStepClickNavigation [stepCount]="4" [activeStep]="1" />
  `,
  styleUrl: './kit-section.css',
})
export class KitChoicesComponent {
  protected readonly roles = ['Teacher', 'Student'].map(name => ({ name, roleType: name }));
  protected readonly chosenRoles = signal(['Teacher']);
  protected readonly backgrounds = ['Morning', 'Noon', 'Evening'];
  protected readonly background = signal<string | null>('Morning');
}
