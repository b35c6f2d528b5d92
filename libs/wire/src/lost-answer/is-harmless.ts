import type { DescMethod } from '@bufbuild/protobuf';

type Calls = Readonly<Record<string, readonly string[]>>;

/** Calls that read, as their names say. Those that control a live list return nothing to show. */
const READING =
  /^(get|list|read|fetch|search|download|export|listen|load|retrieve|stream|verify|validate(?=[A-Z]))(?![a-z])(?!.*Control$)/;

/** Further calls that read, by service. */
const FURTHER_READING: Calls = {
  EmailContent: ['config'],
  HallPassManager: ['checkHallPassValidity'],
  LoginManager: ['onStartup'],
  Messaging: ['checkForAnyUnread', 'startConversation'],
  PeopleManager: ['nextSorlaPin'],
  PeopleUniqueCheck: ['emailUnique', 'pinUnique'],
  PointsManager: ['personLeaderboard', 'teamLeaderboard'],
  SorlaGallery: ['summary'],
  SorlaPeopleManager: ['superAdminSearchPeople'],
  UserPreferences: ['metadata'],
};

/**
 * Further calls that the user may repeat without harm, by service. `new` stores content that nobody
 * sees until it is placed. What the page notes in the background is here too, because a sign-out waits for
 * all calls that write.
 */
const HARMLESS: Calls = {
  AnalyticsClient: ['serverEmitEvent'],
  Announcement: ['new'],
  AssetCrud: ['newAsset', 'uploadChunk'],
  Challenge: ['new'],
  ErrorReporter: ['sendErrorReport'],
  Event: ['new'],
  FullGraphic: ['new'],
  LoginManager: [
    'email',
    'forgotKioskPin',
    'forgotPassword',
    'internalServiceLogin',
    'kioskLogin',
    'login',
    'logout',
    'pin',
    'rosterstreamLogin',
    'validate',
  ],
  Messaging: ['markAsRead'],
  NotificationManager: ['markRead', 'markViewed'],
  PeopleManager: ['openSorla'],
  Poll: ['new'],
  Post: ['new'],
  Program: ['new'],
  SmsMessage: ['new'],
  SorlaManager: ['testSISIntegration'],
  UserPreferences: ['ftueMarkSeen'],
  Video: ['new'],
};

const contains = (calls: Calls, { parent, localName }: DescMethod): boolean =>
  !!calls[parent.name]?.includes(localName);

/** Whether a call only reads what a page shows. The answer counts only if it is from the Sorla on the page. */
export const isReading = (method: DescMethod): boolean =>
  READING.test(method.localName) || contains(FURTHER_READING, method);

/** Every call that is not named here counts as one that writes. */
export const isHarmless = (method: DescMethod): boolean =>
  isReading(method) || method.localName.endsWith('Control') || contains(HARMLESS, method);
