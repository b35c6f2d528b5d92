import type { DescMethod } from '@bufbuild/protobuf';

/** Calls that read what a screen shows. */
const READING = /^(get|list|read|fetch|search)(?![a-z])(?!.*Control$)/;
/** Other calls that write nothing, as their names say. */
const WRITES_NOTHING =
  /^(listen|load|retrieve|stream|export|download|validate|verify)(?![a-z])|Control$/;

/**
 * Further calls that the user may repeat without harm, by service. `new` stores content that nobody
 * sees until it is placed. What the page notes in the background is here too, because a sign-out waits for
 * all calls that write.
 */
const HARMLESS: Readonly<Record<string, readonly string[]>> = {
  AnalyticsClient: ['serverEmitEvent'],
  Announcement: ['new'],
  AssetCrud: ['uploadChunk'],
  Challenge: ['new'],
  EmailContent: ['config'],
  ErrorReporter: ['sendErrorReport'],
  Event: ['new'],
  FullGraphic: ['new'],
  HallPassManager: ['checkHallPassValidity'],
  LoginManager: [
    'email',
    'forgotKioskPin',
    'forgotPassword',
    'internalServiceLogin',
    'kioskLogin',
    'login',
    'logout',
    'onStartup',
    'pin',
    'rosterstreamLogin',
  ],
  Messaging: ['checkForAnyUnread', 'markAsRead', 'startConversation'],
  NotificationManager: ['markRead', 'markViewed'],
  PeopleManager: ['nextSorlaPin', 'openSorla'],
  PeopleUniqueCheck: ['emailUnique', 'pinUnique'],
  PointsManager: ['personLeaderboard', 'teamLeaderboard'],
  Poll: ['new'],
  Post: ['new'],
  Program: ['new'],
  SmsMessage: ['new'],
  SorlaGallery: ['summary'],
  SorlaManager: ['testSISIntegration'],
  SorlaPeopleManager: ['superAdminSearchPeople'],
  UserPreferences: ['ftueMarkSeen', 'metadata'],
  Video: ['new'],
};

export const isReading = ({ localName }: DescMethod): boolean => READING.test(localName);

/** Every call that is not named here counts as one that writes. */
export const isHarmless = (method: DescMethod): boolean =>
  isReading(method) ||
  WRITES_NOTHING.test(method.localName) ||
  !!HARMLESS[method.parent.name]?.includes(method.localName);
