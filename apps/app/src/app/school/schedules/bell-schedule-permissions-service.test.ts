/*
 * Checks who sees bell times, with the config flag, the settings and the permission replaced by
 * stubs. The first row meets each condition, the next three drop one each, and the last shows that
 * the setting for everybody is enough alone.
 */
import { TestBed } from '@angular/core/testing';
import { expect, test } from 'vitest';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { BellSchedulePermissionsService } from './bell-schedule-permissions-service.ts';

test.each([
  { config: true, setting: true, forAll: false, isOwner: true, expected: true },
  { config: true, setting: true, forAll: false, isOwner: false, expected: false },
  { config: false, setting: true, forAll: false, isOwner: true, expected: false },
  { config: true, setting: false, forAll: false, isOwner: true, expected: false },
  { config: false, setting: false, forAll: true, isOwner: false, expected: true },
])('who sees bell times: %o', ({ config, setting, forAll, isOwner, expected }) => {
  // Every key but the first one answers `forAll`, which stands for the setting for teachers and
  // students.
  const getSetting = (key: string) => (key === 'BELL_SCHEDULE_ENABLE' ? setting : forAll);
  TestBed.configureTestingModule({
    providers: [
      { provide: AppConfigService, useValue: { getValue: () => config } },
      { provide: PermissionsService, useValue: { hasPermission: () => isOwner } },
      { provide: SorlaFacade, useValue: { getSetting } },
    ],
  });
  // The stubs must be registered first, because the service injects its dependencies on creation.
  const service = TestBed.inject(BellSchedulePermissionsService);
  expect(service.isBellScheduleEnabledForCurrentUser()).toBe(expected);
});
