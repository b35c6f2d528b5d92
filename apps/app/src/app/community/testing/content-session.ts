/*
 * Builds the signed-in environment for tests of community content, on top of the local platform
 * instead of a real backend. It registers the providers, starts the session with an interceptor,
 * finds the person's school and logs the person in. Only then does it put spies on the notices and
 * the success dialog. The returned set, list and functions stay live, so a test can change or read
 * them at any point.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Code, ConnectError, type Interceptor } from '@connectrpc/connect';
import { vi } from 'vitest';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlSuccessDialogService } from '#ui/success/sl-success-dialog-service.ts';
import { CONTENT_SERVICES } from '#local-platform/content/testing/content-platform.ts';
import { peopleManager } from '#local-platform/people/people-manager.ts';
import type { PlatformService } from '#local-platform/platform-service.ts';
import { sorlaRoles } from '#local-platform/roles/sorla-roles.ts';
import { ContentKindRegistry } from '../../content-kind-registry.ts';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { testSession } from '#app/session/testing/test-session.ts';
import { CONTENT_KINDS, CONTENT_MENU } from '#app/community/content/content-kind.ts';
import { ContentContextMenuService } from '#app/community/content-menu/content-context-menu-service.ts';

/**
 * Signs in a person in their first school. Calls whose method name is in `failing` lose the connection.
 * `services` are the platform services that the test needs in addition to those for all content.
 */
export async function contentSession(name: string, services: readonly PlatformService[] = []) {
  const failing = new Set<string>();
  const calls: string[] = [];
  // Runs for each request and reads the set at that moment, so a test can switch a failure on and
  // off between two calls. The name is noted before the error is thrown, so `calls` also contains
  // the calls that failed.
  const watch: Interceptor = next => request => {
    calls.push(request.method.localName);
    if (failing.has(request.method.localName)) throw new ConnectError('', Code.Unavailable);
    return next(request);
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: CONTENT_KINDS, useValue: signal(ContentKindRegistry) },
      { provide: CONTENT_MENU, useValue: () => Promise.resolve(ContentContextMenuService) },
    ],
  });
  const { regions, kept } = await testSession(
    [...CONTENT_SERVICES, peopleManager, sorlaRoles, ...services],
    [watch],
  );
  const { schools } = regions.find(({ country }) => country === 'USA')!;
  // Takes the first school of the region that has this person. A name that is in none of them
  // makes the lines below throw.
  const school = schools.find(({ people }) => people.has(name))!;
  // Also returned to the caller, who can use it to sign in another person of the same school.
  const signIn = (person: string) =>
    TestBed.inject(AuthService).login(school.people.get(person)!.email, 'maple');
  await signIn(name);

  // This spy lets the real snack bar open, while the success dialog below is replaced and doesn't
  // open. Notices shown during the sign-in come before the spy and aren't counted.
  const snackBar = vi.spyOn(TestBed.inject(SystemAlertSnackBarService), 'open');
  vi.spyOn(TestBed.inject(SlSuccessDialogService), 'open').mockReturnValue(undefined as never);
  const notices = () => snackBar.mock.calls.map(([{ message }]) => message);
  return { school, kept, failing, calls, notices, signIn };
}
