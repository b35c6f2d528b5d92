export { OutcomeViews } from '../outcome/outcome-views.ts';
export { reportOutcome } from '../outcome/report-outcome.ts';
