export { SlChallengeResponseShortCardComponent } from '../challenge/sl-challenge-response-short-card-component.ts';
export { SlChallengeShortCardComponent } from '../challenge/sl-challenge-short-card-component.ts';
export { LongCardBase } from '../long/long-card-base.ts';
export { SlLongCardBaseComponent } from '../long/sl-long-card-base-component.ts';
export { SlLongCardTextComponent } from '../long/sl-long-card-text-component.ts';
export { SlBannerHeadlineComponent } from '../parts/sl-banner-headline-component.ts';
export { SlCardBannerComponent } from '../parts/sl-card-banner-component.ts';
export { SlCardGradientComponent } from '../parts/sl-card-gradient-component.ts';
export { SlContentBylineComponent } from '../parts/sl-content-byline-component.ts';
export { SlPostedInComponent } from '../parts/sl-posted-in-component.ts';
export { ShortCardBase } from '../short/short-card-base.ts';
export {
  SlAnyMiniCardComponent,
  SlAnyShortCardComponent,
} from '../short/sl-any-card-components.ts';
export { SlContentFeedItemComponent } from '../short/sl-content-feed-item-component.ts';
export { ShortCardSlotDirective, SlShortCardComponent } from '../short/sl-short-card-component.ts';
export { SlContentUnavailableComponent } from '../view/sl-content-unavailable-component.ts';
export { SlMiniCardComponent } from '../mini/sl-mini-card-component.ts';
export { SlCardMenuComponent } from '../parts/sl-card-menu-component.ts';
export { SlLogoAnchoredComponent } from '../parts/sl-logo-anchored-component.ts';
export { SlPointsBannerComponent } from '../parts/sl-points-banner-component.ts';
export { SlPollMiniCardComponent } from '../poll/sl-poll-mini-card-component.ts';
export { SlPollShortCardComponent } from '../poll/sl-poll-short-card-component.ts';
