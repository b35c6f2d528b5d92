/** The answers to an emotive poll, by their icons. Their choice IDs count from one. */
export const EMOTIVE_ICONS = [
  'emotive-great',
  'emotive-okay',
  'emotive-bad',
  'emotive-angry',
] as const;
