import { initializeAnalytics, logEvent, setUserProperties } from 'firebase/analytics';
import { type FirebaseOptions, initializeApp } from 'firebase/app';

/** Addresses may contain what people search for, so the vendor receives none. */
const config = { page_location: location.origin, page_referrer: '' };

export const startAnalytics = (project: FirebaseOptions) => ({
  analytics: initializeAnalytics(initializeApp(project), { config }),
  logEvent,
  setUserProperties,
});
