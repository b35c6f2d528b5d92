/*
 * Checks what the app analytics learn about a person and their school, by catching the argument of
 * `identify` on a fake port. The tests vary the role, the environment and the name of the school.
 * They make sure that personal data appears only for staff, and only in the user part of the
 * identity.
 */
import { TestBed } from '@angular/core/testing';
import { create } from '@bufbuild/protobuf';
import { expect, it, vi } from 'vitest';
import type { AuthPerson } from '#domain/person/person-minimal.ts';
import type { SorlaMinimal } from '#domain/sorla/sorla-minimal.ts';
import { SorlaFeatureToggleSchema } from '#generated/sorla';
import { AppAnalyticsPort } from '#platform/analytics/app-analytics-port.ts';
import { ENVIRONMENT_CONFIG } from '#app/core/config/environment-config.ts';
import { AppAnalyticsService } from './app-analytics-service.ts';

/**
 * The hash is longer than seven characters, so that the shortened form in the user ID can be told
 * from the whole. Both `sisSettings` are true here, so that a test can see whether they or the
 * separately passed settings are used.
 */
const sorla: SorlaMinimal = {
  hash: 'abcdef123',
  name: 'Maple Ridge',
  logo: '',
  sorlaType: 'SORLA',
  settings: {},
  featureToggle: create(SorlaFeatureToggleSchema, { checkinEnabled: true }),
  sisSettings: { updateExisting: true, archiveMissing: true },
};

async function identify(badgeRoleName: string, environment = 'live', name = sorla.name) {
  const port = { identify: vi.fn<AppAnalyticsPort['identify']>() };
  TestBed.configureTestingModule({
    providers: [
      { provide: AppAnalyticsPort, useValue: port },
      { provide: ENVIRONMENT_CONFIG, useValue: { environment } },
    ],
  });
  // Each value is distinctive enough to be searched for in the serialized identity.
  const person = { hash: 'h1', firstName: 'Kofi', lastName: 'Mensah', email: 'kofi@maple.test' };
  await TestBed.inject(AppAnalyticsService).identifyUser(
    { ...person, badgeRoleName } as AuthPerson,
    { ...sorla, name },
    { updateExisting: false, archiveMissing: true },
  );
  // Undefined if the port was never called, which is how a test sees that nobody was identified.
  return port.identify.mock.lastCall?.[0];
}

it.each(['Student', 'Student Leader', 'Read-Only', 'Parent', 'Scholar'])(
  'never names a %s',
  async role => {
    vi.spyOn(console, 'warn').mockReturnValue();
    const identity = await identify(role);
    // The ID is made of the first seven characters of the school's hash and the role: `abcdef123`
    // and Parent give `abcdef1-Parent`. Everyone with that role in the school shares it.
    expect(identity?.user.userId).toBe(`abcdef1-${role}`);
    expect(JSON.stringify(identity)).not.toMatch(/Kofi|Mensah|kofi|h1/);
  },
);

it('names staff in their own record only, and reports a switch that is off as off', async () => {
  const identity = await identify('Owner');
  expect(identity?.user).toMatchObject({ userId: 'h1', email: 'kofi@maple.test' });
  // `updateExisting` is false because the passed settings win over those in `sorla`.
  // `hallPassEnabled` was never set in the toggles, and must still be reported as false instead of
  // being left out.
  expect(identity?.company).toMatchObject({
    sisUpdateExistingUsers: false,
    sisArchiveMissingUsers: true,
    checkinEnabled: true,
    hallPassEnabled: false,
  });
  // Protobuf messages carry their type name as a property. Copying the toggles as a whole would
  // take it along.
  expect(identity?.company).not.toHaveProperty('$typeName');
  expect(JSON.stringify(identity?.company)).not.toMatch(/Kofi|kofi/);
});

it('leaves test schools out on stage alone', async () => {
  expect(await identify('Teacher', 'stage', 'E2E-Oak')).toBeUndefined();
  // The `TestBed` can't be configured again after something has been injected, so it has to be
  // reset between the two calls.
  TestBed.resetTestingModule();
  expect(await identify('Teacher', 'live', 'E2E-Oak')).toBeDefined();
});
