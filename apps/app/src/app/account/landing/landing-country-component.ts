import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { AppCountry } from '#app/core/config/app-country.ts';
import { AppCountryService } from '#app/core/config/app-country-service.ts';
import { AccountMessages } from './account-messages.ts';
import { LandingFormComponent } from './landing-form-component.ts';

/** Lets people choose the region in which they have their account. */
@Component({
  selector: 'sl-landing-country',
  imports: [LandingFormComponent, ToggleGroupComponent],
  template: `
    <sl-landing-form
      canGoBack
      [heading]="messages.COUNTRY_TITLE"
      [hint]="messages.COUNTRY_HINT"
      [disabled]="!country()"
      [action]="choose"
    >
      <sl-toggle-group [label]="messages.COUNTRY_HINT" [options]="countries" [(value)]="country" />
    </sl-landing-form>
  `,
})
export default class LandingCountryComponent {
  private readonly appCountry = inject(AppCountryService);
  private readonly router = inject(Router);
  /** The page to go on to, in base64. */
  private readonly redirect = inject(ActivatedRoute).snapshot.queryParamMap.get('redirect') ?? '';

  protected readonly messages = AccountMessages;
  protected readonly countries = Object.values(AppCountry).map(value => ({
    value,
    label: AccountMessages[value],
  }));
  protected readonly country = signal<unknown>(null);

  protected readonly choose = async (): Promise<undefined> => {
    this.appCountry.setAppCountry(this.country() as AppCountry);
    await this.router.navigateByUrl(pageOf(this.redirect));
  };
}

/** Accepts only pages of this application, since anybody can make a link to this one. */
function pageOf(redirect: string): string {
  try {
    const { origin, pathname, search } = new URL(atob(redirect), location.origin);
    if (redirect && origin === location.origin) return pathname + search;
  } catch {
    // The text isn't valid base64.
  }
  return '/landing';
}
