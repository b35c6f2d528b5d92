/*
 * Checks which fields the details form sends after the profile was reloaded or an answer was lost.
 * Both tests open the form with a mocked service, type a name, press the submit button and look at
 * what updateSorlaProfile was called with.
 */
import { TestBed } from '@angular/core/testing';
import { Code, ConnectError } from '@connectrpc/connect';
import { expect, it, vi } from 'vitest';
import { GrpcError } from '#wire/client/grpc-error.ts';
import { ENVIRONMENT_CONFIG } from '#app/core/config/environment-config.ts';
import { SorlaDetailsFormComponent } from './sorla-details-form-component.ts';
import { SorlaProfileService } from './sorla-profile-service.ts';

/**
 * Renders the form and waits until the loaded values are in its fields. The mocked update succeeds
 * unless a test sets another answer for the next call.
 */
async function openForm() {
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
  const element = fixture.nativeElement as HTMLElement;
  const button = element.querySelector<HTMLButtonElement>('[type=submit]')!;
  // Setting the value fires no event, so the input event is dispatched by hand. The wait before
  // the click lets the button become enabled, because a disabled button ignores clicks.
  const rename = async (text: string) => {
    const name = element.querySelector<HTMLInputElement>('sl-form-text-input input')!;
    name.value = text;
    name.dispatchEvent(new Event('input'));
    await fixture.whenStable();
    button.click();
    await fixture.whenStable();
  };
  return { fixture, profile, button, rename, updateSorlaProfile };
}

it('sends only what the user has changed, though the profile was reloaded meanwhile', async () => {
  const { fixture, profile, button, rename, updateSorlaProfile } = await openForm();
  // A colleague has moved the school.
  fixture.componentRef.setInput('profile', { ...profile, placeId: 'oak-street' });
  await fixture.whenStable();
  // The fields still hold elm-street, and the reload doesn't count as a change.
  expect(button.disabled).toBe(true);
  await rename('Maple High');
  await vi.waitFor(() => expect(updateSorlaProfile).toHaveBeenCalledWith({ name: 'Maple High' }));
});

it('sends a name that was changed back after the answer to the first change was lost', async () => {
  const { rename, updateSorlaProfile } = await openForm();
  // After an exceeded deadline, nobody knows whether the backend has stored the name.
  const lost = new GrpcError(new ConnectError('', Code.DeadlineExceeded));
  updateSorlaProfile.mockRejectedValueOnce(lost);
  await rename('Mable');
  // Maple is the loaded name, but the backend may hold Mable by now, so Maple has to be sent.
  await rename('Maple');
  await vi.waitFor(() => expect(updateSorlaProfile).toHaveBeenLastCalledWith({ name: 'Maple' }));
});
