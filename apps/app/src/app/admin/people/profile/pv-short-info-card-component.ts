/*
 * Shows the person handed in by the profile's frame and, beside them, whatever content the parent
 * projects.
 */
import { Component, input } from '@angular/core';
import { injectShowStudentId } from '#app/shared/people-data/inject-show-student-id.ts';
import { ToolsPersonComponent } from '#app/tools/dashboard/tools-person-component.ts';
import type { ProfilePerson } from './people-view-profile-service.ts';

/** The card above a profile's tabs. The dashboard's own header takes its place there. */
@Component({
  selector: 'sl-pv-short-info-card',
  imports: [ToolsPersonComponent],
  template: `
    <sl-tools-person [person]="person()" [hideIdNumber]="!showsIdNumber()" />
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 1rem;
      padding: 1.25rem;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-card);
    }
    @media (width < 960px) {
      :host {
        padding: 1rem;
      }
    }
  `,
})
export class PvShortInfoCardComponent {
  /**
   * Required, so reading it before it is bound throws. The frame creates the card only once a
   * person is loaded.
   */
  readonly person = input.required<ProfilePerson>();

  /**
   * The template negates this, because the inner component asks whether to hide the number.
   */
  protected readonly showsIdNumber = injectShowStudentId();
}
