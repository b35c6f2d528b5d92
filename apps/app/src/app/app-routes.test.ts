/*
 * Walks the route tree, lazy branches included, and lists the paths of restricted routes that lack
 * a known guard.
 */
import { TestBed } from '@angular/core/testing';
import type { Route, Routes } from '@angular/router';
import { expect, it } from 'vitest';
import { accessRestrictionsGuard } from '#app/session/access-restrictions-guard.ts';
import { groupMemberGuard } from '#app/shared/group-data/group-member-guard.ts';
import { APP_ROUTES } from './app-routes.ts';

/** All routes with their full paths, including those that are loaded lazily. */
async function flatten(routes: Routes, parent = ''): Promise<{ path: string; route: Route }[]> {
  // A `loadChildren` function may call `inject()`, as the one of the frame does, so it has to run
  // in an injection context.
  const branches = routes.map(async route => {
    const path = `${parent}/${route.path}`;
    const loaded = await TestBed.runInInjectionContext(() => route.loadChildren?.());
    const lazy = (loaded && 'default' in loaded ? loaded.default : loaded) as Routes | undefined;
    return [{ path, route }, ...(await flatten(route.children ?? lazy ?? [], path))];
  });
  return (await Promise.all(branches)).flat();
}

it('guards every route that has access restrictions', async () => {
  const restricted = (await flatten(APP_ROUTES)).filter(
    ({ route }) => route.data?.['accessRestrictions'],
  );
  // The tabs of a group wait until the groups have loaded.
  const guards = [accessRestrictionsGuard, groupMemberGuard];
  // Only the route's own `canActivate` counts. A guard on a parent doesn't.
  const unguarded = restricted.filter(
    ({ route }) => !guards.some(guard => route.canActivate?.includes(guard)),
  );
  // Proves that the walk reaches lazy routes. With nothing found, the next check would pass for no
  // reason.
  expect(restricted.map(({ path }) => path)).toContainEqual(expect.stringMatching(/rostering$/));
  expect(unguarded.map(({ path }) => path)).toEqual([]);
});
