import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { ENVIRONMENT_CONFIG } from '#app/core/config/environment-config.ts';
import { SorlaDetailsFormComponent } from './sorla-details-form-component.ts';
import { SorlaProfileService } from './sorla-profile-service.ts';

it('sends only what the user has changed, though the profile was reloaded meanwhile', async () => {
  const updateSorlaProfile = vi.fn().mockResolvedValue(undefined);
  TestBed.configureTestingModule({
    providers: [
      { provide: ENVIRONMENT_CONFIG, useValue: {} },
      { provide: SorlaProfileService, useValue: { updateSorlaProfile } },
    ],
  });
  const fixture = TestBed.createComponent(SorlaDetailsFormComponent);
  const profile = { name: 'Maple', placeId: 'elm-street', logoUrl: '' };
  fixture.componentRef.setInput('profile', profile);
  await fixture.whenStable();
  // A colleague has moved the school.
  fixture.componentRef.setInput('profile', { ...profile, placeId: 'oak-street' });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const button = element.querySelector<HTMLButtonElement>('[type=submit]')!;
  expect(button.disabled).toBe(true);
  const name = element.querySelector<HTMLInputElement>('sl-form-text-input input')!;
  name.value = 'Maple High';
  name.dispatchEvent(new Event('input'));
  await fixture.whenStable();
  button.click();
  await vi.waitFor(() => expect(updateSorlaProfile).toHaveBeenCalledWith({ name: 'Maple High' }));
});
