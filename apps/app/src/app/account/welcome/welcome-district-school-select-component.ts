import { DialogRef } from '@angular/cdk/dialog';
import { Component, computed, inject } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { LayerTitleDirective } from '#ui/layer/layer-title-directive.ts';
import { SlStepIndicatorComponent } from '#ui/steps/sl-step-indicator-component.ts';
import { DefaultParentGroupPickerComponent } from '#app/community/groups/components/default-parent-group-picker-component.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { SchoolSelectMessages } from './welcome-messages.ts';

/** Asks a new user of a district which schools they belong to. */
@Component({
  selector: 'sl-welcome-district-school-select',
  imports: [
    LayerTitleDirective,
    DefaultParentGroupPickerComponent,
    SlBtnComponent,
    SlStepIndicatorComponent,
  ],
  template: `
    <h1 slLayerTitle class="header-lg">
      {{ isParent() ? messages.TITLE_PARENT : messages.TITLE }}
    </h1>
    <div class="schools"><sl-default-parent-group-picker noSuccessInterstitial /></div>
    <footer>
      <sl-btn size="large" wide [disabled]="!isDone()" (pressed)="done()">{{
        messages.DONE
      }}</sl-btn>
      @if (seesAllSchools()) {
        <p>{{ messages.ALL_SCHOOLS_NOTE }}</p>
      }
      <sl-step-indicator [stepCount]="4" [activeStep]="4" />
    </footer>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-rows: auto minmax(0, 1fr) auto;
      width: 44rem;
      max-width: calc(100vw - 2rem);
      max-height: calc(100dvh - 2rem);
    }
    h1 {
      margin: 0;
      padding: 1.5rem 1.5rem 1rem;
    }
    .schools {
      min-height: min(12rem, 40dvh);
      padding: 0 1.5rem;
      overflow: auto;
    }
    footer {
      display: grid;
      gap: 0.75rem;
      padding: 1rem 1.5rem 1.5rem;
    }
    p {
      margin: 0;
      color: var(--sl-text-muted);
      text-align: center;
    }
  `,
})
export class WelcomeDistrictSchoolSelectComponent {
  private readonly groups = inject(GroupsFacade);
  private readonly layer = inject<DialogRef>(DialogRef);
  private readonly permissions = inject(PermissionsService);

  protected readonly messages = SchoolSelectMessages;
  protected readonly isParent = computed(() =>
    this.permissions.hasPermission(Permission.IS_PARENT),
  );
  protected readonly seesAllSchools = computed(() =>
    this.permissions.hasPermission(Permission.GROUP_ALLOW_ANY_PARENT_GROUP),
  );
  /** If there are no schools to choose from, the person can continue without one. */
  protected readonly isDone = computed(
    () =>
      !!this.groups.error() ||
      (this.groups.getGroupsLoaded() && !this.groups.getParentGroups().length) ||
      this.groups.getMyParentGroups().some(({ rank }) => rank !== 'LOADING'),
  );

  protected done(): void {
    this.layer.close();
  }
}
