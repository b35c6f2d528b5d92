/*
 * Tells the app, for each type of content, which components draw it, how the add menu offers it
 * and where it is edited. A row starts from the shared facts of its type and adds views, loaders
 * and menu data. The loaders are functions around dynamic imports, so a card's module is fetched
 * only when someone calls them, and this list can be read without loading any card. Fields that a
 * row leaves out are undefined, and readers have to expect that.
 */
import { ContentTypeString, contentTypeInfo } from '#domain/content/content-type-string.ts';
import { isVideo } from '#domain/content/is-video.ts';
import { challengeNavAdd, challengeNavEdit } from './community/challenges/challenge-commands.ts';
import type { ContentKind } from './community/content/content-kind.ts';

/**
 * Several rows share this module. Repeated calls of a dynamic import give the same module, so it
 * is loaded once, whichever row asks first.
 */
const shortCards = () => import('./community/content-cards/short-cards.ts');
const miniCards = () => import('./community/content-cards/mini-cards.ts');
const longCards = () => import('./community/content-cards/long-cards.ts');

/** The kinds of content, in the order of the add menu. A kind without a row is not drawn or offered. */
export const ContentKindRegistry: readonly ContentKind[] = [
  {
    ...contentTypeInfo(ContentTypeString.POST),
    shortView: 'shortCard',
    longView: 'longCard',
    // The exact opposite of the test in the video row, so a view is accepted by one of these two
    // rows and never by both, regardless of their order.
    accepts: view => !isVideo(view),
    // The parentheses matter: the module has to be awaited before the component can be taken from
    // it.
    loadShortCard: async () => (await shortCards()).SlPostShortCardComponent,
    loadMiniCard: async () => (await miniCards()).SlBasicMiniCardComponent,
    loadLongCard: async () => (await longCards()).SlLongCardComponent,
    addMenu: { label: 'Post', icon: 'sl-add' },
    editRoute: 'composer',
  },
  {
    ...contentTypeInfo(ContentTypeString.VIDEO),
    shortView: 'shortCard',
    longView: 'longCard',
    accepts: isVideo,
    loadShortCard: async () => (await shortCards()).SlVideoShortCardComponent,
    // Videos have a short card of their own, but share the mini card and the long card with posts.
    // A change to either of those components affects both kinds.
    loadMiniCard: async () => (await miniCards()).SlBasicMiniCardComponent,
    loadLongCard: async () => (await longCards()).SlLongCardComponent,
    addMenu: { label: 'Video', icon: 'sl-play-o' },
    editRoute: 'composer',
  },
  {
    ...contentTypeInfo(ContentTypeString.EVENT),
    shortView: 'shortEventCard',
    longView: 'longEventCard',
    // The event cards are imported one by one instead of through the shared card modules, so
    // opening another kind of content doesn't load them, and a short event card doesn't request
    // the long one.
    loadShortCard: async () =>
      (await import('./community/events/cards/sl-short-event-card-component.ts'))
        .SlShortEventCardComponent,
    loadMiniCard: async () =>
      (await import('./community/events/cards/sl-event-mini-card-component.ts'))
        .SlEventMiniCardComponent,
    loadLongCard: async () =>
      (await import('./community/events/cards/event-long-card-component.ts'))
        .EventLongCardComponent,
    // Events are the only kind with a menu source and a mention source. Both are loaded on demand
    // like the cards, so the list itself doesn't import the code for managing events.
    loadMenuSource: async () =>
      (await import('./community/events/manage/event-menu-source.ts')).EventMenuSource,
    loadMentionSource: async () =>
      (await import('./community/event-data/events-facade.ts')).EventsFacade,
    addMenu: { label: 'Event', icon: 'sl-events-o' },
    editRoute: 'composer',
  },
  {
    ...contentTypeInfo(ContentTypeString.ANNOUNCEMENT),
    shortView: 'shortAnnoucementCard',
    longView: 'longAnnouncementCard',
    isCompleteInFeed: true,
    // The short and the mini card come from different modules, so a place that shows only one of
    // them doesn't request the other.
    loadShortCard: async () => (await shortCards()).SlAnnouncementShortCardComponent,
    loadMiniCard: async () => (await miniCards()).SlAnnouncementMiniCardComponent,
    loadLongCard: async () => (await longCards()).SlAnnouncementLongCardComponent,
    addMenu: { label: 'Announcement', icon: 'sl-announcement-o' },
    editRoute: 'composer',
  },
  {
    ...contentTypeInfo(ContentTypeString.CHALLENGE),
    shortView: 'shortChallengeCard',
    longView: 'longChallengeCard',
    // Challenges don't use the composer: their menu entry has its own route, and `editRoute` is
    // `challengeNavEdit`. Code that handles `editRoute` must therefore cope with more than the
    // string 'composer'.
    loadShortCard: async () => (await shortCards()).SlChallengeShortCardComponent,
    loadMiniCard: async () => (await miniCards()).SlChallengeMiniCardComponent,
    loadLongCard: async () => (await longCards()).SlChallengeLongCardComponent,
    heading: { title: 'Challenge', icon: 'sl-challenges-o' },
    addMenu: { label: 'Challenge', icon: 'sl-challenges-o', route: challengeNavAdd },
    editRoute: challengeNavEdit,
  },
  {
    ...contentTypeInfo(ContentTypeString.POLL),
    shortView: 'shortPollCard',
    longView: 'longPollCard',
    // The loader belongs to the view named above it, `shortPollCard`. Whoever renames a view or
    // swaps a card should keep the two in step.
    loadShortCard: async () => (await shortCards()).SlPollShortCardComponent,
    loadMiniCard: async () => (await miniCards()).SlPollMiniCardComponent,
    loadLongCard: async () => (await longCards()).SlPollLongCardComponent,
    addMenu: { label: 'Poll', icon: 'sl-polls-o' },
    editRoute: 'composer',
  },
  {
    ...contentTypeInfo(ContentTypeString.SMS_MESSAGE),
    shortView: 'shortSmsMessageCard',
    longView: 'longSmsMessageCard',
    isCompleteInFeed: true,
    loadShortCard: async () => (await shortCards()).SlSmsMessageShortCardComponent,
    loadMiniCard: async () => (await miniCards()).SlSmsMessageMiniCardComponent,
    loadLongCard: async () => (await longCards()).SlSmsMessageLongCardComponent,
    addMenu: {
      label: 'SMS',
      icon: 'sl-sms-o',
      // The only menu entry with a condition. It is asked with the current `sorla`, so SMS can be
      // on offer in one and not in another, while its cards can be loaded either way.
      isAvailable: sorla => sorla.getSetting('ENABLE_SMS'),
    },
    editRoute: 'composer',
  },
  {
    ...contentTypeInfo(ContentTypeString.FULL_GRAPHIC),
    shortView: 'shortInspirationCard',
    longView: 'longInspirationCard',
    // The views and the short and long cards of this type say "inspiration", while the type, the
    // mini card and the menu say "full graphic". A search for one name alone misses half of the
    // row.
    loadShortCard: async () => (await shortCards()).SlInspirationShortCardComponent,
    loadMiniCard: async () => (await miniCards()).SlFullGraphicMiniCardComponent,
    loadLongCard: async () => (await longCards()).SlInspirationLongCardComponent,
    addMenu: { label: 'Full graphic', icon: 'sl-add' },
    editRoute: 'composer',
  },
  {
    ...contentTypeInfo(ContentTypeString.FILE),
    shortView: 'shortFileCard',
    isCompleteInFeed: true,
    // A file looks the same in both places, so the short card is deliberately the component from
    // the mini module. There is no long card, menu entry or edit route.
    loadShortCard: async () => (await miniCards()).SlFileMiniCardComponent,
    loadMiniCard: async () => (await miniCards()).SlFileMiniCardComponent,
  },
  {
    ...contentTypeInfo(ContentTypeString.BIRTHDAY),
    shortView: 'shortBirthdayCard',
    longView: 'longBirthdayCard',
    // Birthdays have a short and a long card but no mini card, and no menu entry or edit route, so
    // people can't add or edit them from here.
    loadShortCard: async () => (await shortCards()).SlBirthdayShortCardComponent,
    loadLongCard: async () => (await longCards()).SlBirthdayLongCardComponent,
  },
];
