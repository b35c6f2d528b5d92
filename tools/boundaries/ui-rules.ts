import { TEST_CODE, findCircularImports, reachableFrom, readFolderGraph } from './folder-graph.ts';

const UI = 'libs/ui/src';

/**
 * The layers, from the bottom up. A folder imports only from its own layer and those before it. A
 * new folder needs no entry: it belongs to the highest layer that it imports from.
 */
const LAYERS = {
  primitives: `alert asset attribute autofocus avatar back box-select button carousel category-select checkbox
    chart chip clipped-html collapsible color confetti count-tile date-range empty-state expansion-panel failure
    fit-grid fixed focus-select-text generic-button headline hint html icon image layout-footer
    legacy-button load-status media menu mobile-card odometer outlet paginator person pinch-zoom
    poll-style-preview press role-select scroll-target search-field skeleton sort source spinner steps
    stream-manager tag tag-collection text time toggle toggle-group toggle-strong`,
  'overlays-lists-forms': `alert-modal content-dialog crud-form dialog form layer leave list modal
    overlay selection sheet success swipe tooltip`,
  'selects-dates-media': `account-field banner date file-input grouped-select person-search
    program-dialog rich-text select upload user-list`,
  'filters-reports': `filter list-uploader report restriction`,
};

const folder = `^${UI}/([^/]+)/`;
const graph = readFolderGraph(UI, folder);
const listed = Object.values(LAYERS).map(names => names.split(/\s+/));
const listedLayerOf = (name: string) => listed.findIndex(names => names.includes(name));

function layerOf(name: string): number {
  if (listedLayerOf(name) >= 0) return listedLayerOf(name);
  return Math.max(0, ...[...reachableFrom(graph, name)].map(listedLayerOf));
}

const inLayers = (matches: (layer: number) => boolean) =>
  `^${UI}/(${[...graph.keys()].filter(name => matches(layerOf(name))).join('|')})/`;

export const uiRules = [
  ...Object.keys(LAYERS).map((name, level) => ({
    name: `ui-${name}-know-nothing-above`,
    from: { path: inLayers(layer => layer === level), pathNot: TEST_CODE },
    to: { path: inLayers(layer => layer > level) },
  })),
  ...findCircularImports(graph).map(([from, to]) => ({
    name: 'no-circle-between-ui-folders',
    from: { path: `^${UI}/${from}/`, pathNot: TEST_CODE },
    to: { path: `^${UI}/${to}/` },
  })),
  {
    name: 'ui-calls-no-backend',
    comment: 'A component gets its data from inputs or from a token of #ui/source.',
    from: { path: `^${UI}/`, pathNot: TEST_CODE },
    to: { path: '^libs/generated-grpc-web/src/services/', dependencyTypesNot: ['type-only'] },
  },
];
