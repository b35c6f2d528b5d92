import { createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { StatusCode } from '#generated/common';
import { LoginManager } from '#generated/services/login_manager';
import { PeopleManager } from '#generated/services/people_manager';
import { loadServices } from '../load-services.ts';
import { DEMO_PASSWORD } from '../session/accounts.ts';
import { testPlatform } from '../test-platform.ts';

const services = await loadServices();
const [ROBIN, COLLEAGUE] = ['robin-vale', 'helen-marchetti'] as const;
type People = ReturnType<typeof createClient<typeof PeopleManager>>;

it.each<[string, string | undefined, (people: People) => Promise<unknown>]>([
  ['is archived', undefined, ({ archivePeople }) => archivePeople({ hash: [ROBIN] })],
  [
    'becomes a teacher',
    'TEACHER',
    ({ updatePeople }) =>
      updatePeople({
        people: [{ personHash: { value: ROBIN }, accountRoleType: { newString: 'TEACHER' } }],
      }),
  ],
])(
  'closes the Sorlas that a super administrator has opened when they are %s',
  async (...[, role, end]) => {
    const { school, transport, transportFor } = testPlatform(services, { caller: ROBIN });
    const { people, region } = school;
    people.set(COLLEAGUE, { ...people.get(COLLEAGUE)!, role: 'SUPERADMIN' });
    const other = region.schools.find(one => !one.people.has(ROBIN))!;
    const open = (sorlaHash: string) =>
      createClient(PeopleManager, transport).openSorla({ sorlaHash });
    expect((await open(other.hash)).status).toBe(StatusCode.OK);
    expect((await open(school.hash)).status).toBe(StatusCode.OK);

    await end(createClient(PeopleManager, transportFor(COLLEAGUE)));
    expect(other.people.get(ROBIN)!.isArchived).toBe(true);
    const credentials = { email: people.get(ROBIN)!.email, password: DEMO_PASSWORD };
    const answer = await createClient(LoginManager, transport).login(credentials);
    expect(answer.accountRoleType || undefined).toBe(role);
    expect((await open(other.hash).catch(() => undefined))?.status).not.toBe(StatusCode.OK);
  },
);
