import { TestBed } from '@angular/core/testing';
import type { Interceptor } from '@connectrpc/connect';
import { provideState, provideStore } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import type { SorlaMinimal } from '#domain/sorla/sorla-minimal.ts';
import { KeyValueStore } from '#platform/storage/key-value-store.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { peopleManager } from '#local-platform/people/people-manager.ts';
import { sorlaRoles } from '#local-platform/roles/sorla-roles.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { sorlaFeature } from '#app/session/sorla-store.ts';
import { RolesService } from './roles-service.ts';

function rolesFor(caller: string, ...interceptors: Interceptor[]): RolesService {
  const { transport } = testPlatform([peopleManager, sorlaRoles], { caller, interceptors });
  TestBed.configureTestingModule({
    providers: [
      provideStore(),
      provideState(sorlaFeature),
      { provide: GRPC_TRANSPORT, useValue: transport },
      { provide: KeyValueStore, useValue: { set: () => Promise.resolve() } },
    ],
  });
  return TestBed.inject(RolesService);
}

const open = (hash: string) =>
  TestBed.inject(SorlaFacade).setSorlaSettings({ hash } as SorlaMinimal);

const typesOf = (roles: readonly { readonly roleType: string }[]) =>
  roles.map(({ roleType }) => roleType);

it('waits for the roles before it answers a form', async () => {
  const roles = rolesFor('clara-whitlock');
  const answers = Promise.all([
    roles.formShouldShowGrade('STUDENT'),
    roles.formShouldShowGrade('PARENT'),
    roles.formShouldShowGrade('CHEF'),
  ]);
  await open('maple-ridge');
  expect(await answers).toEqual([true, false, false]);

  void open('another');
  expect(await roles.formShouldShowGrade('STUDENT')).toBe(true);
});

it('follows a right that is given, once the backend has agreed', async () => {
  // A role without any right may have no settings.
  const roles = rolesFor('helen-marchetti', next => async request => {
    const response = await next(request);
    if (!response.stream && 'settings' in response.message)
      Reflect.deleteProperty(response.message.settings as object, 'PARENT');
    return response;
  });
  await open('maple-ridge');
  await vi.waitFor(() => expect(roles.roles()).not.toEqual([]));
  expect(typesOf(roles.feedPermitableRoles())).not.toContain('PARENT');
  const saved = roles.setFeedPermittableRole('PARENT', true);
  expect(typesOf(roles.feedPermitableRoles())).not.toContain('PARENT');
  await saved;
  expect(typesOf(roles.feedPermitableRoles())).toContain('PARENT');
});

it('tells a failure from a Sorla without roles, and tries again for a form', async () => {
  let isOffline = true;
  const roles = rolesFor(
    'clara-whitlock',
    next => request =>
      isOffline ? Promise.reject(new TypeError('Failed to fetch')) : next(request),
  );
  await open('maple-ridge');
  await vi.waitFor(() => expect(roles.error()).toBeDefined());
  expect(roles.roles()).toEqual([]);
  await expect(roles.formShouldShowStudentId('STUDENT')).rejects.toThrow();

  isOffline = false;
  expect(await roles.formShouldShowStudentId('STUDENT')).toBe(true);
});
