export const SisTestMessages = {
  TOKEN_ERROR: 'ERROR GETTING AUTHENTICATION TOKEN',
  DATA_ERROR: 'ERROR GETTING DATA',
  NO_USERS: 'NO USERS FOUND IN SIS',
  SUCCESS: 'SUCCESS',
  TIP: 'Try changing your SIS settings.',
  SCHOOL_ID: 'ID',
  SCHOOL_NAME: 'Name',
} as const;
