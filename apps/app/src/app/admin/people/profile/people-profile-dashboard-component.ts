import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { SlBtnComponent } from '#ui/button';
import { HasPermissionPipe } from '#app/session';
import { injectCanEditPerson } from '../can-edit-person.ts';
import { personFormLink } from '../people-route.ts';
import { PeopleProfileMessages } from './people-profile-messages.ts';
import { PeopleViewProfileService } from './people-view-profile-service.ts';
import { PvShortInfoCardComponent } from './pv-short-info-card-component.ts';
import { PvpScheduleBlockComponent } from './pvp-schedule-block-component.ts';

/** The first tab of a profile: who it is, and how to reach them and their parents. */
@Component({
  selector: 'sl-people-profile-dashboard',
  imports: [HasPermissionPipe, PvShortInfoCardComponent, PvpScheduleBlockComponent, SlBtnComponent],
  template: `
    @if (profile.person(); as person) {
      <sl-pv-short-info-card [person]="person">
        @if (('SORLA_PEOPLE_MANAGE' | hasPermission) && canEditPerson(person.role)) {
          <sl-btn variant="outlined" icon="sl-edit" (pressed)="edit(person.hash)">
            {{ messages.EDIT }}
          </sl-btn>
        }
      </sl-pv-short-info-card>
      @if (person.email || person.parentEmail.length) {
        <dl>
          @if (person.email; as email) {
            <dt>{{ messages.EMAIL }}</dt>
            <dd>
              <a [href]="'mailto:' + email">{{ email }}</a>
            </dd>
          }
          @if (person.parentEmail.length) {
            <dt>{{ messages.PARENT_EMAIL }}</dt>
            @for (email of person.parentEmail; track email) {
              <dd>
                <a [href]="'mailto:' + email">{{ email }}</a>
              </dd>
            }
          }
        </dl>
      }
      @defer (on immediate) {
        <sl-pvp-schedule-block [hash]="person.hash" />
      }
    }
  `,
  styles: `
    dl {
      display: grid;
      grid-template-columns: auto 1fr;
      gap: 0.5rem 1.5rem;
      margin: 1rem 0 0;
      padding: 1.25rem 1.5rem;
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
  protected readonly canEditPerson = injectCanEditPerson();
  protected readonly messages = PeopleProfileMessages;

  protected edit(personHash: string): void {
    void this.router.navigate(personFormLink(personHash));
  }
}
