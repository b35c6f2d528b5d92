export { PeopleSelectorResultDialogComponent } from './people-selector-result-dialog-component.ts';
export { PeopleSelectorSummaryComponent } from './people-selector-summary-component.ts';
