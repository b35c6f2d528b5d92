/** The answers to an emotive poll, by their icons. */
export const EMOTIVE_ICONS = [
  'emotive-great',
  'emotive-okay',
  'emotive-bad',
  'emotive-angry',
] as const;
