// Exports the feed's cards from one file, so that they load together. The first page usually
// contains most of them.
export { SlAnnouncementShortCardComponent } from './announcement/sl-announcement-short-card-component.ts';
export { SlBirthdayShortCardComponent } from './birthday/sl-birthday-short-card-component.ts';
export { SlChallengeShortCardComponent } from './components/sl-challenge-short-card-component.ts';
export { SlInspirationShortCardComponent } from './graphic/sl-inspiration-short-card-component.ts';
export { SlPollShortCardComponent } from './components/sl-poll-short-card-component.ts';
export { SlPostShortCardComponent } from './post/sl-post-short-card-component.ts';
export { SlSmsMessageShortCardComponent } from './sms/sl-sms-message-short-card-component.ts';
export { SlVideoShortCardComponent } from './video/sl-video-short-card-component.ts';
