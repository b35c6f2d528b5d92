/*
 * Lets people choose what kind of Sorla to create, and links each choice to the route that starts
 * its flow. Creating the page also clears the deal and the type kept by
 * `ActiveCampaignStageService`, so it has to come before the step that sets the type again.
 */
import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';
import { LegalComponent } from '#app/account/landing/legal-component.ts';
import { ActiveCampaignStageService } from './active-campaign-stage-service.ts';
import { OnboardingMessages } from '../onboarding-messages.ts';

/** The first page for people who want to create a Sorla. */
@Component({
  selector: 'sl-create-sorla-choice',
  imports: [LegalComponent, RouterLink, SlIconComponent, SlPressComponent],
  template: `
    <a slPress class="button icon-secondary medium back" routerLink="/landing">
      <sl-icon iconName="left-arrow-active" />
      <span class="visually-hidden">{{ messages.BACK }}</span>
    </a>
    <h1 class="header-xl">{{ messages.CREATE_TITLE }}</h1>
    <p>{{ messages.CREATE_HINT }}</p>
    <nav>
      @for (choice of choices; track choice.path) {
        <a slPress class="choice" [routerLink]="choice.path">
          <sl-icon [iconName]="choice.icon" />{{ choice.label }}
        </a>
      }
    </nav>
    <sl-legal [lead]="messages.AGREE" />
  `,
  styleUrl: './create-sorla-choice-component.css',
})
export class CreateSorlaChoiceComponent {
  protected readonly messages = OnboardingMessages;
  /**
   * The paths have no leading slash, so the router resolves them relative to the current route.
   * They also serve as the tracking key of the list, and so must differ from each other.
   */
  protected readonly choices = [
    { path: 'teacher', icon: 'sl-homeroom', label: OnboardingMessages.CREATE_TEACHER },
    { path: 'school-admin', icon: 'office', label: OnboardingMessages.CREATE_SCHOOL_ADMIN },
  ];

  /**
   * Reports that are already queued keep the type and deal they started with; the reset affects
   * only later ones.
   */
  constructor() {
    // Each visit is reported as a new deal.
    inject(ActiveCampaignStageService).resetActiveCampaignDealInfo();
  }
}
