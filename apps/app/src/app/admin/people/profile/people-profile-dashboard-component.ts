import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { Router } from '@angular/router';
import { HasPermissionPipe } from '#app/session/has-permission-pipe.ts';
import { injectShowStudentId } from '#app/shared/people-data/inject-show-student-id.ts';

import { PersonToolsDashboardComponent } from '#app/tools/dashboard/person-tools-dashboard-component.ts';
import { roleFromType } from '#domain/role-catalogue/role-from-type.ts';
import { toolTypeOf } from '#domain/tools/tool-type.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCanEditPerson } from '../can-edit-person.ts';
import { personFormLink } from '../people-route.ts';
import { PeopleProfileMessages } from './people-profile-messages.ts';
import { PeopleViewProfileService } from './people-view-profile-service.ts';

/**
 * The first tab of a profile: the person's dashboard, and the contact data of the person and their
 * parents.
 */
@Component({
  selector: 'sl-people-profile-dashboard',
  imports: [HasPermissionPipe, NgTemplateOutlet, PersonToolsDashboardComponent, SlBtnComponent],
  template: `
    @if (profile.person(); as person) {
      <sl-person-dashboard [toolType]="toolType()" [hideIdNumber]="!showsIdNumber()">
        @if (('SORLA_PEOPLE_MANAGE' | hasPermission) && canEditPerson(person.role)) {
          <sl-btn variant="outlined" icon="sl-edit" (pressed)="edit(person.hash)">
            {{ messages.EDIT }}
          </sl-btn>
        }
        @if (person.email || person.parentEmail.length) {
          <dl contact>
            @if (person.email; as email) {
              <dt>{{ messages.EMAIL }}</dt>
              <dd>
                <ng-container *ngTemplateOutlet="link; context: { $implicit: email }" />
              </dd>
            }
            @if (person.parentEmail.length) {
              <dt>{{ messages.PARENT_EMAIL }}</dt>
              @for (email of person.parentEmail; track email) {
                <dd>
                  <ng-container *ngTemplateOutlet="link; context: { $implicit: email }" />
                </dd>
              }
            }
          </dl>
        }
      </sl-person-dashboard>
    }
    <!-- A long address breaks before its "@". -->
    <ng-template #link let-email>
      @let at = email.lastIndexOf('@');
      <a [href]="'mailto:' + email">{{ email.slice(0, at) }}<wbr />{{ email.slice(at) }}</a>
    </ng-template>
  `,
  styles: `
    dl {
      display: grid;
      grid-template-columns: auto 1fr;
      gap: 0.5rem 1.5rem;
      margin: 0;
      padding: 1.25rem;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-card);
    }
    dt {
      color: var(--sl-text-muted);
    }
    dd {
      grid-column: 2;
      margin: 0;
      overflow-wrap: anywhere;
    }
  `,
})
export class PeopleProfileDashboardComponent {
  private readonly router = inject(Router);
  protected readonly profile = inject(PeopleViewProfileService);
  /**
   * Called in the template with the role of the person shown, not that of the user.
   */
  protected readonly canEditPerson = injectCanEditPerson();
  protected readonly messages = PeopleProfileMessages;
  /**
   * Inverted in the template, where the dashboard asks whether to hide the number.
   */
  protected readonly showsIdNumber = injectShowStudentId();

  protected readonly toolType = computed(() => {
    const { permissions } = roleFromType(this.profile.person()!.role);
    return toolTypeOf(permission => permissions.includes(permission));
  });

  /**
   * Opens the form through the router, which hands the hash to it. The result of the navigation is
   * not awaited.
   */
  protected edit(personHash: string): void {
    void this.router.navigate(personFormLink(personHash));
  }
}
