import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store, provideState, provideStore } from '@ngrx/store';
import { beforeEach, expect, it } from 'vitest';
import { Permission } from '#domain/role/permission.ts';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import type { IdTokenClaims } from '#domain/token/id-token-claims.ts';
import { AuthActions, authFeature } from './auth-store.ts';
import { HasPermissionPipe } from './has-permission-pipe.ts';
import { PermissionsService } from './permissions-service.ts';

const { HALL_PASS_CREATE, HALL_PASS_MANAGE, POINTS_MANAGE } = Permission;

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [provideStore(), provideState(authFeature)] });
});

const person = { personHash: 'clara', displayName: 'Clara Whitlock' };

function grant(...perms: NonNullable<IdTokenClaims['perms']>): void {
  const sorla = { person, perms, role: SorlaRoleType.TEACHER };
  TestBed.inject(Store).dispatch(AuthActions.updatedAuthToken({ sorla }));
}

it.each([
  [undefined, true],
  [{ only: [] }, true],
  [{ only: [HALL_PASS_CREATE, HALL_PASS_MANAGE] }, true],
  [{ only: [HALL_PASS_CREATE, POINTS_MANAGE] }, false],
  [{ atLeastOne: [] }, true],
  [{ atLeastOne: [POINTS_MANAGE, HALL_PASS_CREATE] }, true],
  [{ atLeastOne: [POINTS_MANAGE] }, false],
  [{ only: [POINTS_MANAGE], atLeastOne: [HALL_PASS_CREATE] }, false],
])('answers the rule %j with %s', (rule, answer) => {
  grant(HALL_PASS_CREATE, 'HALL_PASS_MANAGE');
  expect(TestBed.inject(PermissionsService).hasTabRoutePermissions(rule)).toBe(answer);
});

it.each([
  ['clara', {}, true],
  ['clara', { perms: null }, true],
  ['dele', {}, false],
])('after a token of %s with %j, the former permissions hold: %s', (personHash, claims, isKept) => {
  grant(HALL_PASS_MANAGE);
  const sorla = { person: { ...person, personHash }, ...claims, role: SorlaRoleType.TEACHER };
  TestBed.inject(Store).dispatch(AuthActions.updatedAuthToken({ sorla }));
  expect(TestBed.inject(PermissionsService).hasPermission(HALL_PASS_MANAGE)).toBe(isKept);
});

@Component({
  imports: [HasPermissionPipe],
  template: `@if (['HALL_PASS_CREATE', 'HALL_PASS_MANAGE'] | hasPermission) {
      yes
    } @else {
      no
    }`,
})
class GuardedComponent {}

it('follows what is granted, and ends with the session', async () => {
  const view = TestBed.createComponent(GuardedComponent);
  const shown = async () => {
    await view.whenStable();
    return (view.nativeElement as HTMLElement).textContent.trim();
  };
  expect(await shown()).toBe('no');
  grant(HALL_PASS_CREATE, HALL_PASS_MANAGE);
  expect(await shown()).toBe('yes');
  grant(HALL_PASS_MANAGE);
  expect(await shown()).toBe('no');
  grant(HALL_PASS_MANAGE, HALL_PASS_CREATE);
  TestBed.inject(Store).dispatch(AuthActions.cleared());
  expect(await shown()).toBe('no');
});

it('grants nothing under a name that is no permission', () => {
  grant(HALL_PASS_CREATE);
  const pipe = TestBed.runInInjectionContext(() => new HasPermissionPipe());
  expect(pipe.transform(['HALL_PASS_CRAETE'] as never)).toBe(false);
});
