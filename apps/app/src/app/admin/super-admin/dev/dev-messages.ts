/**
 * Texts for the pages and the menu of the developer area, kept as readonly literals.
 */
export const DevMessages = {
  VIEW: 'View',
  MISC: 'Misc',
  NETWORKING: 'Networking',
  TOOLS: 'Tools',
  SITEMAP: 'Sitemap',
  STYLES: 'Styles',
  DEVICE_INFO: 'Device info',

  VERSION: 'Version',
  OVERLAY_TEST: 'Overlay structure',
  REGION: 'Region',
  HOST: 'Backend',
  ASSET_HOST: 'Assets',
  ALL_HOSTS: 'All regions',

  REPUBLISH_VALUE: 'Re-publish Value',
  REPUBLISH_HINT: 'content hash, sorla hash or other special values',
  REPUBLISH: 'Re-publish',
  STOP: 'Stop',
  OUTPUT: 'Output',
  // Expects a number that starts at 1, so callers with an index must add 1.
  EARLIER_OUTPUT: (page: number) => `Earlier output, page ${page}`,
} as const;
