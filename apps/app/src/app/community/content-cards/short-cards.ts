// The feed's cards load as one file, because its first page shows most of them.
export { SlAnnouncementShortCardComponent } from './announcement/sl-announcement-short-card-component.ts';
export { SlBirthdayShortCardComponent } from './birthday/sl-birthday-short-card-component.ts';
export { SlChallengeShortCardComponent } from './components/sl-challenge-short-card-component.ts';
export { SlInspirationShortCardComponent } from './graphic/sl-inspiration-short-card-component.ts';
export { SlPollShortCardComponent } from './components/sl-poll-short-card-component.ts';
export { SlPostShortCardComponent } from './post/sl-post-short-card-component.ts';
export { SlSmsMessageShortCardComponent } from './sms/sl-sms-message-short-card-component.ts';
export { SlVideoShortCardComponent } from './video/sl-video-short-card-component.ts';
