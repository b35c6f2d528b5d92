export { SlChallengeApprovalControlsComponent } from './sl-challenge-approval-controls-component.ts';
