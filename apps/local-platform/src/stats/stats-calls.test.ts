import { Code, createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { SorlaManager } from '#generated/services/sorla_manager';
import { SorlaReportType } from '#generated/sorla_report';
import { SCHOOL_MORNING } from '../clock.ts';
import { loadServices } from '../load-services.ts';
import { sorlaRecord } from '../sorla/sorla-record.ts';
import { testPlatform } from '../test-platform.ts';

const services = await loadServices();

function signIn(caller: string) {
  const { school, transport } = testPlatform(services, { caller, now: SCHOOL_MORNING });
  return { school, client: createClient(SorlaManager, transport) };
}

it("sums up a district's Sorlas for a super administrator", async () => {
  const { school, client } = signIn('robin-vale');
  const district = sorlaRecord(school).district!;
  const members = school.region.schools.filter(one => sorlaRecord(one).district === district);
  const counts = await Promise.all(
    members.map(async ({ hash: sorlaHash }) => {
      const { hallPassCount } = await client.getSorlaReportSummary({ sorlaHash });
      return hallPassCount;
    }),
  );
  expect(counts.filter(count => count > 0).length).toBeGreaterThan(1);
  const sum = counts.reduce((total, count) => total + count);

  const filter = { district: district.name };
  expect((await client.getSorlaReportSummary(filter)).hallPassCount).toBe(sum);
  const { data } = await client.getSorlaReport({ ...filter, type: SorlaReportType.HALL_PASS });
  expect(data.reduce((total, { value }) => total + value, 0)).toBe(sum);
});

it('refuses the figures to a teacher', async () => {
  const { client } = signIn('clara-whitlock');
  const refusal = { code: Code.PermissionDenied };
  await expect(client.getSorlaReportSummary({})).rejects.toMatchObject(refusal);
  await expect(client.getSorlaReport({})).rejects.toMatchObject(refusal);
});

it('counts only their own Sorla for an owner, whatever they filter by', async () => {
  const { client } = signIn('helen-marchetti');
  const own = await client.getSorlaReportSummary({});
  expect(own.hallPassCount).toBeGreaterThan(0);
  expect(await client.getSorlaReportSummary({ state: 'TX' })).toEqual(own);
});
