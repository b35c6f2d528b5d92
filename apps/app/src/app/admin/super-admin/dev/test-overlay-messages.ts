/**
 * Holds the wording of a page for trying out overlays, as plain constants without state. The
 * switch labels sit in a second table whose keys double as setting names, so renaming a key there
 * is more than a change of text.
 */
export const TestOverlayMessages = {
  REGIONS: 'Regions',
  CONTROLS: 'Controls',
  LOOK: 'Look',
  BACKGROUND: 'Overlay Background',
  CONTENT_BACKGROUND: 'Overlay Content Background',
  PREVIOUS: 'Previous',
  NEXT: 'Next',
  ICON: 'Icon',
  DISABLED: 'Disabled',
  // The region is inserted unchanged: 'Header' gives 'Example Header'.
  EXAMPLE: (region: string) => `Example ${region}`,
  HIDE_COVER: 'Hide cover',
  RESET: 'Reset',
} as const;

/** The switches of each group, by the setting that they change. */
export const TEST_OVERLAY_SWITCHES = {
  regions: {
    hasHeader: 'Header',
    hasCover: 'Cover',
    splitContent: 'Split content',
    stickySplitContent: 'Sticky split content',
    fillAreaSplitContent: 'Split content fills its area',
    hasOverlayBottom: 'Bottom',
    testOverlayHeightEnabled: 'Content taller than the screen',
  },
  look: {
    wideOverlay: 'Wide',
    containWithinViewport: 'Contain within viewport',
  },
} as const;
