/** After how many milliseconds without a finished download the page counts as complete. */
const QUIET_TIME = 1000;

const countDownloads = () => performance.getEntriesByType('resource').length;

/** The code and the calls of the open page come first. */
async function untilPageIsComplete(): Promise<void> {
  let count;
  do {
    count = countDownloads();
    await new Promise(resolve => setTimeout(resolve, QUIET_TIME));
  } while (countDownloads() > count);
}

void untilPageIsComplete().then(() =>
  Promise.allSettled([
    // The build merges it into the last of the files that several pages share, which needs the others.
    import('../community/composer/composer-routes.ts'),
    // In these, users type into a field at once.
    import('../community/content-search/content-search-results-component.ts'),
    import('../shell/search/global-search-portal-component.ts'),
    import('../community/content-cards/content-view-routes.ts'),
    import('../community/content-cards/view/content-view-component.ts'),
    import('../community/content-cards/long-cards.ts'),
    // "Assign hall pass", "Create hall pass" and "Choose people" open these.
    import('../shared/selection-assigner/selection-assigner-routing.ts'),
    import('../school/hall-pass/assign/hall-pass-assigner-action.ts'),
    import('../shared/people-selector/people-selector-routing.ts'),
    import('../school/hall-pass/assign/hall-pass-selector-form.ts'),
  ]),
);

export {};
