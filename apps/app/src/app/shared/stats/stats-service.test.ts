import { TestBed } from '@angular/core/testing';
import type { Interceptor } from '@connectrpc/connect';
import { addHours, startOfToday } from 'date-fns';
import { expect, it, vi } from 'vitest';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { testSession } from '#app/session/testing/test-session.ts';
import { statsCalls } from '#local-platform/stats/stats-calls.ts';
import { StatsService } from './stats-service.ts';

async function signIn(email: string) {
  let calls = 0;
  const count: Interceptor = next => request => {
    if (request.method.localName.includes('Stats')) calls++;
    return next(request);
  };
  await testSession([statsCalls], [count]);
  await TestBed.inject(AuthService).login(email, 'maple');
  return { stats: TestBed.inject(StatsService), calls: () => calls };
}

const todayAt = (hour: number) => {
  const time = addHours(startOfToday(), hour);
  return { startDate: time, endDate: time };
};

it('fetches once for each person and each span of days, unless asked to revalidate', async () => {
  const { stats, calls } = await signIn('helen.marchetti@mapleridge.example');
  const morning = await stats.getSorlaStats(todayAt(8));
  expect(morning?.activeUserCount).toBeGreaterThan(0);
  expect(await stats.getSorlaStats(todayAt(15))).toBe(morning);

  for (const hash of ['zuri-kamau', 'mei-tanaka', 'zuri-kamau']) await stats.getStatsForUser(hash);
  expect(calls()).toBe(3);
  await stats.getStatsForUser('zuri-kamau', { revalidate: true });
  expect(calls()).toBe(4);
});

it("rejects a person's failed statistics, and has none for a Sorla's", async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const { stats } = await signIn('theo.lindqvist@mapleridge.example');
  await expect(stats.getStatsForUser('zuri-kamau')).rejects.toThrow('Failed to user stats');
  expect(await stats.getSorlaStats(todayAt(8))).toBeUndefined();
});
