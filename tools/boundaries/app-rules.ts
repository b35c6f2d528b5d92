import { TEST_CODE, findCircularImports, readFolderGraph } from './folder-graph.ts';

const APP = 'apps/app/src/app';

/** The areas, from the top down. An area imports only from itself and from the areas after it. */
const AREAS = 'account admin tools community school shared shell session core'.split(' ');

/** The folders above all areas. Like the files at the top level, they may import any file. */
const WIRING = ['start-up', 'kit'];

/** Areas whose features have an order too, from the top down. Features not named here are free. */
const FEATURE_ORDER = {
  community: [
    'home|moderation|composer|groups|events|challenges|gallery|files|messaging',
    'content-cards|comments|content|event-data|challenge-data',
  ],
  school: ['flex-time', 'checkin', 'behaviors', 'hall-pass', 'points', 'schedules'],
};

const inAreas = (areas: readonly string[]) => `^${APP}/(${areas.join('|')})/`;
const anyArea = `(?:${AREAS.join('|')})`;
const areaRouteTable = String.raw`[^/]+-routes\.ts$`;

/** A folder of an area. The area's own files, such as those of `session`, count as one more. */
const feature = `^${APP}/(${anyArea}/[^/]+(?=/)|${anyArea}(?=/(?!${areaRouteTable})[^/]+$))`;
const filesOf = (name: string) =>
  name.includes('/') ? `^${APP}/${name}/` : `^${APP}/${name}/(?!${areaRouteTable})[^/]+$`;

/**
 * What other features may import: the files directly in an area or a feature's folder, and routes.
 */
const PUBLIC = [
  `^${APP}/[^/]+/[^/]+$`,
  `^${APP}/[^/]+/[^/]+/[^/]+$`,
  `^${APP}/[^/]+/[^/]+/components/[^/]+$`,
  String.raw`-routes\.ts$`,
];

export const appRules = [
  {
    name: 'features-live-in-areas',
    from: { path: `^${APP}/[^/]+/`, pathNot: inAreas([...AREAS, ...WIRING]) },
    to: {},
  },
  ...AREAS.map((area, index) => ({
    name: `${area}-imports-only-downward`,
    from: { path: inAreas([area]), pathNot: TEST_CODE },
    to: { path: `^${APP}/`, pathNot: inAreas(AREAS.slice(index)) },
  })),
  ...Object.entries(FEATURE_ORDER).flatMap(([area, order]) =>
    order.slice(1).map((features, index) => ({
      name: `${area}-features-import-only-downward`,
      from: { path: `^${APP}/${area}/(${features})/`, pathNot: TEST_CODE },
      to: { path: `^${APP}/${area}/(${order.slice(0, index + 1).join('|')})/` },
    })),
  ),
  {
    name: 'features-keep-subfolders-private',
    comment:
      "Other features import only files directly in a feature's folder or in its components/.",
    from: { path: `^${APP}/(${anyArea})/([^/]+)/` },
    to: { path: inAreas(AREAS), pathNot: [`^${APP}/$1/$2/`, ...PUBLIC] },
  },
  {
    name: 'areas-keep-subfolders-private',
    from: { path: `^${APP}/(${anyArea})/[^/]+$` },
    to: { path: inAreas(AREAS), pathNot: [`^${APP}/$1/`, ...PUBLIC] },
  },
  // The cruiser finds only circles between files, so circles between folders are found here.
  ...findCircularImports(readFolderGraph(APP, feature)).map(([from, to]) => ({
    name: 'no-circle-between-features',
    from: { path: filesOf(from), pathNot: TEST_CODE },
    to: { path: filesOf(to) },
  })),
];
