import type { SorlaProfile } from '#app/shared/sorla/sorla-profile.ts';

export type ProfileLink = SorlaProfile['links'][number];

/** The key in the user's storage under which the profile passes a link to the form. */
export const LINK_FORM_DATA_KEY = 'sorlaLinkFormData';

/** The link form restarts this name to reload the profile. */
export const SORLA_LINKS_CHANGED = 'SorlaLinksChanged';

export const NEW_LINK: ProfileLink = { id: 0, title: '', url: '', icon: 'link' };

/** The icons of the set "sorla.profile" that a link may have. */
export const LINK_ICON_NAMES = [
  'link',
  'website',
  'calendar',
  'document',
  'library',
  'lunch',
  'bus',
  'sports',
  'store',
  'donate',
  'news',
  'facebook',
  'instagram',
  'youtube',
  'tiktok',
  'x',
  'linkedin',
  'threads',
];
