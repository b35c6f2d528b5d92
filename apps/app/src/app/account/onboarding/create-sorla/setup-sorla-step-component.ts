/*
 * Asks for a name and a place, which may be a school or a city. The form edits the `sorlaData`
 * signal of `Landing2Service` directly, so there is no step that copies the values, and they are
 * still there when the Sorla is created. The toggle sets `way`, which drives both the kind of
 * place search and the texts of the select field.
 */
import { Component, inject, signal } from '@angular/core';
import { FormField, form, required } from '@angular/forms/signals';
import type { Place } from '#platform/places/places.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { LandingFormComponent } from '#app/account/landing/landing-form-component.ts';
import { PlaceSearchDirective } from '#app/shared/places/place-search-directive.ts';
import { Landing2Service } from '../landing2-service.ts';
import { Landing2StepperComponent } from '../steps/landing2-stepper-component.ts';
import { OnboardingMessages } from '../onboarding-messages.ts';

/**
 * The keys are the values that `way` can take, and the template looks the texts up by them. A new
 * way needs an entry both here and in `ways`.
 */
const WAYS = {
  school: {
    label: OnboardingMessages.PLACE_SCHOOL_LABEL,
    empty: OnboardingMessages.PLACE_SCHOOL_EMPTY,
  },
  city: { label: OnboardingMessages.PLACE_CITY_LABEL, empty: OnboardingMessages.PLACE_CITY_EMPTY },
};

/** Asks for the name and place of the new Sorla. */
@Component({
  selector: 'sl-setup-sorla-step',
  imports: [
    FormField,
    FormSelectComponent,
    FormTextInputComponent,
    LandingFormComponent,
    PlaceSearchDirective,
    ToggleGroupComponent,
  ],
  template: `
    <sl-landing-form
      canGoBack
      [heading]="messages.SORLA_TITLE"
      [button]="messages.FINISH"
      [disabled]="fields().invalid()"
      [action]="next"
    >
      <sl-form-text-input
        autoComplete="off"
        [label]="messages.SORLA_LABEL"
        [hint]="messages.SORLA_HINT"
        [formField]="fields.sorlaName"
      />
      <h2 class="header-sm">{{ messages.PLACE_TITLE }}</h2>
      <sl-toggle-group [label]="messages.PLACE_TITLE" [options]="ways" [(value)]="way" />
      <sl-form-select
        searchable
        [slPlaceSearch]="way()"
        [placeholder]="texts[way()].label"
        [notFoundText]="search.notFoundText() ?? texts[way()].empty"
        [formField]="fields.place"
        (selectionChanged)="nameAfter($event)"
        #search="slPlaceSearch"
      />
    </sl-landing-form>
  `,
})
export class SetupSorlaStepComponent {
  private readonly landing = inject(Landing2Service);
  private readonly stepper = inject(Landing2StepperComponent);

  protected readonly messages = OnboardingMessages;
  protected readonly texts = WAYS;
  protected readonly ways = [
    { label: OnboardingMessages.PLACE_SCHOOL, value: 'school' },
    { label: OnboardingMessages.PLACE_CITY, value: 'city' },
  ];
  /**
   * Belongs to this component, not to the shared data, so the step starts with the school search
   * whenever it is created anew.
   */
  protected readonly way = signal<keyof typeof WAYS>('school');
  /**
   * Both values are required, and the button stays disabled while either is missing.
   */
  protected readonly fields = form(this.landing.sorlaData, path => {
    required(path.sorlaName);
    required(path.place);
  });

  protected readonly next = async (): Promise<undefined> => {
    // Nothing has to be saved first, as the form has already written to the shared signal.
    await this.stepper.nextStep();
  };

  /** A Sorla without a name takes that of the chosen school. */
  protected nameAfter(place: unknown): void {
    const name = this.fields.sorlaName().value;
    // For example, choosing "Oak School" with an empty name field fills in "Oak School". A name
    // that is already there stays, even if another school is chosen later. A city never gives its
    // name, and neither does a cleared selection.
    if (this.way() === 'school' && place && !name()) name.set((place as Place).displayName);
  }
}
