/*
 * Tests how join codes are created, looked up, protected and used to create accounts. Most tests
 * call the services through Connect clients, as the person whom `testPlatform` gets as caller,
 * while the test of the seeds calls the functions directly. The services are loaded once for all
 * tests.
 */
import { createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { LandingManager } from '#generated/services/landing_manager';
import { LoginManager } from '#generated/services/login_manager';
import { SorlaManager } from '#generated/services/sorla_manager';
import { loadServices } from '../load-services.ts';
import { seedRegions } from '../seed/seed-regions.ts';
import { testPlatform } from '../test-platform.ts';
import { joinCode, schoolWithCode, withoutJoinCode } from './join-code.ts';

const services = await loadServices();

it('lets nobody join a school by code before its owner has created one', async () => {
  const { school, transport } = testPlatform(services, { caller: 'helen-marchetti' });
  const [landing, sorla] = [
    createClient(LandingManager, transport),
    createClient(SorlaManager, transport),
  ];
  const schoolOf = async (pinOrCode: string) =>
    (await landing.verifyPinOrCode({ pinOrCode })).details.case;
  // The code of the school is now an empty text, as in a newly founded one. The blank input below
  // is trimmed to the same empty text, so it must be refused before codes are compared.
  withoutJoinCode(school);
  expect([await schoolOf('UMRMS'), await schoolOf(' ')]).toEqual([undefined, undefined]);

  const { sorlaJoinCode } = await sorla.createUserSorlaJoinCode({});
  expect(sorlaJoinCode).toMatch(/^U[A-Z]{3}$/);
  // The lower-case input shows that the case of the letters doesn't matter.
  expect(await schoolOf(sorlaJoinCode.toLowerCase())).toBe('code');
  expect(await sorla.readUserSorlaJoinCode({})).toMatchObject({ sorlaJoinCode });
});

it('seeds each school of a region with a code of its own', () => {
  for (const region of seedRegions()) {
    // If two schools of a region had the same code, the lookup would return the first one for
    // both, and the lists would differ.
    const reached = region.schools.map(school => schoolWithCode(region, joinCode(school))?.hash);
    expect(reached).toEqual(region.schools.map(({ hash }) => hash));
  }
});

it('shows the code to those who manage the account only', async () => {
  const { transport } = testPlatform(services, { caller: 'clara-whitlock' });
  await expect(createClient(SorlaManager, transport).readUserSorlaJoinCode({})).rejects.toThrow();
});

it('gives nobody the account of another person, whoever has left in the meantime', async () => {
  const { school, transport } = testPlatform(services, { caller: 'helen-marchetti' });
  const { createAccount } = createClient(LoginManager, transport);
  const join = async (firstName: string) => {
    const { personViewMinimal } = await createAccount({
      choice: { case: 'sorlaInviteCode', value: joinCode(school) },
      email: `${firstName}@mail.example`,
      firstName,
      lastName: 'Quill',
      password: 'Another-Pass-1',
    });
    return personViewMinimal!.personHash;
  };
  const ada = await join('Ada');
  // This catches hashes made from the number of people. With 10 people, Ada would get number 10;
  // after her arrival and this removal there are 10 again, so Ben would get her hash.
  school.people.delete('theo-lindqvist');
  expect(await join('Ben')).not.toBe(ada);
  expect(school.people.get(ada)).toMatchObject({ firstName: 'Ada' });
});
