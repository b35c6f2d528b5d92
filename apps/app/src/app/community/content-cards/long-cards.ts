export { SlAnnouncementLongCardComponent } from './announcement/sl-announcement-long-card-component.ts';
export { SlBirthdayLongCardComponent } from './birthday/sl-birthday-long-card-component.ts';
export { SlChallengeLongCardComponent } from './challenge/sl-challenge-long-card-component.ts';
export { SlInspirationLongCardComponent } from './graphic/sl-inspiration-long-card-component.ts';
export { SlPollLongCardComponent } from './poll/sl-poll-long-card-component.ts';
export { SlLongCardComponent } from './post/sl-long-card-component.ts';
export { SlSmsMessageLongCardComponent } from './sms/sl-sms-message-long-card-component.ts';
