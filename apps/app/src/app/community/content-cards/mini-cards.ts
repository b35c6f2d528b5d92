export { SlAnnouncementMiniCardComponent } from './announcement/sl-announcement-mini-card-component.ts';
export { SlChallengeMiniCardComponent } from './challenge/sl-challenge-mini-card-component.ts';
export { SlFileMiniCardComponent } from './file/sl-file-mini-card-component.ts';
export { SlFullGraphicMiniCardComponent } from './graphic/sl-full-graphic-mini-card-component.ts';
export { SlPollMiniCardComponent } from './components/sl-poll-mini-card-component.ts';
export { SlBasicMiniCardComponent } from './post/sl-basic-mini-card-component.ts';
export { SlSmsMessageMiniCardComponent } from './sms/sl-sms-message-mini-card-component.ts';
